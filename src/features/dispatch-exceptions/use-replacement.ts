import { showSuccessToast } from 'vant'
import { h, reactive, type VNode } from 'vue'
import { type AlarmExceptionRecord, DispatchCommandClient, type ExceptionShiftRecord } from '@/clients/dispatch/dispatch'
import { LineStatsCommandClient } from '@/clients/dispatch/line-stats'
import type { DispatchTripRecord, Id } from '@/clients/dispatch/records'
import { describle, isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { answeredOrTold, tell } from '@/shell/tell'
import { SelectDate } from '@/widgets/dates'
import { type Field, picked } from '@/widgets/fields'
import { withWait } from '@/widgets/wait'

/** What the exceptions that lead here have in common: the trip whose vehicle is replaced. */
export type Replaced = Pick<
  AlarmExceptionRecord & ExceptionShiftRecord,
  'line_id' | 'line_name' | 'vehicle_id' | 'vehicle_code' | 'i_id' | 'e_id' | 'departure_time'
>

interface Slot {
  text: string
  id: Id
  /** By the user; what the service still answers doesn't touch it. */
  picked?: true
}
type SlotName = 'begin' | 'end' | 'vehicle' | 'driver'

type Slots = Record<SlotName, Slot>

const slot = (text = '', id: Id = ''): Slot => ({ text, id })
/** A vehicle or driver that can't be read, or has no id to send, is none. */
export const named = (text: string, id: Id): Slot => (text && id ? slot(text, id) : slot())
const emptySlots = (): Slots => ({ begin: slot(), end: slot(), vehicle: slot(), driver: slot() })
/** A trip's own times, vehicle and driver: from there the user goes on. */
export const slotsOf = (trip: DispatchTripRecord): Slots => ({
  begin: slot(trip.ATimeSD),
  end: slot(trip.ATimeAD),
  vehicle: named(trip.VehicleNoCode, trip.VehicleId),
  driver: named(trip.DriverName, trip.DriverId),
})

/** Asked for in this order. */
const NEEDED: readonly [name: SlotName, words: string][] = [
  ['begin', '请选择开始时间'],
  ['end', '请选择结束时间'],
  ['vehicle', '请选择车辆'],
  ['driver', '请选择司机'],
]

/** Draws what a vehicle or driver is chosen from. */
type Chooser = (of: 'vehicle' | 'driver', close: () => void, take: (text: string, id: Id) => void) => VNode

/** Which vehicle and driver take over, and for how long. */
export function useReplacement(chooser: Chooser) {
  const slots = reactive(emptySlots())
  const pick = (name: SlotName, chosen: Slot) => void (slots[name] = { ...chosen, picked: true })

  const time = (label: string, name: 'begin' | 'end'): Field =>
    picked(
      label,
      () => slots[name].text,
      '点击选择时间',
      (onCloceSelect) => h(SelectDate, { titleName: `选择${label}`, onCloceSelect, onDates: (text: string) => pick(name, slot(text)) }),
      { required: false },
    )
  const entry = (label: string, name: 'vehicle' | 'driver', placeholder: string): Field =>
    picked(
      label,
      () => slots[name].text,
      placeholder,
      (close) => chooser(name, close, (text, id) => pick(name, named(text, id))),
      { required: false },
    )

  const asks = newestOnly()
  return {
    slots,
    fields: [
      time('开始时间', 'begin'),
      time('结束时间', 'end'),
      entry('新车辆', 'vehicle', '点击选择车辆'),
      entry('选择司机', 'driver', '点击选择司机'),
    ],
    clear(): void {
      asks()
      Object.assign(slots, emptySlots())
    },
    /** What the service answers next also takes the place of what the user has picked by now. */
    release(): void {
      for (const own of Object.values(slots)) delete own.picked
    },
    /** Fills from the exception's trip what the user hasn't picked. */
    async getbusData({ i_id: dispatch_list, departure_time: begin_time }: Replaced, read = slotsOf): Promise<void> {
      const isNewest = asks()
      if (!dispatch_list) return
      const reply = await answeredOrTold(LineStatsCommandClient.get_dispatch_info({ dispatch_list, begin_time, end_time: '' }))
      const trip = isOk(reply) && reply.content.items?.[0]
      if (!trip || !isNewest()) return
      for (const [name, own] of Object.entries(read(trip)) as [SlotName, Slot][]) if (!slots[name].picked) slots[name] = own
    },
    /** Whether the service has taken it; the user hears of it, or of what is missing. */
    async replace({ line_id = '', vehicle_id: old_vehicle_id = '' }: { line_id?: Id; vehicle_id?: Id }, bz = ''): Promise<boolean> {
      const { begin, end, vehicle, driver } = slots
      // Opened by its bare address the form doesn't know what is replaced.
      const missing = line_id && old_vehicle_id ? NEEDED.find(([name]) => !slots[name].text)?.[1] : '暂无数据'
      if (missing) tell(missing, 1500, 'warning')
      if (missing) return false
      const params = { line_id, old_vehicle_id, new_vehicle_id: vehicle.id, i_driver_id: driver.id }
      const period = { begin_time: begin.text, end_time: end.text }
      const reply = await withWait(answeredOrTold(DispatchCommandClient.replace_vehicle({ ...params, ...period, bz })))
      if (isOk(reply)) showSuccessToast({ message: '修改成功！', duration: 1500, forbidClick: true })
      else tell(describle(reply), 1500, 'fail')
      return isOk(reply)
    },
  }
}
