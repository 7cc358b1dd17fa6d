import { type Ref, shallowRef } from 'vue'
import { type AlarmExceptionRecord, DispatchCommandClient } from '@/clients/dispatch/dispatch'
import type { Id } from '@/clients/dispatch/records'
import { answered } from '@/clients/erp/request'
import { askHost, callHandler } from '@/clients/host'
import type { HostDriver } from '@/clients/host/handlers'
import { describle, isOk, readJson } from '@/clients/reply'
import { confirmed } from '@/shell/confirm'
import { oneAtATime, within } from '@/shell/latest'
import { openScreen } from '@/shell/navigation'
import { useTimers } from '@/shell/screen'
import { askedBeforeAgain, MESSAGE_SENT } from '@/shell/sent-again'
import { answeredOrTold, tell, tellMissing } from '@/shell/tell'
import { withWait } from '@/widgets/wait'
import { type AlarmAction, type LackTypeRecord, lackTypeId } from './handling'
import { openForVehicle } from './phone-screens'

type Alarm = AlarmExceptionRecord
const NO_DRIVER: HostDriver = { driver_name: '无', work_id: '0', phone: '0' }
const WITHOUT_VEHICLE = ['忽略', '查看驾驶员信息']

export const asked = (message: string): Promise<boolean> =>
  confirmed({ title: '温馨提示', message, confirmButtonText: '确定', cancelButtonText: '取消' })

/** What a dispatcher does about an alarm. Each action keeps the alarm it was chosen for, whatever is tapped or loaded meanwhile. */
export function useAlarmActions(lakeType: Readonly<Ref<readonly LackTypeRecord[]>>, reload: () => unknown) {
  const { after } = useTimers()
  /** The alarm whose vehicle's trips are being chosen for a stop. */
  const stopList = shallowRef<Alarm>()

  const updateBz = ({ i_id: dispatch_id }: Alarm, bz: string, i_bz_type: Id) =>
    answered(DispatchCommandClient.update_alarm_bz({ dispatch_id, bz, i_bz_type }))

  async function updateAlarm({ e_id: alarm_id }: Alarm, txt = '', type: 0 | 1 = 1) {
    const reply = await withWait(answeredOrTold(DispatchCommandClient.update_alarm_state({ alarm_id, txt, type })))
    if (!isOk(reply)) return tell(describle(reply), 1500, 'warning')
    reached.delete(alarm_id)
    tell('成功', 1500, 'success')
    reload()
  }

  /** What the drivers of alarms have read that aren't settled yet: only the rest is repeated. */
  const reached = new Map<string, string>()
  const sendAgain = askedBeforeAgain(MESSAGE_SENT)
  async function isSent({ vehicle_id: vehicle_list, e_id }: Alarm, content: string) {
    if (reached.get(e_id) === content) return true
    const send = () => withWait(answeredOrTold(DispatchCommandClient.send_vehicle_sms({ vehicle_list, content })))
    const reply = await sendAgain(send, e_id)
    if (isOk(reply)) reached.set(e_id, content)
    else tell(describle(reply), 1500, 'warning')
    return isOk(reply)
  }

  /** The driver reads the same message either way: it names the request. */
  const answer = (word: '允许' | '不允许') => async (alarm: Alarm) => {
    if (!(await asked(`是否${word}${alarm.error_type}?`)) || !(await isSent(alarm, alarm.msg ?? ''))) return
    void updateBz(alarm, `${word}${alarm.error_type}`, 0)
    await updateAlarm(alarm, word)
  }

  async function takePhone(alarm: Alarm) {
    await new Promise<void>((resolve) => after(300, resolve))
    const text = await withWait(within(10_000, askHost('native_getAllDriver', String(alarm.driver_id ?? ''))))
    // Silence isn't "no driver": nobody else knows whom to call.
    if (text === undefined) return tellMissing()
    const driver = readJson(text, NO_DRIVER)
    const told = (field: keyof HostDriver) => driver[field] || NO_DRIVER[field]
    const message = [`驾驶员姓名:${told('driver_name')}`, `工号:${told('work_id')}`, `手机号:${told('phone')}`].join('\n')
    if (!(await confirmed({ title: '驾驶员信息', message, confirmButtonText: '拨打电话', cancelButtonText: '取消' }))) return
    callHandler('native_linkToPhone', String(told('phone')))
    await updateAlarm(alarm)
  }

  const ACTIONS: Record<AlarmAction, (alarm: Alarm) => unknown> = {
    批量停班: (alarm) => void (stopList.value = alarm),
    更换车辆: (newdetails) =>
      openScreen('/change-vehicle', { newdetails, type: 1, i_bz_type: lackTypeId(lakeType.value, newdetails.error_type, '') }),
    允许: answer('允许'),
    不允许: answer('不允许'),
    async 发送短信(alarm) {
      const { next_departure_time: departs, next_departure_arrive_time: arrives } = alarm
      const next = `下一班规定发车时间：${departs ?? ''} 下一班规定到达时间：${arrives ?? ''}`
      if ((await asked('是否发送短信?')) && (await isSent(alarm, next))) await updateAlarm(alarm)
    },
    忽略: async (alarm) => (await asked('是否忽略?')) && updateAlarm(alarm, '忽略', 0),
    查看驾驶员信息: takePhone,
    查询轨迹(alarm) {
      openForVehicle('轨迹', { id: alarm.vehicle_id, vehicle_code: alarm.vehicle_code })
      return updateAlarm(alarm)
    },
  }

  return {
    stopList,
    chosealarm: oneAtATime(async (action: string, alarm: Alarm) => {
      // Asked for no vehicle, the service might stop or tell all of them.
      if (!alarm.vehicle_id && !WITHOUT_VEHICLE.includes(action)) return tell('暂无数据')
      return ACTIONS[action as AlarmAction](alarm)
    }),

    /** The choice stays open when the service doesn't take it. */
    stopWork: oneAtATime(async (dispatch_ids: string) => {
      const alarm = stopList.value
      if (!alarm || !dispatch_ids) return void (stopList.value = undefined)
      const reply = await withWait(answeredOrTold(DispatchCommandClient.stop_work_batch({ dispatch_ids })))
      if (!isOk(reply)) return tell(describle(reply), 1500, 'warning')
      stopList.value = undefined
      void updateBz(alarm, '', lackTypeId(lakeType.value, '停班', 0))
      await updateAlarm(alarm)
    }),
  }
}
