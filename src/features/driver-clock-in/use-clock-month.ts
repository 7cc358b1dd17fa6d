import { shallowReactive } from 'vue'
import type { DriverClockRecord, Period } from '@/clients/dispatch/records'
import { answered } from '@/clients/erp/request'
import { describle, isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { untilItComes } from '@/shell/missing'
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
}

const monthOf = (date: Date | undefined) => formatDate(date).slice(0, 7)

/** A driver's clock records by month, with what `Statistics` shows of them. */
export function useClockMonth(
  /** Nothing when there is no driver to ask about. */
  ask: (period: Period) => ClockRecordsReply | undefined,
  { staysCounted = false, isQuiet = false, first = '1' }: Rules = {},
) {
  const shown = shallowReactive({
    /** Nothing until those of the month shown have come. */
    recordList: undefined as readonly DriverClockRecord[] | undefined,
    isComing: false,
    myDate: new Date(),
    counted: undefined as readonly DriverClockRecord[] | undefined,
    countedMonth: undefined as Date | undefined,
  })
  const newest = newestOnly()
  let askedMonth = ''
  /** Asks for the month once more when it hasn't come. */
  let loadMissing = () => {}
  untilItComes(async () => {
    loadMissing()
    return false
  })

  /** What was there for this month stays until better has come. */
  async function load(begin_time: string, end_time: string, isCounted = false, quiet = false): Promise<void> {
    const isNewest = newest()
    loadMissing = () => {}
    const month = monthOf(shown.myDate)
    if (month !== askedMonth) shown.recordList = undefined
    askedMonth = month
    const call = ask({ begin_time, end_time })
    shown.isComing = !!call
    const reply = call && (await withWait(quiet ? answered(call) : answeredOrTold(call), 2000, '请稍后...'))
    const records = isOk(reply) ? listOf(reply.content.items) : undefined
    // They are counted also when the calendar has moved on by then.
    if (records && isCounted) shown.counted = records
    if (!isNewest()) return
    shown.isComing = false
    if (records) shown.recordList = records
    else {
      loadMissing = () => void load(begin_time, end_time, isCounted)
      if (!quiet) tell(describle(reply), 1500, 'fail')
    }
  }

  /** The current month up to today. */
  function loadCurrent(): void {
    const now = new Date()
    const today = formatDate(now)
    shown.myDate = now
    if (staysCounted) {
      if (monthOf(shown.countedMonth) !== monthOf(now)) shown.counted = undefined
      shown.countedMonth = now
    }
    void load(`${today.slice(0, 7)}-${first}`, `${today} 23:59:59`, staysCounted, isQuiet)
  }
  function changeDate(date: Date): void {
    // What is counted got lost: it comes with its month.
    if (staysCounted && !shown.counted && monthOf(date) === monthOf(new Date())) loadCurrent()
    else {
      shown.myDate = date
      void load(...monthRange(date))
    }
  }
  return { shown, loadCurrent, changeDate }
}
