import { AttendanceApi } from '@/clients/erp/attendance'
import type { ErpReply } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { openScreen } from '@/shell/navigation'
import { answeredOrTold } from '@/shell/tell'
import { nowDateTime } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import type { useApprovals } from './approvals'
import { askOwn } from './ask-own'
import { type DetailRow, dayRow, dotOf, endOfDays, leaveRow, overtimeRow, punchRow, tripRow } from './detail-lists'
import type { StatisticsDetailQuery } from './month-figures'

/** A row with the way to what stands behind it. */
export interface ShownRow extends DetailRow {
  dot: string
  open: () => unknown
}
type Rows = { rows: ShownRow[] } | { refused: string }

const openDay = (kq_date: string) => openScreen('/roterStatistics', { kq_date })

/** A row that names its day leads there, whatever list it stands in. */
async function rowsOf<Context, Row extends object>(
  ask: (user_id: Id) => Promise<ErpReply<Context>>,
  records: (context: Context) => readonly Row[] | null | undefined,
  text: (row: Row) => DetailRow,
  open: (row: Row) => unknown,
): Promise<Rows> {
  const reply = await answeredOrTold(askOwn(ask))
  if (!isOk(reply)) return { refused: describle(reply) }
  const rows = listOf(reply.context && records(reply.context)).map((row) => {
    const { kq_date, check_state } = row as { kq_date?: string; check_state?: Id }
    return { ...text(row), dot: dotOf(check_state), open: () => (kq_date ? openDay(kq_date) : open(row)) }
  })
  return { rows }
}
const all = <Row>(rows: readonly Row[]) => rows

/** What stands above the list, and how its rows are asked for. */
export interface DetailList {
  title: string
  head: string
  load(): Promise<Rows>
}
/** What the address carries: texts. */
export type DetailQuery = { [Key in keyof StatisticsDetailQuery]?: string }

/** The list behind a figure. Days are listed by their state, punches by theirs. */
export function detailList(query: DetailQuery, ways: ReturnType<typeof useApprovals>): DetailList {
  const { model = '0', type = '', kqState, start_date = '', end_date = '' } = query
  const lists: Record<string, DetailList> = {
    0: {
      title: '上下班统计明细',
      head: '上下班统计',
      load() {
        const punches = (user_id: Id) => AttendanceApi['KqRecord/GetDetil']({ user_id, start_date, end_date, state: type })
        if (kqState === undefined) return rowsOf(punches, all, punchRow, () => {})
        const period = { start_date, end_date: endOfDays(end_date, nowDateTime()) }
        const days = (user_id: Id) => AttendanceApi['KqRecord/GetByUserDetail']({ user_id, kq_state: kqState, ...period })
        return rowsOf(days, all, dayRow, ({ day }) => openDay(day))
      },
    },
    1: {
      title: '加班统计明细',
      head: '总计金额',
      load() {
        const orders = { start_time: start_date, end_time: end_date, type }
        const ask = (user_id: Id) => AttendanceApi['OaWorkOvertime/GetList']({ user_ids: [user_id], ...orders })
        return rowsOf(ask, all, overtimeRow, ({ flow_id }) => ways.openOvertime(flow_id))
      },
    },
    2: {
      title: '假勤统计明细',
      head: '假勤统计',
      load() {
        const ask = (user_id: Id) => AttendanceApi['RestStatistics/GetRecordDetail']({ user_id, date: [start_date, end_date], type })
        return rowsOf(ask, all, leaveRow, ({ main_id }) => ways.openLeave(main_id))
      },
    },
    3: {
      title: '出差统计明细',
      head: '出差统计',
      load() {
        const ask = (user_id: Id) => AttendanceApi['TripRecord/GetSummaryByUser']({ user_id, start: start_date, end: end_date })
        const openTrip = ({ id }: { id: Id }) => openScreen('/onABusinessTrip', { detaile: { detail_id: id } })
        return rowsOf(ask, ({ record_list }) => record_list, tripRow, openTrip)
      },
    },
  }
  return (lists[model] ?? lists[0]) as DetailList
}
