import { shallowRef } from 'vue'
import { DriverCommandClient } from '@/clients/dispatch/driver'
import type { DriverClockRecord } from '@/clients/dispatch/records'
import { answered } from '@/clients/erp/request'
import { callHandler } from '@/clients/host'
import { describle, isOk } from '@/clients/reply'
import { newestOnly, oneAtATime } from '@/shell/latest'
import { useTimers } from '@/shell/screen'
import { alerted, answeredOrTold, tell, tellMissing } from '@/shell/tell'
import { formatDate, formatTime } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'
import { distanceText, isUnclocked, storeDuty } from './duty'
import { useDutyPlace } from './use-duty-place'
import { useRepeating } from './use-repeating'
import { useToday } from './use-today'

const HINT = { title: '温馨提示' }

export interface ClockRules {
  /** Whether a driver out of range is turned away; else an icon warns. */
  guardsRange: boolean
  /** Whether the phone app hears of a clock-in. */
  tellsPhone: boolean
}

/** A driver's clock-in today. `loadMonth` runs when a day begins and after a clock-in. */
export function useDriverClock({ guardsRange, tellsPhone }: ClockRules, loadMonth: () => void) {
  const nowDateItem = shallowRef<DriverClockRecord>()
  const distance = shallowRef('')
  const time = shallowRef(formatTime(new Date()))
  const clock = useRepeating(500, () => (time.value = formatTime(new Date())))
  const { localtionName, turePosition, look, stopChecks, stop, getLocaltion } = useDutyPlace(() => nowDateItem.value)
  const { after } = useTimers()

  async function getDistance() {
    const reply = await answered(DriverCommandClient.get_kq_distance({}))
    distance.value = distanceText(isOk(reply) ? reply.content.distance : undefined)
  }

  const newest = newestOnly()
  /** Today's duty. A lost answer is told once, and asked for until it comes. */
  async function getNowRecord(quiet = false): Promise<void> {
    const isNewest = newest()
    const day = formatDate(new Date())
    const call = DriverCommandClient.get_driver_kq_detail({ begin_time: day, end_time: `${day} 23:59:59` })
    const reply = await (quiet ? answered(call) : answeredOrTold(call))
    if (!isNewest()) return
    if (!reply) after(10_000, () => isNewest() && getNowRecord(true))
    if (isOk(reply)) {
      nowDateItem.value = listOf(reply.content.items)[0]
      storeDuty(nowDateItem.value)
    }
    if (nowDateItem.value && !isUnclocked(nowDateItem.value)) {
      clock.stop()
      stopChecks()
      return
    }
    clock.start()
    look()
    if (nowDateItem.value) void getDistance()
  }

  /** Clocked in, but its record hasn't come yet: another tap asks for that, and clocks nothing. */
  let clocked: DriverClockRecord | undefined
  const clickWork = oneAtATime(async () => {
    const duty = nowDateItem.value
    if (!duty) return alerted('当前暂无排班信息！', HINT)
    // In the first second after midnight the duty is still yesterday's.
    if (!isUnclocked(duty) || today.value !== formatDate(new Date())) return
    if (duty === clocked) return getNowRecord()
    if (guardsRange && !turePosition.value) return alerted('当前不在考勤范围内！', HINT)

    const { card_id, vehicle_id } = duty
    const reply = await withWait(answeredOrTold(DriverCommandClient.insert_driver_kq({ card_id, vehicle_id })), undefined, '请稍后...')
    if (reply && !isOk(reply)) return tell(describle(reply), 1500, 'fail')
    if (reply) {
      clocked = duty
      clock.stop()
      stop()
      void getNowRecord()
    } else {
      // Only today's record knows whether the clock-in has arrived.
      await withWait(getNowRecord(true), undefined, '查询打卡结果...')
      if (isUnclocked(nowDateItem.value)) return tellMissing('网络异常，未查询到打卡记录')
      stop()
    }
    loadMonth()
    if (tellsPhone) callHandler('native_clockInComplete', 'native_clockInComplete')
    tell('上班打卡成功', 1500, 'success')
  })

  const today = useToday(() => {
    nowDateItem.value = undefined
    turePosition.value = false
    void getNowRecord()
    loadMonth()
  })
  return { today, nowDateItem, distance, time, localtionName, turePosition, clickWork, getLocaltion }
}
