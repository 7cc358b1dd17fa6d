import { type Ref, reactive, shallowRef } from 'vue'
import { DriverCommandClient, NO_DRIVER, namesDriver } from '@/clients/dispatch/driver'
import type { MileageQuery, MileageRecord } from '@/clients/dispatch/schedule'
import { describle, isOk } from '@/clients/reply'
import { byEdition } from '@/clients/runtime-config'
import { newestOnly } from '@/shell/latest'
import { tell } from '@/shell/tell'
import { addDays } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import { type PagedList, pageOf, usePagedList } from '@/widgets/lists'
import { withWait } from '@/widgets/wait'
import { askMileage, rowsOf } from './mileage-service'

const DAY_FORM = { enterprise: 'padded', manager: 'padded', dispatch: 'plain' } as const
/** Milliseconds for which an answer may cover the screen. */
const WAIT = { enterprise: 15_000, manager: 3000, dispatch: 3000 }

export interface MileageList {
  list: PagedList<MileageRecord>
  query: MileageQuery
  /** Kilometres as the service last counted them; "--" while a new period's aren't known. */
  total: Readonly<Ref<number | string>>
  /** The days shown above the list; `begin` takes them over. */
  period: Ref<readonly [start: string, end: string]>
  /** A new list: of the period shown, and of whatever the query asks for now. */
  begin(): Promise<boolean>
  /** Nobody's mileage: nothing is asked for. */
  clear(): void
}

/** The mileage of a period, at first of yesterday. `own`: of the vehicles that the signed-in driver had in it. */
export function useMileageList(own = false): MileageList {
  const yesterday = addDays(new Date(), -1, byEdition(DAY_FORM))
  const period = shallowRef<readonly [string, string]>([yesterday, yesterday])
  const query = reactive<MileageQuery>({
    ...{ begin_time: yesterday, end_time: yesterday, type: 0, vehicle_ids: '', pageindex: 1, pagesize: 15 },
    ...byEdition<Partial<MileageQuery>>({ enterprise: { driver_ids: '' }, manager: {}, dispatch: {} }),
  })
  const total = shallowRef<number | string>(0)
  let vehiclesKnown = !own

  const ask = newestOnly()
  async function nameOwnVehicles(isNewest: () => boolean) {
    if (!(await namesDriver())) return { refused: NO_DRIVER }
    const { begin_time, end_time } = query
    const reply = await DriverCommandClient.get_driver_vehicle({ begin_time, end_time })
    // The query names the newest period's vehicles, whatever comes later.
    if (!isNewest()) return { refused: '' }
    if (!isOk(reply)) return { refused: describle(reply) }
    const ids = listOf(reply.content.items).map(({ vehicle_id }) => vehicle_id)
    // A single id goes out as it came.
    query.vehicle_ids = ids.length === 1 ? (ids[0] as string) : ids.join()
    vehiclesKnown = true
    return undefined
  }

  const list = usePagedList<MileageRecord>({
    more: 'always',
    size: query.pagesize,
    onRefused: (words) => tell(words),
    async load(page, size) {
      // A service that sent more than a page has sent everything: the same rows would come again.
      if (page > 1 && list.rows.length > size * (page - 1)) return { rows: [] }
      const isNewest = ask()
      query.pageindex = page
      const asking = async () => (vehiclesKnown ? undefined : await nameOwnVehicles(isNewest)) ?? askMileage({ ...query })
      const reply = await withWait(asking(), byEdition(WAIT), '请稍后...')
      if ('refused' in reply) return reply
      if (isNewest() && isOk(reply)) total.value = Number(reply.content.total_mileage) || 0
      return pageOf(reply, rowsOf)
    },
  })
  return {
    ...{ list, query, total, period },
    begin() {
      ;[query.begin_time, query.end_time] = period.value
      vehiclesKnown = !own
      total.value = '--'
      list.clear()
      return list.reload()
    },
    clear() {
      ask()
      total.value = 0
      list.clear()
    },
  }
}
