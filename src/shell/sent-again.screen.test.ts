import { afterEach, expect, test } from 'vitest'
import { vehicleId } from '../../stand-ins/company/lines'
import { closeApp, fill, openApp, screenText, sees, sent, tap } from '../../tests/screens/harness'

afterEach(closeApp)

// What a screen is opened with, the field to fill, the button, and what goes out.
test.each([
  ['/addStation', { line_id: 1 }, '请输入站点简称', '保存', 'add_line_station_for_app'],
  ['/feed-back', {}, '请输入您的宝贵意见（100字符以内）', '提交', 'AdviceRecord/AddOrEdit'],
  ['/reportComplaint', { data: { alarm_id: 1 } }, '请输入内容', '提交', 'InsertAlarmComplaint'],
  ['/sendSMS', { vehicle_id: vehicleId(1) }, '请输入发送消息', '提 交', 'send_vehicle_sms'],
])('%s: what may have arrived goes out again only when the user wants it to', async (path, query, field, button, name) => {
  await openApp(path, { person: 'liu', query, troubles: [{ name, kind: 'broken', times: 1 }] })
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
