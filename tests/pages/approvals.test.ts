import { expect, test } from 'vitest'
import { takePhone } from './open'

test('a form found in the approval centre is filed, handed on, decided by two persons, and found again by all', {
  timeout: 600_000,
}, async () => {
  const { phone, screen } = await takePhone('enterprise', '王建国')
  const tap = (text: string) => screen().getByText(text, { exact: true }).last().click()
  /** At the right end of its button, again as soon as another screen lies there. */
  const tapTwice = (text: string) =>
    screen()
      .getByText(text, { exact: true })
      .last()
      .evaluate(async (element) => {
        const [clientX, clientY] = [innerWidth - 60, element.getBoundingClientRect().y]
        const under = () => document.elementFromPoint(clientX, clientY)
        const tap = () => under()?.dispatchEvent(new MouseEvent('click', { clientX, clientY, detail: 1, bubbles: true, cancelable: true }))
        const left = element.closest('.screen')
        tap()
        while (!under()?.closest('.screen') || left?.contains(under())) await new Promise(requestAnimationFrame)
        tap()
      })
  const tapHome = (tab: string) => screen().locator('nav button', { hasText: tab }).click()
  const record = () => screen().locator('.ui-card', { hasText: '参加孩子的家长会' }).last()

  await phone.getByRole('button', { name: '功能列表' }).click()
  await tap('审批单')
  await screen().getByText('我的审批').waitFor()
  await tap('请假单')
  await screen().getByPlaceholder('请输入请假事由').fill('家长会')
  await screen().getByText('分管领导审批').waitFor()
  await screen().getByRole('button', { name: '添加' }).first().click()
  for (const name of ['清江公交公司', '陈静']) await tap(name)
  await tapTwice('确认')
  // Nothing was filed by that, though "提交" lay under the second tap.
  await screen().getByPlaceholder('请输入请假事由').fill('参加孩子的家长会')
  await tap('提交')
  await screen().getByText('李秀英 (待审核)').waitFor()

  await phone.getByRole('button', { name: '李秀英' }).click()
  await tapHome('待办')
  await record().click()
  for (const name of ['更多', '转交', '转交人', '调度中心', '张伟']) await tap(name)
  await screen().getByPlaceholder('请输入', { exact: true }).fill('今天休假')
  await tap('提交')
  await screen().getByText('李秀英 (已转交)').waitFor()

  for (const approver of ['张伟', '陈静']) {
    await phone.getByRole('button', { name: approver }).click()
    await tapHome('待办')
    await record().click()
    for (const name of ['同意', '确认']) await tap(name)
    await screen().getByText('操作成功').waitFor()
    // The web view's own way back keeps the list that the record was opened from.
    await screen()
      .locator('html')
      .evaluate(() => history.back())
    for (const name of ['待办', '已办']) await tap(name)
    await record().waitFor()
  }

  await phone.getByRole('button', { name: '王建国' }).click()
  await tapHome('我的申请')
  await expect.poll(() => record().innerText()).toContain('审核完成')
})
