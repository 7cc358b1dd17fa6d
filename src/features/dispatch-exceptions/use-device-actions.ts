import { type DeviceExceptionRecord, DispatchCommandClient } from '@/clients/dispatch/dispatch'
import { describle, isOk } from '@/clients/reply'
import { oneAtATime } from '@/shell/latest'
import { useTimers } from '@/shell/screen'
import { askedBeforeAgain } from '@/shell/sent-again'
import { answeredOrTold, tell } from '@/shell/tell'
import { withWait } from '@/widgets/wait'
import { trackSpan } from './handling'
import { openForVehicle } from './phone-screens'
import { asked } from './use-alarm-actions'

/** What a dispatcher does about a device that went offline. */
export function useDeviceActions(reload: () => unknown) {
  const { after } = useTimers()

  async function updateHandleState({ e_id: id }: DeviceExceptionRecord) {
    const reply = await answeredOrTold(DispatchCommandClient.update_handle_state({ id }))
    // Once the words about the repair were read.
    after(1000, () => (isOk(reply) ? tell('处理状态更新成功!', 1500, 'success') : tell(`更新失败${describle(reply)}`, 1500, 'fail')))
  }

  const sendAgain = askedBeforeAgain()
  async function repair(device: DeviceExceptionRecord) {
    const { e_id, vehicle_id, line_id, anomaly_gen_time } = device
    if (!line_id) return tell('暂无数据')
    if (!(await asked('是否要报修？'))) return
    const send = () => withWait(answeredOrTold(DispatchCommandClient.update_error_repair({ vehicle_id, line_id, anomaly_gen_time })))
    const reply = await sendAgain(send, e_id)
    if (!isOk(reply)) return tell(describle(reply), 1500, 'fail')
    tell('报修成功', 1500, 'success')
    void updateHandleState(device)
    reload()
  }

  return oneAtATime(async function selectShowHandle(action: string, device: DeviceExceptionRecord) {
    if (!device.vehicle_id) return tell('暂无数据')
    if (action === '报修') return repair(device)
    openForVehicle('轨迹', { id: device.vehicle_id, vehicle_code: device.vehicle_code, ...trackSpan(device) })
  })
}
