import { afterEach, expect, test } from 'vitest'
import { type AdviceRecord, FeedbackApi } from '@/clients/erp/feedback'
import { troubles } from '../../../../stand-ins/answers'
import { closeApp, fill, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'

afterEach(closeApp)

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
  // The tab left behind takes no room: else a long one would keep the page scrolled past the other's end.
  await expect.poll(() => document.querySelector('[class*=panel-wrapper--inactive]')?.clientHeight).toBe(0)
})

test('suggestions that didn’t come are not shown as none', async () => {
  await openApp('/feed-back', { person: 'li', troubles: [{ name: 'AdviceRecord/List', kind: 'refused', text: '服务维护中', times: 1 }] })
  await tap('反馈记录')
  await sees('服务维护中')
  expect(screenText()).not.toContain('暂无反馈记录')
  await tap('重新加载')
  await sees('暂无反馈记录')
})

test('a suggestion that got lost on its way back stands among the records, whenever the service stored it', async () => {
  await openApp('/feed-back', { person: 'wang', troubles: [{ name: 'AddOrEdit', kind: 'broken', times: 1 }] })
  await sees('希望班次表能提前一天发布')
  troubles.push({ name: 'AdviceRecord/List', kind: 'lost', times: 1 })
  await fill('请输入您的宝贵意见（100字符以内）', '多一些雨棚')
  await tap('提交')
  await sees('网络异常')
  // The records are read anew, and nobody has to wait for them.
  await expect.poll(() => sent('AdviceRecord/List')).toHaveLength(2)
  await expect.poll(screenText).not.toContain('加载中')
  await FeedbackApi['AdviceRecord/AddOrEdit'](sent('AdviceRecord/AddOrEdit')[0] as { context: AdviceRecord })
  await tap('提交')
  await sees('请先查看记录')
  await tap('取消')
  // With the keyboard open the form is scrolled. The records begin at their top.
  const screen = document.querySelector('.screen') as HTMLElement
  screen.style.bottom = '70%'
  screen.scrollTop = 60
  await tap('反馈记录')
  await sees('多一些雨棚')
  expect(screen.scrollTop).toBe(0)
})
