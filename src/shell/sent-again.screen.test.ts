import { afterEach, expect, test } from 'vitest'
import { vehicleId } from '../../stand-ins/company/lines'
import { closeApp, fill, openApp, screenText, sees, sent, tap } from '../../tests/screens/harness'

afterEach(closeApp)

// How a screen is opened, the field to fill, the button, and what goes out.
test.each([
  ['/addStation', { query: { line_id: 1 } }, '请输入站点简称', '保存', 'add_line_station_for_app'],
  ['/feed-back', {}, '请输入您的宝贵意见（100字符以内）', '提交', 'AdviceRecord/AddOrEdit'],
  ['/reportComplaint', { query: { data: { alarm_id: 1 } } }, '请输入内容', '提交', 'InsertAlarmComplaint'],
  ['/sendSMS', { query: { vehicle_id: vehicleId(1) } }, '请输入发送消息', '提 交', 'send_vehicle_sms'],
  ['/add-accident', { edition: 'manager' as const }, '事故地点', '仅保存', 'AccidentManage/AddAccident'],
  ['/auditManagement-accident', { edition: 'manager' as const }, '备注', '保存', 'DriverViolation/SetRecord'],
])('%s: what may have arrived goes out again only when the user wants it to', async (path, how, field, button, name) => {
  await openApp(path, { person: 'liu', ...how, troubles: [{ name, kind: 'broken', times: 1 }] })
  await fill(field, '新桥')
  await expect.poll(() => tap(button).then(() => sent(name))).toHaveLength(1)
  await sees('网络异常')
  await tap(button)
  await sees('没有收到结果')
  await tap('取消')
  await expect.poll(screenText).not.toContain('没有收到结果')
  expect(sent(name)).toHaveLength(1)
  await tap(button)
  await tap('确认')
  await expect.poll(() => sent(name)).toHaveLength(2)
})
