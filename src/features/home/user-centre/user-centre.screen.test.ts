import { afterEach, expect, test } from 'vitest'
import { closeApp, fill, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'

afterEach(closeApp)

test('signing out leaves nothing of the user on the device', async () => {
  await openApp('/user-center', { person: 'wang' })
  await sees('综合办公室')
  expect(screenText()).not.toContain('在线学习')
  sessionStorage.setItem('i_id', '1001')
  await tap('退出')
  expect(hostCalls.at(-1)?.name).toBe('native_layout')
  expect([localStorage.length, sessionStorage.length]).toEqual([0, 0])
})

test('the manager edition forgets the login and keeps settings', async () => {
  await openApp('/user-center', { edition: 'manager', person: 'chen' })
  localStorage.setItem('DSMapSetting', '[]')
  await tap('退出')
  expect([localStorage.getItem('DSUserInfo'), localStorage.getItem('DSMapSetting')]).toEqual([null, '[]'])
})

const typed = () => document.querySelector('textarea')?.value

test('a suggestion that is refused stands in its field again', async () => {
  const placeholder = '请输入您的宝贵意见（100字符以内）'
  await openApp('/feed-back', { person: 'wang', troubles: [{ name: 'AddOrEdit', kind: 'refused', times: 1 }] })
  await fill(placeholder, '多一些长凳')
  await tap('提交')
  await sees('服务繁忙')
  expect(typed()).toBe('多一些长凳')
  await tap('提交')
  await sees('提交成功')
  expect(typed()).toBe('')
  expect(sent('AdviceRecord/AddOrEdit')).toHaveLength(2)
  await tap('反馈记录')
  await sees('多一些长凳')
})
