import { AttendanceApi } from '@/clients/erp/attendance'
import type { ErpReply } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { openScreen } from '@/shell/navigation'
import { answeredOrTold } from '@/shell/tell'
import { nowDateTime } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import type { useApprovals } from './approvals'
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
  call: Promise<ErpReply<Context>>,
  records: (context: Context) => readonly Row[] | null | undefined,
  text: (row: Row) => DetailRow,
  open: (row: Row) => unknown,
): Promise<Rows> {
  const reply = await answeredOrTold(call)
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
  load(user_id: Id): Promise<Rows>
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
      load(user_id) {
        const own = { user_id, start_date, end_date }
        if (kqState === undefined) return rowsOf(AttendanceApi['KqRecord/GetDetil']({ ...own, state: type }), all, punchRow, () => {})
        const days = { ...own, kq_state: kqState, end_date: endOfDays(end_date, nowDateTime()) }
        return rowsOf(AttendanceApi['KqRecord/GetByUserDetail'](days), all, dayRow, ({ day }) => openDay(day))
      },
    },
    1: {
      title: '加班统计明细',
      head: '总计金额',
      load(user_id) {
        const orders = { user_ids: [user_id], start_time: start_date, end_time: end_date, type }
        return rowsOf(AttendanceApi['OaWorkOvertime/GetList'](orders), all, overtimeRow, ({ flow_id }) => ways.openOvertime(flow_id))
      },
    },
    2: {
      title: '假勤统计明细',
      head: '假勤统计',
      load(user_id) {
        const leaves = { user_id, date: [start_date, end_date] as [string, string], type }
        return rowsOf(AttendanceApi['RestStatistics/GetRecordDetail'](leaves), all, leaveRow, ({ main_id }) => ways.openLeave(main_id))
      },
    },
    3: {
      title: '出差统计明细',
      head: '出差统计',
      load(user_id) {
        const trips = AttendanceApi['TripRecord/GetSummaryByUser']({ user_id, start: start_date, end: end_date })
        const openTrip = ({ id }: { id: Id }) => openScreen('/onABusinessTrip', { detaile: { detail_id: id } })
        return rowsOf(trips, ({ record_list }) => record_list, tripRow, openTrip)
      },
    },
  }
  return (lists[model] ?? lists[0]) as DetailList
}
