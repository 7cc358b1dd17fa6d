import { DispatchCommandClient } from '@/clients/dispatch/dispatch'
import type { Period } from '@/clients/dispatch/records'
import { formatDate } from '@/utils/date-format'
import { useFoundList } from './found-list'

let opened = ''
/** The day on which this page first showed exceptions. It stays, so that a list goes on over midnight. */
export function dayWindow(): Period {
  opened ||= formatDate(new Date())
  return { begin_time: `${opened} 00:00:00`, end_time: `${opened} 23:59:59` }
}

/** The exceptions of one line, a list for each kind. Whether one is empty or refused says nothing about the others. */
export function useExceptionLists(line_list: string) {
  const query = () => ({ line_list, ...dayWindow() })
  return {
    trips: useFoundList(() => DispatchCommandClient.get_error_scheduling(query())),
    alarms: useFoundList(() => DispatchCommandClient.get_error_alarm(query())),
    devices: useFoundList(() => DispatchCommandClient.get_error_equipment(query()), true),
    persons: useFoundList(() => DispatchCommandClient.get_error_person(query())),
  }
}
