import { shallowReactive, shallowRef } from 'vue'
import type { CommandFailure, CommandReply } from '@/clients/dispatch/command'
import { type AlarmQuery, type AlarmRecord, VehicleLineCommandClient } from '@/clients/dispatch/vehicle-line'
import { describle, isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { usePagedList } from '@/widgets/lists'
import { type AlarmType, CATEGORIES, filterQuery, lastHour, noFilter } from './alarm-rules'

/** What was asked for once; a refusal is told and leaves nothing to choose from. */
export async function asked<T>(call: Promise<CommandReply<{ obj_ret: T }> | CommandFailure>): Promise<T | undefined> {
  const reply = await call
  if (isOk(reply)) return reply.content.obj_ret
  if (reply.content) tell(describle(reply))
  return undefined
}

/**
 * The alarms of a span, category by category. `who` names whose they are, or says why that can't be asked;
 * `keeps`: a refused answer leaves the alarms before it in sight.
 */
export function useAlarms(who: () => Pick<AlarmQuery, 'strid' | 'driver_id'> | string, keeps = false) {
  const now = lastHour()
  const span = shallowRef(now)
  /** Times of day with which the calendar opens. */
  const times = shallowRef(now)
  const tab = shallowRef(0)
  const counts = shallowReactive<Record<string, number>>({})
  const filter = shallowRef(noFilter())
  const types = shallowRef<readonly AlarmType[]>([])
  const handlers = shallowRef<Record<string, string>>({})
  void asked(VehicleLineCommandClient.getAlarmType()).then((found) => void (types.value = listOf(found)))
  void asked(VehicleLineCommandClient.getGroupUser()).then((found) => void (handlers.value = found ?? {}))

  const newest = newestOnly()
  const alarms = usePagedList<AlarmRecord>({
    more: 'never',
    refusal: keeps ? 'goesOn' : 'empties',
    question: () => [who(), span.value, tab.value, filter.value],
    async load() {
      const isNewest = newest()
      const owner = who()
      if (typeof owner === 'string') return { refused: owner }
      const [begindt, enddt] = span.value
      const category = CATEGORIES[tab.value] ?? CATEGORIES[0]
      const query = { begindt, enddt, Alarmtype: category.code, ...owner }
      const reply = await VehicleLineCommandClient.GetAlarmData({ ...query, ...filterQuery(filter.value, types.value, handlers.value) })
      // Counts and words go with the alarms: the list drops those of an earlier question.
      if (!isNewest()) return { refused: '' }
      if (reply.content) tell(describle(reply))
      if (!isOk(reply)) return { refused: describle(reply) }
      const page = reply.content.obj_ret
      for (const { count } of CATEGORIES) counts[count] = page?.[count] ?? 0
      return { rows: listOf(page?.alarmlist) }
    },
  })

  function clear(): void {
    newest()
    alarms.clear()
  }
  /** Without somebody to ask for nothing goes out, and the user hears whom to choose. */
  function load(): boolean {
    const missing = who()
    if (typeof missing === 'string') tell(missing)
    else void alarms.reload()
    return typeof missing !== 'string'
  }
  return {
    ...{ alarms, span, times, tab, counts, filter, types, handlers, load, clear },
    beginAnew(): void {
      span.value = times.value = lastHour()
    },
    /** Another category, or the same once more: without a filter, and never under the alarms of the one before. */
    chooseTab(at: number): void {
      tab.value = at
      filter.value = noFilter()
      clear()
      load()
    },
  }
}
export type Alarms = ReturnType<typeof useAlarms>
