import { reactive, shallowRef, toRefs } from 'vue'
import { ScheduleCommandClient } from '@/clients/dispatch/schedule'
import { answered, atMost } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { byEdition } from '@/clients/runtime-config'
import { joined, oneAtATime } from '@/shell/latest'
import { alerted, answeredOrTold, tell } from '@/shell/tell'
import { withWait } from '@/widgets/wait'

/** The manager's edition knows the distance alone. */
const KNOWS_ALL = { enterprise: true, manager: false, dispatch: false }

/** How the drivers clock in on their phones: as the service holds it, once it has been read. */
export function useClockSettings() {
  const rule = reactive({ enable: true, kq_type: '' as Id, distance: '' as Id })
  const before = { ...rule }
  const isRead = shallowRef(false)
  const all = byEdition(KNOWS_ALL)

  const load = joined(async () => {
    if (isRead.value) return
    const reply = await answered(atMost(30_000, ScheduleCommandClient.get_kq_distance()))
    if (!isOk(reply)) return
    isRead.value = true
    const held = all ? reply.content.set : { distance: reply.content.distance ?? '', enable: 1, kq_type: 0 }
    // A company that has never stored any.
    if (!held) return
    // What the manager has changed meanwhile stays.
    if (rule.enable === before.enable) rule.enable = String(held.enable) === '1'
    if (rule.kq_type === before.kq_type) rule.kq_type = String(held.kq_type) === '1' ? 1 : ''
    if (rule.distance === before.distance) rule.distance = held.distance
  })
  void load()

  const save = oneAtATime(async () => {
    // What was never read would be overwritten with what the screen begins with.
    if (all && !isRead.value) await withWait(load())
    if (all && !isRead.value) return tell('考勤设置加载失败，请稍后重试')
    if (!rule.distance) return tell('请选择打卡距离')
    const { distance, kq_type, enable } = rule
    const content = all ? { distance, kq_type: kq_type ? 1 : 0, enable: enable ? 1 : 0 } : { distance }
    const reply = await withWait(answeredOrTold(ScheduleCommandClient.set_kq_distance(content)))
    if (!isOk(reply)) return tell(describle(reply))
    await alerted('保存成功')
  })
  return { ...toRefs(rule), load, save, all }
}
export type ClockSettings = ReturnType<typeof useClockSettings>
