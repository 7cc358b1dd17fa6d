import { shallowRef } from 'vue'
import { DriverCommandClient, namesDriver } from '@/clients/dispatch/driver'
import type { DriverClockRecord, Period } from '@/clients/dispatch/records'
import { answered } from '@/clients/erp/request'
import { callHandler } from '@/clients/host'
import { describle, isOk, REFUSED } from '@/clients/reply'
import { NOBODY, signedInUser } from '@/clients/user'
import { newestOnly, oneAtATime, within } from '@/shell/latest'
import { useTimers } from '@/shell/screen'
import { alerted, answeredOrTold, tell, tellMissing } from '@/shell/tell'
import { formatDate, formatTime } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'
import { distanceText, isClocked, isSameDuty, isUnclocked, storeDuty } from './duty'
import type { ClockRecordsReply } from './use-driver-months'
import { useDutyPlace } from './use-duty-place'
import { useRepeating } from './use-repeating'
import { useToday } from './use-today'

const HINT = { title: '温馨提示' }
const NOT_FOUND = '网络异常，未查询到打卡记录'

/** The driver's duties. Without one the service would tell those of all: then it isn't asked, and only who is known to be no driver has none. */
async function askDuties(period: Period): ClockRecordsReply {
  // Both may have to wait for the phone app.
  const user = signedInUser()
  if (await namesDriver()) return DriverCommandClient.get_driver_kq_detail(period)
  return { content: { result: (await user) ? 200 : '', describle: NOBODY, items: [] } }
}

/** Why the service has named no duty. It may refuse because there is none: without words of its own that is all it says. */
function reasonOf(reply: object | undefined): string {
  const words = describle(reply)
  return isOk(reply) || words === REFUSED ? '' : words
}

export interface ClockRules {
  /** Whether a driver out of range is turned away; else an icon warns. */
  guardsRange: boolean
  /** Whether the phone app hears of a clock-in. */
  tellsPhone: boolean
  /** Whether the screen keeps to itself that there is no duty. */
  hidesNone?: boolean
}

/** A driver's clock-in today. `loadMonth` runs when a day begins and after a clock-in. */
export function useDriverClock({ guardsRange, tellsPhone, hidesNone }: ClockRules, loadMonth: () => void) {
  const nowDateItem = shallowRef<DriverClockRecord>()
  const distance = shallowRef('')
  const time = shallowRef(formatTime(new Date()))
  const clock = useRepeating(500, () => (time.value = formatTime(new Date())))
  const { localtionName, turePosition, look, forget, stopChecks, stop, getLocaltion } = useDutyPlace(() => nowDateItem.value)
  const { after } = useTimers()

  async function getDistance() {
    const reply = await answered(DriverCommandClient.get_kq_distance({}))
    distance.value = distanceText(isOk(reply) ? reply.content.distance : undefined)
  }

  /** The duty of the last clock-in that wasn't refused, and whether that is known to have arrived. */
  let sent: DriverClockRecord | undefined
  let hasArrived = false
  function succeed(): void {
    hasArrived = true
    clock.stop()
    stop()
    loadMonth()
    if (tellsPhone) callHandler('native_clockInComplete', 'native_clockInComplete')
    tell('上班打卡成功', 1500, 'success')
  }

  const newest = newestOnly()
  /** What stands in place of a duty. */
  const noDuty = shallowRef('--')
  /** Today's duty. A lost answer is told once, and asked for until it comes. */
  async function getNowRecord(quiet = false) {
    const isNewest = newest()
    const day = formatDate(new Date())
    const period = { begin_time: day, end_time: `${day} 23:59:59` }
    const reply = await answered(askDuties(period))
    if (!isNewest()) return undefined
    if (!reply && !quiet) tellMissing()
    const why = reasonOf(reply)
    noDuty.value = !reply ? '--' : why === NOBODY ? why : `今日暂无排班${why && `（${why}）`}`
    if (!reply) after(10_000, () => isNewest() && getNowRecord(true))
    if (isOk(reply)) {
      const found = listOf(reply.content.items)[0]
      // An answer without the duty that was just clocked doesn't take it away: the next tap looks again.
      if (found || !nowDateItem.value || !isSameDuty(nowDateItem.value, sent)) {
        nowDateItem.value = found
        storeDuty(found)
      }
    }
    const duty = nowDateItem.value
    if (duty && !isUnclocked(duty)) {
      clock.stop()
      stopChecks()
      if (!hasArrived && isClocked(duty) && isSameDuty(duty, sent)) succeed()
    } else {
      clock.start()
      void look()
      if (duty) void getDistance()
    }
    return reply
  }
  /** Only today's record knows whether a clock-in has arrived. */
  const lookUp = () => withWait(getNowRecord(true), undefined, '查询打卡结果...')

  const clickWork = oneAtATime(async () => {
    const day = today.value
    if (!nowDateItem.value) {
      const hasReadNone = !hidesNone && !['--', NOBODY].includes(noDuty.value)
      // It may be long in coming, lost, or planned since: nobody hears that there is none before the service is asked once more.
      const reply = await lookUp()
      if (!nowDateItem.value) {
        const why = reasonOf(reply)
        if (!reply || why === NOBODY) return tellMissing(why)
        return alerted(`当前暂无排班信息！\n${why}`.trim(), HINT)
      }
      // Who has read that there is none sees the duty first; else it is what the tap was for.
      if (hasReadNone) return
      if (guardsRange) await withWait(within(3000, look()))
    }
    const duty = nowDateItem.value
    // A tap is for the day that it saw, which in the first second after midnight is still yesterday.
    if (!isUnclocked(duty) || day !== formatDate(new Date())) return
    // What went out before may have arrived by now: it goes out again only when its record says no.
    if (isSameDuty(duty, sent)) {
      const reply = await lookUp()
      if (!isOk(reply)) return tellMissing(describle(reply))
      if (!isUnclocked(nowDateItem.value) || !isSameDuty(duty, nowDateItem.value)) return
      if (hasArrived || !listOf(reply.content.items).length) return tellMissing(NOT_FOUND)
    }
    if (guardsRange && !turePosition.value) return alerted('当前不在考勤范围内！', HINT)

    const { card_id, vehicle_id } = duty
    const reply = await withWait(answeredOrTold(DriverCommandClient.insert_driver_kq({ card_id, vehicle_id })), undefined, '请稍后...')
    if (reply && !isOk(reply)) return tell(describle(reply), 1500, 'fail')
    sent = duty
    hasArrived = false
    if (reply) {
      succeed()
      // A lost answer must not take the place of the success.
      void getNowRecord(true)
    } else {
      await lookUp()
      if (!hasArrived) tellMissing(NOT_FOUND)
    }
  })

  const today = useToday(() => {
    nowDateItem.value = undefined
    noDuty.value = '--'
    forget()
    void getNowRecord()
    loadMonth()
  })
  return { today, nowDateItem, noDuty, distance, time, localtionName, turePosition, clickWork, getLocaltion }
}
