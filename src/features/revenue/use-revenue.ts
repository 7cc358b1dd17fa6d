import { type Ref, shallowReactive, watch } from 'vue'
import type { ErpReply } from '@/clients/erp/request'
import { type CoinBoxLineTotal, RevenueApi, type RevenueSummaryRow } from '@/clients/erp/revenue'
import type { Amount, Id } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { answeredOrTold, tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'

interface Counted {
  name: string
  value: number
}
const NOTHING = '0.00'
/** Stands where no answer has come. */
export const UNKNOWN = '--'
const pairs = (counts: Record<string, number> | null | undefined): Counted[] =>
  Object.entries(counts ?? {}).map(([name, value]) => ({ name, value: Number(value) }))

const mostFirst = (counted: readonly Counted[]): Counted[] => [...counted].sort((a, b) => b.value - a.value)

/** The rows of a summary, and the one that stands for all of them: it comes last. */
function splitTotal(list: RevenueSummaryRow[] | null | undefined) {
  const rows = listOf(list)
  return { rows: rows.slice(0, -1), total: rows[rows.length - 1] }
}

/** One question of the screen, asked again and again; only the newest answer counts. */
function question<R>(ask: () => Promise<ErpReply<R>>, take: (context: NonNullable<R>) => void) {
  const newest = newestOnly()
  const own = shallowReactive({
    /** Why it isn't answered: the server's words, or '' when none came. */
    refused: undefined as string | undefined,
    async load(): Promise<void> {
      const isNewest = newest()
      own.refused = undefined
      const reply = await withWait(answeredOrTold(ask()))
      if (!isNewest()) return
      if (isOk(reply)) return take(reply.context ?? ({} as NonNullable<R>))
      own.refused = describle(reply)
      tell(own.refused)
    },
  })
  return own
}

/** What passengers paid in a period, by card and in coins. */
export function useRevenue(period: Readonly<Ref<readonly [start: string, end: string]>>, vehicle_ids: Readonly<Ref<Id[]>>) {
  const noSummaries = () => ({
    swipes: UNKNOWN as Amount,
    fares: UNKNOWN as Amount,
    byLine: [] as readonly RevenueSummaryRow[],
    lineTotal: UNKNOWN as Amount,
    byVehicle: [] as readonly RevenueSummaryRow[],
    vehicleTotal: UNKNOWN as Amount,
  })
  const nothing = () => ({
    ...noSummaries(),
    coins: UNKNOWN as Amount,
    coinLines: [] as readonly CoinBoxLineTotal[],
    kinds: [] as readonly Counted[],
    allKinds: '' as Amount,
    topLines: [] as readonly Counted[],
  })
  const figures = shallowReactive(nothing())
  // The takings of other days, or of other vehicles, never stand under these.
  watch(period, () => void Object.assign(figures, nothing()), { flush: 'sync' })
  watch(vehicle_ids, () => void Object.assign(figures, noSummaries()), { flush: 'sync' })
  const days = () => ({ begin: period.value[0], end: period.value[1] })
  const summary = (table_type: 1 | 2) => () =>
    RevenueApi['RevenueSummary/GetRevenueList']({
      ...{ page_index: 1, page_size: 99, table_type, type: 1 },
      ...days(),
      vehicle_ids: vehicle_ids.value,
    })

  const lines = question(summary(1), ({ list, total_fee }) => {
    figures.byLine = splitTotal(list).rows
    figures.lineTotal = total_fee ?? NOTHING
  })
  const vehicles = question(summary(2), ({ list, total_fee }) => {
    const { rows, total } = splitTotal(list)
    figures.byVehicle = rows
    figures.vehicleTotal = total_fee ?? NOTHING
    figures.swipes = total?.total_count ?? NOTHING
    figures.fares = total?.total_fee ?? NOTHING
  })
  const coins = question(
    () => RevenueApi['DayPurse/GetLineData']({ start: period.value[0], end: period.value[1] }),
    ({ list, total_total_fee }) => {
      figures.coinLines = listOf(list)
      figures.coins = total_total_fee || NOTHING
    },
  )
  const kinds = question(
    () => RevenueApi['RevenueSummary/GetTotalByType'](days()),
    ({ list, summary }) => {
      figures.kinds = pairs(list)
      figures.allKinds = summary?.totalCount ?? ''
    },
  )
  const topLines = question(
    () => RevenueApi['RevenueSummary/GetTotalByLine'](days()),
    ({ list }) => void (figures.topLines = mostFirst(pairs(list))),
  )

  /** The other figures don't depend on the vehicles chosen. */
  const loadSummaries = () => Promise.all([lines.load(), vehicles.load()])
  const questions = { lines, vehicles, coins, kinds, topLines }
  return {
    figures,
    questions,
    loadSummaries,
    loadAll: () => Promise.all([coins.load(), loadSummaries(), kinds.load(), topLines.load()]),
    /** One tap asks again for all that is missing: the tiles have no button of their own. */
    loadMissing: () => Promise.all(Object.values(questions).map((one) => one.refused !== undefined && one.load())),
  }
}
