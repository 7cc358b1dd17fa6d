import { afterEach, expect, test, vi } from 'vitest'
import { calls, troubles } from '../../../stand-ins/answers'
import { learningAnswers } from '../../../stand-ins/learning'
import { closeApp, fill, find, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import { heldBack, readAhead } from '../../../tests/screens/held-back'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  closeApp()
})

const learner = { driver_id: '10000004', id: '10000004' }
const film = () => document.querySelector('video') as HTMLVideoElement
/** The learner watches on from there. A film that has only just been told to play still goes to the learner's own place. */
async function watchFrom(second: number) {
  await expect.poll(() => document.querySelector('[aria-label=暂停]') && !film().paused && film().readyState > 2).toBe(true)
  film().currentTime = second
}
/** A finger goes from one point of the screen to another. */
function slide(target: Element | null, from: [x: number, y: number], to: [x: number, y: number]) {
  for (const [type, [clientX, clientY]] of Object.entries({ touchstart: from, touchmove: to, touchend: to })) {
    const touches = [new Touch({ identifier: 1, target: target as Element, clientX, clientY })]
    target?.dispatchEvent(new TouchEvent(type, { touches, bubbles: true, cancelable: true }))
  }
}
const arrow = () => document.querySelector<HTMLElement>('.screen:last-of-type .van-nav-bar__left')?.click()

/** From now on these pass only when told to; what else has timers goes on by itself. */
const hold = (...clocks: ('Date' | 'performance' | 'setInterval' | 'setTimeout')[]) =>
  vi.useFakeTimers({ toFake: [...clocks, clocks.includes('setInterval') ? 'clearInterval' : 'clearTimeout'] })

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
  await tap('取消')
  await expect.poll(screenText).not.toContain('未上报')
  await tap('播放')
  await sees('服务繁忙，学习完成情况未上报')
  troubles.length = 0
  await tap('重试')
  await sees('全部视频')
  await sees('上次观看：02分05秒')
  await sees('已完成')
  expect(sent('set_program_record').at(-1)).toMatchObject({ plan_id: 501, id: 701, total_time: 120, play_kind: 1 })
})

test('a learner’s place outlives another channel, a break and another video, and leaves with him', async () => {
  hold('setInterval')
  const host = { getStateJS: 1 }
  await openApp('/video', { person: 'liu', query: { ...learner, plan_id: '501', video_id: '703' }, host })
  const goesOnFrom = (from: number, to: number) =>
    expect.poll(() => !film().paused && film().currentTime >= from && film().currentTime < to).toBe(true)
  const reports = () => sent('set_program_record') as { id: number; play_time: number }[]
  await watchFrom(50)
  await expect.poll(() => document.querySelector('.controls span')?.textContent).toMatch('00:5')

  await tap('默认通道')
  await tap('移动通道')
  await sees('此视频暂无法播放')
  vi.advanceTimersByTime(10_000)
  await expect.poll(() => reports().at(-1)?.play_time).toBeGreaterThanOrEqual(50)
  await tap('移动通道')
  await tap('默认通道')
  await goesOnFrom(50, 100)

  film().dispatchEvent(new Event('error'))
  await tap('重试')
  await tap('播放')
  await goesOnFrom(50, 100)

  // Only back, as far as the very beginning.
  for (const [x, from, to] of [
    [innerWidth, 50, 100],
    [0, 0, 50],
  ] as const) {
    film().pause()
    await expect.poll(() => find('播放')).toBeTruthy()
    slide(document.querySelector('[role=slider]'), [100, 0], [x, 0])
    await expect.poll(() => find('暂停')).toBeTruthy()
    await goesOnFrom(from, to)
  }

  await watchFrom(124.5)
  await goesOnFrom(0, 50)
  const told = reports().length
  vi.advanceTimersByTime(20_000)

  await tap('默认通道')
  await tap('移动通道')
  await tap('进出站的观察顺序')
  await new Promise((resolve) => setTimeout(resolve, 700)) // a start that was put off for the other video would come now
  expect(film().paused).toBe(true)
  expect(reports()).toHaveLength(told)
  await tap('播放')
  await goesOnFrom(0, 50)

  vi.advanceTimersByTime(300_000)
  const calls = vi.spyOn(window, 'fetch')
  arrow()
  await expect.poll(() => sent('up_play_time')).toEqual([{ plan_id: 501, program_id: 702, play_time: 300, type: '1' }])
  expect(calls.mock.lastCall?.[1]).toMatchObject({ keepalive: true })
  expect(hostCalls.at(-1)?.name).toBe('native_goBack')
})

test('questions that come after a report of the learner’s place are asked all the same', async () => {
  hold('setInterval')
  const late = { name: 'get_program_question', kind: 'late' as const, value: 2000 }
  const host = { faceVerification: 200, getStateJS: 1 }
  // Somebody who hasn't watched anything yet.
  await openApp('/video', { query: { driver_id: '10000005', plan_id: '501', video_id: '701' }, host, troubles: [late] })
  await watchFrom(20)
  await expect.poll(() => document.querySelector('.controls span')?.textContent).toMatch('00:2')
  vi.advanceTimersByTime(10_000)
  await expect.poll(() => sent('set_program_record')).toHaveLength(1)
  await sees('雨天跟车距离应当？')
})

test('plans stay while they are asked for again, also when that is refused', async () => {
  await openApp('/planlist', { person: 'liu', query: learner })
  await sees('冬季安全行车培训')
  await fill('请输入培训计划名称', '夏')
  troubles.push({ name: 'get_user_plan', kind: 'refused', text: '服务繁忙' })
  slide(document.querySelector('.van-pull-refresh__track'), [100, 200], [100, 400])
  await sees('服务繁忙')
  await sees('冬季安全行车培训')
  // What is still being typed isn't searched for yet.
  expect(sent('get_user_plan')).toEqual([expect.not.objectContaining({ name: '夏' }), expect.not.objectContaining({ name: '夏' })])
  await tap('取消')
  await sees('当前无学习视频')
  expect(screenText()).not.toContain('冬季安全行车培训')
})

test.each(['/planlist', '/fileList', '/singlePlan', '/SpecialExamination', '/SpecialExaminationContent', '/video', '/echart'])(
  '%s asks for no learner without a name',
  async (path) => {
    await openApp(path)
    await sees('未获取到用户信息')
    expect(calls.filter(({ name }) => name.startsWith('get_'))).toEqual([])
  },
)

test.each([
  ['/singlePlan', { query: { id: learner.id, plan_id: '501' } }],
  ['/SpecialExaminationContent', { person: 'liu', query: { driver_id: undefined, paperID: '901' } }],
  ['/report', { person: 'liu', query: { driver_id: undefined, paperID: '901', planID: '501' } }],
  ['/fileOpen/503', { person: 'liu', query: { driver_id: undefined, plan_id: '503', video_id: '705', doc_type: '1', playKind: '0' } }],
])('%s knows its learner when the phone loads it anew', async (path, screen) => {
  await openApp(path, screen)
  // What was read of a text goes out on the way back.
  fromHost('clickBack')
  await expect.poll(() => calls.find(({ name }) => /^[gs]et_/.test(name))?.head).toMatchObject({ user_id: learner.id })
})

test('the phone app may show one page to two learners in turn', async () => {
  const router = await openApp('/fileList', { query: { id: '10000004' } })
  const learners = () => calls.filter(({ name }) => name === 'get_user_plan_doc').map(({ head }) => (head as { user_id: string }).user_id)
  await expect.poll(learners).toEqual(['10000004'])
  await router.push('/fileList?id=10000005')
  await expect.poll(learners).toEqual(['10000004', '10000005'])
  // A driver who is named beside the learner comes first.
  await router.push('/fileList?id=10000005&driver_id=10000006')
  await expect.poll(learners).toEqual(['10000004', '10000005', '10000006'])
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

test('an exam whose paper is stored after the back key isn’t offered like a new one', async () => {
  await openApp('/SpecialExamination', { person: 'liu', query: learner })
  const exam = () => [...document.querySelectorAll('article')].find(({ innerText }) => innerText.includes('服务规范测验'))
  await expect.poll(() => exam()?.innerText).toContain('开始答题')
  exam()?.querySelector<HTMLElement>('.van-button')?.click()
  for (const answer of ['B:15公里/小时', 'B:错误', 'A:轮胎']) {
    await tap(answer)
    find(answer.startsWith('A') ? '交卷' : '下一题')?.click()
  }
  const store = heldBack(learningAnswers, 'save_paper_result')
  await tap('提交')
  await sees('正在提交...')
  await expect.poll(exam).toBeFalsy()
  fromHost('clickBack')
  await expect.poll(() => exam()?.innerText).toContain('开始答题')
  store()
  await expect.poll(() => exam()?.innerText).toContain('重新答题')
})

test('time runs out by the clock that shows more, and only after an open question; a slow answer isn’t a lost one', async () => {
  hold('Date', 'performance', 'setInterval')
  const query = { ...learner, paperID: '902', planID: '31', paperTime: '1' }
  await openApp('/SpecialExaminationContent', { person: 'liu', query })
  await sees('距结束:000100')
  vi.setSystemTime(Date.now() - 3_600_000)
  vi.advanceTimersByTime(30_000)
  await sees('距结束:000030')
  for (const option of ['B:15公里/小时', 'B:错误']) {
    await tap(option)
    await tap('下一题')
  }
  await tap('下一题')
  await sees('您得了66.66分,是否提交?')
  vi.advanceTimersByTime(32_000)
  await tap('取消')
  find('取消')?.click() // once more, in haste
  await sees('考试时间已到')

  hold('setTimeout')
  troubles.push({ name: 'save_paper_result', kind: 'late', value: 100_000 })
  await tap('提交')
  await expect.poll(() => sent('save_paper_result')).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(99_000)
  await sees('正在提交...')
  await vi.advanceTimersByTimeAsync(1000)
  await sees('试卷提交成功')
})

test('a text is read against the clock, and what was read is told on the way out', async () => {
  // Waiting for something moves held clocks on: here each second counts.
  const seconds: (() => void)[] = []
  vi.spyOn(window, 'setInterval').mockImplementation(((run: () => void, ms: number) => void (ms === 1000 && seconds.push(run))) as never)
  const read = (count: number) => {
    for (let second = 0; second < count; second++) for (const run of seconds) run()
  }
  await openApp('/filePlant/503', { person: 'liu', query: { id: learner.id, planId: '503', name: '文明服务规范' } })
  await tap('服务用语')
  await sees('不与乘客争执')
  read(2)
  await sees('1分58秒')
  expect(screenText()).not.toContain('<li>')
  arrow()
  await expect.poll(() => sent('up_play_time')).toEqual([{ plan_id: '503', program_id: '705', play_time: 2, type: '2' }])
  expect(sent('set_program_record')).toMatchObject([{ plan_id: '503', id: '705', total_time: 2, play_time: 2, play_kind: 0 }])

  // The text that slides away says the same.
  seconds.length = 0
  await tap('服务用语')
  await expect.poll(() => seconds.length).toBe(1)
  await sees('1分58秒')
  read(118)
  troubles.push({ name: 'set_program_record', kind: 'lost' })
  hold('setTimeout')
  arrow()
  await sees('加载中...')
  await vi.advanceTimersByTimeAsync(30_000)
  await sees('网络异常，学习完成情况未上报')
  vi.useRealTimers()
  troubles.length = 0
  await tap('重试')
  await sees('已完成')
})

test('reading goes on from where it was when the phone loads the page anew', async () => {
  hold('setInterval')
  const query = { ...learner, plan_id: '503', video_id: '705', doc_type: '1', playKind: '0', videoTime: '20', playTime: '0' }
  const router = await openApp('/fileOpen/705', { person: 'liu', query })
  const told = () => (sent('set_program_record') as { play_time: number }[]).map(({ play_time }) => play_time)
  vi.advanceTimersByTime(12 * 60_000)
  await expect.poll(told).toContain(720)
  // The screen is built anew, in the same place of the history.
  await router.replace({ path: '/fileOpen/705', query: { ...query, again: '1' } })
  await expect.poll(() => sent('up_play_time')).toHaveLength(1)
  vi.advanceTimersByTime(60_000)
  await expect.poll(() => told().at(-1)).toBeGreaterThanOrEqual(780)
})

test('a text is opened again where it was left, however late that is stored', async () => {
  hold('setInterval')
  await openApp('/filePlant/503', { query: { id: '10000005', planId: '503', name: '文明服务规范' } })
  await tap('服务用语')
  await sees('不与乘客争执')
  vi.advanceTimersByTime(50_000)
  const store = heldBack(learningAnswers, 'set_program_record')
  const outdated = readAhead(learningAnswers, 'get_plan_doc')
  arrow()
  await expect.poll(() => sent('get_plan_doc')).toHaveLength(2)
  store()
  await sees('上次观看：00分5')
  outdated()
  await new Promise((resolve) => setTimeout(resolve, 100)) // it has to arrive
  expect(screenText()).toContain('上次观看：00分5')
})

test('a document without an address is none', async () => {
  await openApp('/fileOpen/706', { person: 'liu', query: { video_id: '706', plan_id: '503', doc_type: '2', DXvedioPath: null } })
  await sees('暂无数据')
  expect(screenText()).not.toContain('载入中')
  expect(sent('/addTask')).toEqual([])
})
