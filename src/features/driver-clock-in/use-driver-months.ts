import { type Ref, shallowRef } from 'vue'
import type { CommandFailure, CommandReply } from '@/clients/dispatch/command'
import type { DriverClockRecord, Period } from '@/clients/dispatch/records'
import { answered, atMost } from '@/clients/erp/request'
import { describle, isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { formatDate } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import { daysOfMonth, type Months, useMonths } from '@/widgets/dates/use-months'
import { withWait } from '@/widgets/wait'
import { type MonthFigures, monthFigures } from './clock-figures'

export type ClockRecordsReply = Promise<CommandReply<{ items: DriverClockRecord[] }> | CommandFailure>

interface Rules {
  /** Said in place of a month that hasn't begun; '': such months can be shown. */
  tooLate?: string
  /** Milliseconds for which the screen is covered at most. */
  wait?: number
}

/** A driver's figures month by month, for `DriverMonthSummary`. None until an answer has come. */
export function useDriverMonths(
  ask: (period: Period) => ClockRecordsReply | undefined,
  { tooLate = '最多可查看到当前月份', wait = 2000 }: Rules = {},
): {
  months: Months
  figures: Readonly<Ref<MonthFigures | undefined>>
  isComing: Readonly<Ref<boolean>>
  refused: Readonly<Ref<string | undefined>>
} {
  const figures = shallowRef<MonthFigures>()
  const isComing = shallowRef(false)
  const refused = shallowRef<string>()
  const newest = newestOnly()
  const months = useMonths(async (month) => {
    const isNewest = newest()
    figures.value = refused.value = undefined
    const [begin_time, last] = daysOfMonth(month)
    const asked = ask({ begin_time, end_time: `${last} 23:59:59` })
    isComing.value = !!asked
    const reply = asked && (await withWait(answered(atMost(30_000, asked)), wait, '请稍后...'))
    if (!isNewest() || !asked) return
    isComing.value = false
    if (isOk(reply)) figures.value = monthFigures(listOf(reply.content.items), month, formatDate(new Date()))
    else refused.value = describle(reply)
  }, tooLate)
  return { months, figures, isComing, refused }
}
