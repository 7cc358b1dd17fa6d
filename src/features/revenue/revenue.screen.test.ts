import { expect, test } from 'vitest'
import { useSharedState } from '@/shell/shared-state'
import { troubles } from '../../../stand-ins/answers'
import { find, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

const day = (ago: number) => new Date(Date.now() - ago * 86_400_000).toLocaleDateString('sv')

test('the last row of a summary is its total, and the coins of a line stay those of the line after a record was read', async () => {
  const router = await openApp('/revenue-statistics', { person: 'chen' })
  await tap('按线路汇总')
  await sees('18路 合计人次')
  expect(screenText()).not.toContain('合计 合计人次')

  await tap('投币金额')
  await tap('18路')
  await tap('待审核')
  await sees('录入人 吴芳')
  router.back()
  await expect.poll(() => sent('DayPurse/GetByPage').length).toBe(2)
  const lists = sent('DayPurse/GetByPage')
  expect(lists[1]).toEqual(lists[0])
  expect(lists[0]).toMatchObject({ date_start: day(7), date_end: `${day(0)} 23:59:59`, page_index: 1, page_size: 20 })
  // What a page that is loaded anew goes on with names the line as well.
  expect(lists[0]).toMatchObject({ line_id: useSharedState().coinOperated_Obj.line_id })
})

test('an answer about an earlier period never replaces that of the period shown', async () => {
  const troubles = [{ name: 'DayPurse/GetLineData', kind: 'late', value: 1500, times: 1 } as const]
  await openApp('/revenue-statistics', { person: 'chen', troubles })
  await tap('投币金额')
  await tap(`${day(7)} 至 ${day(0)}`)
  await tap('1')
  await tap('确定')
  // One day's coins of the whole fleet
  const total = () => Number(find('营收总额(元)')?.closest('.van-cell')?.querySelector('.van-cell__value')?.textContent)
  await expect.poll(total).toBeGreaterThan(0)
  expect(total()).toBeLessThan(3000)
  await new Promise((resolve) => setTimeout(resolve, 1600))
  expect(total()).toBeLessThan(3000)
})

test('takings that got no answer are unknown, not none, and may be asked for again', async () => {
  const lost = (name: string, times: number) => ({ name, kind: 'broken', times }) as const
  await openApp('/revenue-statistics', { person: 'chen', troubles: [lost('DayPurse/GetLineData', 1), lost('GetRevenueList', 2)] })
  await tap('投币金额')
  await sees('营收总额(元) -- 暂无数据 网络异常')
  // Nobody can tap before all answers have come, or got lost.
  await expect.poll(screenText).not.toContain('加载中')
  await tap('重新加载')
  await sees('18路')
  await tap('营收分析')
  await expect.poll(screenText).not.toContain('--')
})

test('coins are listed for the period shown, not for one of an earlier visit, and never under the name of another line', async () => {
  const router = await openApp('/revenue-details', { person: 'chen' })
  localStorage.setItem('start_date', '"2024-01-01"')
  localStorage.setItem('end_date', '"2024-01-31"')
  await router.push('/revenue-statistics')
  await tap('投币金额')
  await tap('18路')
  await sees('线路：18路')
  expect(sent('DayPurse/GetByPage')).toMatchObject([{ date_start: day(7) }])

  router.back()
  await expect.poll(screenText).not.toContain('车牌号')
  await sees('营收总额(元)')
  troubles.push({ name: 'DayPurse/GetByPage', kind: 'refused', text: '服务繁忙', times: 1 })
  await tap('1路')
  await sees('服务繁忙')
  expect(screenText()).not.toContain('线路：18路')
})
