import { expect, test } from 'vitest'
import { troubles } from '../../../stand-ins/answers'
import { find, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

const learner = { driver_id: '10000004', id: '10000004' }
const film = () => document.querySelector('video') as HTMLVideoElement
/** The learner watches on from there. */
async function watchFrom(second: number) {
  await expect.poll(() => film()?.paused).toBe(false)
  film().currentTime = second
}

test('a video asks on the way and checks faces; its completion counts once the service has it', { timeout: 90_000 }, async () => {
  const host = { faceVerification: 200, getStateJS: 1 }
  await openApp('/singlePlan', { person: 'liu', query: { ...learner, plan_id: '501', plan_name: '冬季安全行车培训' }, host })
  await tap('雨雪天气的行车要点')

  await watchFrom(10.5)
  await sees('雨天跟车距离应当？')
  expect(film().paused).toBe(true)
  await tap('A. 缩短')
  await tap('提交')
  await sees('答案错误，请重新答题！')
  await tap('B. 加长')
  await tap('提交')
  await watchFrom(30.5)
  await sees('结冰路面上应当避免什么？')
  await tap('C. 急转方向')
  await tap('A. 急刹车')
  await tap('提交')

  await watchFrom(59.5)
  await expect.poll(() => film().currentTime).toBeGreaterThan(61)
  await watchFrom(119.5)
  await expect.poll(() => film().currentTime).toBeGreaterThan(121)
  troubles.push({ name: 'set_program_record', kind: 'refused', text: '服务繁忙' })
  await watchFrom(124.5)
  await sees('服务繁忙，学习完成情况未上报')
  troubles.length = 0
  await tap('重试')
  await sees('全部视频')
  await sees('上次观看：02分05秒')
  await sees('已完成')
  expect(sent('set_program_record').at(-1)).toMatchObject({ plan_id: 501, id: 701, total_time: 120, play_kind: 1 })
})

test('a paper goes out once, with the answers as they were chosen, and can be read afterwards', async () => {
  await openApp('/SpecialExamination', { person: 'liu', query: learner })
  await tap('开始答题')
  await sees('考试时间未到')
  await tap('确认')
  await openApp('/SpecialExaminationContent', { person: 'liu', query: { ...learner, paperID: '901', planID: '31', paperTime: '20' } })
  await sees('距结束:0019')
  await tap('下一题')
  await sees('您必须答题才进行下一题')
  await tap('B:15公里/小时')
  await tap('下一题')
  await tap('B:错误')
  await tap('下一题')
  for (const option of ['D:刹车', 'A:轮胎', 'C:灯光']) await tap(option)
  await tap('交卷')
  await sees('您得了99.99分,是否提交?')
  find('提交')?.click()
  find('提交')?.click()
  await sees('试卷提交成功')
  const questionDetail = [
    { questionID: 1, seq: '2' },
    { questionID: 2, seq: '2' },
    { questionID: 3, seq: '4,1,3' },
  ]
  expect(sent('save_paper_result')).toEqual([{ paperID: '901', planID: '31', score: '99.99', rightCount: 3, questionDetail }])
})

test('a text is read against the clock, and what was read is told on the way out', async () => {
  await openApp('/filePlant/503', { person: 'liu', query: { id: learner.id, planId: '503', name: '文明服务规范' } })
  await tap('服务用语')
  await sees('不与乘客争执')
  await sees('1分58秒')
  const text = screenText()
  expect(text).not.toContain('<li>')
  document.querySelector<HTMLElement>('.screen:last-of-type .van-nav-bar__left')?.click()
  await expect.poll(() => sent('up_play_time').length).toBe(1)
  expect(sent('set_program_record')).toMatchObject([{ plan_id: '503', id: '705', total_time: 2, play_kind: 0 }])
})
