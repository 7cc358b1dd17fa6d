import { shallowRef } from 'vue'
import { AttendanceApi, type DayAttendanceRecord, type PunchStep } from '@/clients/erp/attendance'
import { answered, atMost } from '@/clients/erp/request'
import { describle, isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { answeredOrTold, tell } from '@/shell/tell'
import { formatDate, monthRange } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'
import { askOwn } from './ask-own'

/** An employee's month and the punches of a day in it. */
export function useMonth(opensOn: Date) {
  /** A day of the month shown. */
  const month = shallowRef(opensOn)
  const records = shallowRef<readonly DayAttendanceRecord[]>([])
  const figures = shallowRef<[label: string, count: number | string][]>([
    ['正常', '--'],
    ['未打卡', '--'],
    ['迟到', '--'],
  ])
  /** Nothing while those of another day are asked for. */
  const steps = shallowRef<readonly PunchStep[] | undefined>([])

  const newestMonth = newestOnly()
  let shownMonth = ''
  /** Asks for the month once more when it hasn't come. */
  let loadMissing = () => {}
  /** Only a month that the user has asked for says why it hasn't come. */
  async function load(period: [start: string, end: string], wanted: boolean) {
    const isNewest = newestMonth()
    loadMissing = () => {}
    const asked = formatDate(month.value).slice(0, 7)
    // Another month's figures never stand under this one.
    if (asked !== shownMonth) figures.value = figures.value.map(([label]) => [label, '--'])
    shownMonth = asked
    const [start_date, end_date] = period
    const call = askOwn((user_id) => AttendanceApi['KqRecord/GetByUserTotal']({ start_date, end_date, user_id }))
    const reply = await withWait(wanted ? answeredOrTold(call) : answered(call), 2000, '请稍后...')
    if (!isNewest()) return
    if (isOk(reply) && reply.context) {
      const { detail, cq_count, cd_count, zt_count } = reply.context
      records.value = listOf(detail)
      figures.value = [
        ['出勤(天)', cq_count],
        ['迟到(次)', cd_count],
        ['早退(次)', zt_count],
      ]
      return
    }
    loadMissing = () => void load(period, true)
    if (wanted) tell(describle(reply), 1500, 'fail')
  }
  function changeMonth(to: Date) {
    month.value = to
    return load(monthRange(to), true)
  }

  const newestDay = newestOnly()
  let shownDay = ''
  /** Why the punches of the chosen day aren't there. */
  const refusedDay = shallowRef<string>()
  async function loadDay(day: string) {
    const isNewest = newestDay()
    loadMissing()
    // Another day's punches never stand under this one.
    if (day !== shownDay) steps.value = refusedDay.value = undefined
    shownDay = day
    const period = { start_date: day, end_date: `${day} 23:59:59` }
    const call = askOwn((user_id) => AttendanceApi['KqRecord/GetDetil']({ user_id, ...period }))
    const reply = await answered(atMost(30_000, call))
    if (!isNewest()) return
    if (isOk(reply)) steps.value = listOf(reply.context)
    refusedDay.value = isOk(reply) ? undefined : describle(reply)
  }
  return { month, records, figures, steps, refusedDay, load, changeMonth, loadDay, loadDayAgain: () => loadDay(shownDay) }
}

export type AttendanceMonth = ReturnType<typeof useMonth>
