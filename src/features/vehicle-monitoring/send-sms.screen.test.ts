import { afterEach, expect, test, vi } from 'vitest'
import { VehicleLineCommandClient } from '@/clients/dispatch/vehicle-line'
import { currentRoute, openScreen } from '@/shell/navigation'
import { type Trouble, troubles } from '../../../stand-ins/answers'
import { vehicleId } from '../../../stand-ins/company/lines'
import { commandAnswers } from '../../../stand-ins/dispatch/index'
import { closeApp, fill, find, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(() => {
  vi.restoreAllMocks()
  closeApp()
})

const query = { vehicle_id: vehicleId(1) }
const left = () => hostCalls.filter(({ name }) => name === 'native_goBack').length
async function ready() {
  await expect.poll(() => document.querySelector<HTMLInputElement>('.names input')?.value).toContain('赣C·01001D')
}

test('a ready message goes out by both services, and once only, however often one taps', async () => {
  await openApp('/sendSMS', { person: 'zhang', query })
  await ready()
  await tap('提 交')
  await sees('请编辑消息内容！')
  await tap('选择定制信息')
  await sees('前方路段拥堵')
  await tap('确认')
  await tap('提 交')
  await tap('提 交')
  await sees('已发送给1辆车')
  await tap('提 交')
  await expect.poll(left).toBe(1)
  const sms = '前方路段拥堵,请注意避让'
  expect(sent('send_sms_info')).toEqual([{ vehicleid: String(vehicleId(1)), sms, type: 1 }])
  expect(sent('send_vehicle_sms')).toEqual([{ vehicle_list: String(vehicleId(1)), content: sms }])
})

test('a ready message that is longer than what can be typed goes out whole', async () => {
  const msg = '前方路段拥堵,请注意避让。'.repeat(9)
  vi.spyOn(commandAnswers, 'get_custom_sms').mockReturnValue({ items: [{ ID: 1, msg }] })
  await openApp('/sendSMS', { edition: 'dispatch', person: 'zhang', query })
  await ready()
  await tap('选择定制信息')
  await sees(msg)
  await tap('确认')
  await sees(`${msg.length}/${msg.length}`)
  await tap('提 交')
  await expect.poll(() => sent('send_vehicle_sms')).toMatchObject([{ content: msg }])
})

test('what one service refuses stands beside what the other one says', async () => {
  await openApp('/sendSMS', { person: 'zhang', query, troubles: [{ name: 'send_sms_info', kind: 'refused', text: '短信余额不足' }] })
  await ready()
  await fill('请输入发送消息', '收到')
  await tap('提 交')
  await sees('短信余额不足 已发送给1辆车')
})

test('vehicles that got lost come when they are asked for again, the one of the address chosen', async () => {
  const troubles: Trouble[] = [{ name: 'get_safe_vehtree', kind: 'refused', text: '服务升级中', times: 1 }]
  await openApp('/sendSMS', { person: 'zhang', query, troubles })
  await expect.poll(() => sent('get_safe_vehtree')).toHaveLength(1)
  await tap('提 交')
  await sees('请选择车辆！')
  document.querySelector<HTMLElement>('.names')?.click()
  // An answer still on its way was the first one's: its refusal shows, with a way to ask again.
  const chosen = () => {
    find('重新加载')?.click()
    return document.querySelector<HTMLInputElement>('.names input')?.value
  }
  await expect.poll(chosen).toContain('赣C·01001D')
})

test('a slow tree that was asked for twice leaves the vehicles chosen by then', async () => {
  const { get_safe_vehtree } = VehicleLineCommandClient
  const answers: (() => void)[] = []
  const asking = vi.spyOn(VehicleLineCommandClient, 'get_safe_vehtree').mockImplementation(async (content) => {
    await new Promise<void>((come) => answers.push(come))
    return get_safe_vehtree(content)
  })
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await openApp('/sendSMS', { edition: 'manager', person: 'zhang', query })
  await vi.advanceTimersByTimeAsync(10_000)
  vi.useRealTimers()
  document.querySelector<HTMLElement>('.names')?.click()
  answers[0]?.()
  await ready()
  document.querySelector<HTMLElement>('[aria-label="清江公交公司 (2)"]')?.click()
  fromHost('clickBack')
  await sees('+21')
  answers[1]?.()
  await asking.mock.results[1]?.value
  await fill('请输入发送消息', '请尽快回场')
  await tap('提 交')
  await expect.poll(() => sent('send_vehicle_sms')).toHaveLength(1)
  expect(JSON.stringify(sent('send_vehicle_sms'))).toContain(`,${vehicleId(13)},`)
})

test('a line is chosen with all its vehicles, and taken off again', async () => {
  await openApp('/sendSMS', { edition: 'manager', person: 'zhang', query })
  await ready()
  document.querySelector<HTMLElement>('.names')?.click()
  await tap('清江公交公司 (2)')
  await sees('第一分公司 (2)')
  const half = document.querySelector<HTMLElement>('[aria-label="第一分公司 (2)"]')
  expect(half?.ariaChecked).toBe('mixed')
  half?.click()
  await expect.poll(() => half?.ariaChecked).toBe('true')
  half?.click()
  await expect.poll(() => half?.ariaChecked).toBe('false')
  document.querySelector<HTMLElement>('[aria-label="第二分公司 (2)"]')?.click()
  fromHost('clickBack')
  await expect.poll(() => screenText()).toContain('+9')
  await fill('请输入发送消息', '请尽快回场')
  await tap('提 交')
  await sees('发送成功！')
  const ids = Array.from({ length: 12 }, (_, i) => vehicleId(13 + i)).join()
  expect(sent('send_vehicle_sms')).toEqual([{ vehicle_list: ids, content: '请尽快回场' }])
  expect(sent('send_sms_info')).toEqual([])
})

test('who may have a message already gets it again only when the user says so, also among others', async () => {
  const lost: Trouble = { name: 'send_vehicle_sms', kind: 'broken', times: 1 }
  await openApp('/sendSMS', { edition: 'manager', person: 'zhang', query, troubles: [lost] })
  await ready()
  await fill('请输入发送消息', '请尽快回场')
  await tap('提 交')
  await sees('网络异常')
  document.querySelector<HTMLElement>('.names')?.click()
  await tap('清江公交公司 (2)')
  await expect.poll(() => document.querySelector('[aria-label="第二分公司 (2)"]')).toBeTruthy()
  document.querySelector<HTMLElement>('[aria-label="第二分公司 (2)"]')?.click()
  fromHost('clickBack')
  await expect.poll(() => screenText()).toContain('+10')
  await tap('提 交')
  await sees('司机可能已经收到')
  expect(sent('send_vehicle_sms')).toHaveLength(1)
})

test('the answer to an exception marks it handled and leads two steps back, or out of the web view', async () => {
  await openApp('/sendEmail', { edition: 'manager', person: 'zhang' })
  for (const path of ['/monitor-setting', '/sendSMS']) await openScreen(path, { ...query, e_id: 7 })
  const send = async () => {
    await ready()
    await fill('请输入发送消息', '收到')
    await tap('提 交')
    await expect.poll(() => sent('update_handle_state')).toEqual([{ id: '7' }])
  }
  await send()
  await expect.poll(() => currentRoute().path).toBe('/sendEmail')
  expect(left()).toBe(0)

  await openApp('/sendEmail', { edition: 'manager', person: 'zhang' })
  await openScreen('/sendSMS', { ...query, e_id: 7 })
  await send()
  await expect.poll(left).toBe(1)

  await openApp('/sendEmail', { edition: 'manager', person: 'zhang' })
  await openScreen('/sendSMS', { ...query, e_id: 7 })
  troubles.push({ name: 'update_handle_state', kind: 'refused' })
  await send()
  await sees('消息已发送，异常仍未处理')
  await expect.poll(() => currentRoute().path).toBe('/sendEmail')
})
