import { shallowReactive } from 'vue'
import type { DriverClockRecord, Period } from '@/clients/dispatch/records'
import { answered } from '@/clients/erp/request'
import { describle, isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { answeredOrTold, tell } from '@/shell/tell'
import { formatDate, monthRange } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'
import type { ClockRecordsReply } from './use-driver-months'

interface Rules {
  /** Whether the counts stay with the current month when the calendar shows another one. */
  staysCounted?: boolean
  /** Whether the first load keeps to itself why it failed. */
  isQuiet?: boolean
  /** How the service gets the first of the month. */
  first?: '1' | '01'
  /** Milliseconds for which the screen is covered at most. */
  wait?: number
}

/** A driver's clock records by month, with what `Statistics` shows of them. */
export function useClockMonth(
  /** Nothing when there is no driver to ask about. */
  ask: (period: Period) => ClockRecordsReply | undefined,
  { staysCounted = false, isQuiet = false, first = '1', wait }: Rules = {},
) {
  const shown = shallowReactive({
    recordList: [] as readonly DriverClockRecord[],
    myDate: new Date(),
    counted: staysCounted ? ([] as readonly DriverClockRecord[]) : undefined,
    countedMonth: undefined as Date | undefined,
  })
  const newest = newestOnly()

  /** What was there stays until better has come. */
  async function load(begin_time: string, end_time: string, quiet = false): Promise<readonly DriverClockRecord[] | undefined> {
    const isNewest = newest()
    const call = ask({ begin_time, end_time })
    const reply = call && (await withWait(quiet ? answered(call) : answeredOrTold(call), wait, '请稍后...'))
    const records = isOk(reply) ? listOf(reply.content.items) : undefined
    if (records && isNewest()) shown.recordList = records
    if (!records && isNewest() && !quiet) tell(describle(reply), 1500, 'fail')
    return records
  }

  /** The current month up to today. It is counted also when the calendar has moved on by then. */
  async function loadCurrent(): Promise<void> {
    const now = new Date()
    const today = formatDate(now)
    shown.myDate = now
    if (staysCounted) shown.countedMonth = now
    const records = await load(`${today.slice(0, 7)}-${first}`, `${today} 23:59:59`, isQuiet)
    if (records && staysCounted) shown.counted = records
  }
  function changeDate(date: Date): void {
    shown.myDate = date
    void load(...monthRange(date))
  }
  return { shown, loadCurrent, changeDate }
}
