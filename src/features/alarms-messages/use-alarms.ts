import { shallowRef, watch } from 'vue'
import type { CommandFailure, CommandReply } from '@/clients/dispatch/command'
import { type AlarmPage, type AlarmQuery, type AlarmRecord, VehicleLineCommandClient } from '@/clients/dispatch/vehicle-line'
import { describle, isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { untilItComes } from '@/shell/missing'
import { tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { usePagedList } from '@/widgets/lists'
import { type AlarmType, CATEGORIES, filterQuery, lastHour, noFilter } from './alarm-rules'

/** What the user chooses from, asked for until it comes. A refusal is told at once; after that the empty list says it. */
export function offer<T>(ask: () => Promise<CommandReply<{ obj_ret: T }> | CommandFailure>, take: (found: T) => void): void {
  untilItComes(async (isFirst) => {
    const reply = await ask()
    if (isOk(reply)) take(reply.content.obj_ret)
    else if (isFirst) tell(describle(reply))
    return isOk(reply) || describle(reply)
  })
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
  /** Nothing while they aren't known. */
  const counts = shallowRef<Partial<AlarmPage>>()
  const filter = shallowRef(noFilter())
  const types = shallowRef<readonly AlarmType[]>([])
  const handlers = shallowRef<Record<string, string>>({})
  offer(VehicleLineCommandClient.getAlarmType, (found) => void (types.value = listOf(found)))
  offer(VehicleLineCommandClient.getGroupUser, (found) => void (handlers.value = found ?? {}))

  const newest = newestOnly()
  const alarms = usePagedList<AlarmRecord>({
    more: 'never',
    refusal: keeps ? 'goesOn' : 'empties',
    question: () => filter.value,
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
      counts.value = page ?? {}
      return { rows: listOf(page?.alarmlist) }
    },
  })

  function clear(): void {
    newest()
    alarms.clear()
  }
  // The alarms of other vehicles, or of another span, never stand under these, nor do their counts.
  watch(
    [() => JSON.stringify(who()), span],
    () => {
      counts.value = undefined
      clear()
    },
    { flush: 'sync' },
  )
  /** Without somebody to ask for nothing goes out, and the user hears whom to choose. */
  function load(): void {
    const missing = who()
    if (typeof missing === 'string') tell(missing)
    else void alarms.reload()
  }
  return {
    ...{ alarms, span, times, tab, counts, filter, types, handlers, load },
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
