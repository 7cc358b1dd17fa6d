/*
 * Serves study plans with their lessons and keeps each learner's progress in memory. Items point
 * to their plan by id, and `records` holds progress under learner and item. `set_program_record`
 * is the one writer; `listed` counts finished items from it and `itemsOf` returns the seconds
 * reached. The exam answers are merged in at the end, so both sets are served together.
 */
import { type Answers, type Ask, Refusal } from '../answers.ts'
import { exams } from './exams.ts'

/** Study plans and points. The service keeps what each learner has watched and read, and believes no jumps. */
interface Item {
  id: number
  plan: number
  kind: 'video' | 'document'
  name: string
  training: string
  /**
   * Also sets how long a learner must have studied before the item can be finished.
   */
  minutes: number
  /**
   * When 0 or absent, the item gets no `YDvedioPath`; 1 and -1 both give one.
   */
  checkTime?: number
  /**
   * Present, it is sent as the content with `doc_type` 1; absent, the item has `doc_type` 2 and
   * empty content.
   */
  text?: string
}

/**
 * Counts backwards, so a negative number gives a day ahead.
 */
const day = (ago: number) => new Date(Date.now() - ago * 86_400_000)
/**
 * Drops leading zeros of month and day: 2031-05-03 becomes 2031/5/3.
 */
const dayText = (date: Date) => date.toLocaleDateString('sv').replace(/-0?/g, '/')

/**
 * `ends` goes through `day`, so -20 means twenty days ahead and 5 means five days ago. In the exam
 * papers the sign works the other way round.
 */
const plans = [
  { id: 501, name: '冬季安全行车培训', kind: 'video', ends: -20 },
  { id: 502, name: '新能源车辆驾驶', kind: 'video', ends: 5 },
  { id: 503, name: '文明服务规范', kind: 'document', ends: -20 },
] as const

const RULES = '<h2>文明服务</h2><p>乘客上车时主动问好，平稳起步，靠站规范。</p><ul><li>不与乘客争执</li><li>照顾老弱病残孕</li></ul>'
const items: Item[] = [
  { id: 701, plan: 501, kind: 'video', name: '雨雪天气的行车要点', training: '安全培训', minutes: 2, checkTime: 1 },
  { id: 702, plan: 501, kind: 'video', name: '进出站的观察顺序', training: '安全培训', minutes: 2, checkTime: -1 },
  { id: 703, plan: 501, kind: 'video', name: '行车前的检查', training: '技能培训', minutes: 2, checkTime: 0 },
  { id: 704, plan: 502, kind: 'video', name: '充电与电池保养', training: '技能培训', minutes: 2, checkTime: 1 },
  { id: 705, plan: 503, kind: 'document', name: '服务用语', training: '服务培训', minutes: 2, text: RULES },
  { id: 706, plan: 503, kind: 'document', name: '失物处理办法', training: '服务培训', minutes: 3 },
]

/** Seconds and completion, by learner and item. */
const records = new Map<string, { seconds: number; done: boolean }>()
/**
 * The id may be a number or text; both give the same key.
 */
const keyOf = ({ head }: Ask, id: unknown) => `${head.user_id}.${id}`

const listed = (ask: Ask, kind: Item['kind']) => {
  const { pageindex, pagesize, name = '', begin = '', end = '9' } = ask.data
  const found = plans.filter((plan) => plan.kind === kind && plan.name.includes(name))
  const today = day(0).toLocaleDateString('sv')
  // The asked range isn't compared with the plans' own dates. It only has to begin by today and
  // not end before it begins, otherwise the list is empty. Missing bounds pass through their
  // defaults.
  const data = (begin <= today && end >= begin ? found : []).map((plan) => {
    const own = items.filter((item) => item.plan === plan.id)
    return { id: plan.id, name: plan.name, count: own.length, finished: own.filter(({ id }) => records.get(keyOf(ask, id))?.done).length }
  })
  // Pages count from 1: page 2 of size 10 takes entries 10 to 19.
  return { data: data.slice((pageindex - 1) * pagesize, pageindex * pagesize) }
}

/**
 * Serves videos and documents alike: the kind of each item, not the request, decides which
 * addresses it gets.
 */
function itemsOf(ask: Ask) {
  const plan = plans.find(({ id }) => String(id) === String(ask.data.plan_id))
  if (!plan) throw new Refusal('没有这个计划')
  // Addresses are built on the origin that was asked, so they work on whatever host and port
  // serves them.
  const { origin } = new URL(ask.request.url)
  const data = items
    .filter((item) => item.plan === plan.id)
    .map((item) => {
      // An item never reported starts at 0 seconds and unfinished.
      const { seconds = 0, done = false } = records.get(keyOf(ask, item.id)) ?? {}
      // Lessons of one kind of training share a film; one without checks has none for mobile networks.
      const film = `${origin}/stand-ins/media/lesson.mp4?${encodeURIComponent(item.training)}`
      const addresses =
        item.kind === 'video'
          ? { DXvedioPath: film, YDvedioPath: item.checkTime ? `${film}&mobile` : '' }
          : { DXvedioPath: `${origin}//Document/${item.name}.pdf`, YDvedioPath: '' }
      return {
        ...{ planId: plan.id, planName: plan.name, driverId: ask.head.user_id, videoId: item.id, name: item.name },
        ...{ startTime: dayText(day(30)), finishTime: `${dayText(day(plan.ends))} 23:59:59`, trainTime: 0 },
        ...{ videoTime: item.minutes, playTime: seconds, playKind: done ? 1 : 0, playKindName: done ? '已完成' : '未完成' },
        ...{ trainType: item.training.length, trainTypeName: item.training, thumPath: '', ...addresses },
        ...{ checkTime: item.checkTime ?? 0, doc_type: item.text ? 1 : 2, content: item.text ?? '' },
      }
    })
  return { data }
}

const options = (...names: string[]) => names.map((answer_name, i) => ({ answer_seq: 'ABCDEFGH'[i], answer_name }))

export const learning: Answers = {
  get_user_info: () => ({ data: { integral: 320 } }),
  get_user_plan: (ask) => listed(ask, 'video'),
  get_user_plan_doc: (ask) => listed(ask, 'document'),
  get_plan_vedio: itemsOf,
  get_plan_doc: itemsOf,
  // Only lesson 701 has questions; other ids get an empty list.
  get_program_question: ({ data }) => ({
    data:
      String(data.id) === '701'
        ? [
            {
              ...{ second: 10, kind: 0, kind_name: '单选题', question: '雨天跟车距离应当？', right_answer: 'B' },
              answer_list: options('缩短', '加长', '不变'),
            },
            {
              ...{ second: 30, kind: 1, kind_name: '多选题', question: '结冰路面上应当避免什么？', right_answer: 'A,C' },
              answer_list: options('急刹车', '缓慢起步', '急转方向'),
            },
          ]
        : [],
  }),
  set_program_record(ask) {
    const { id, play_time, play_kind } = ask.data
    const item = items.find((one) => String(one.id) === String(id))
    if (!item) throw new Refusal('没有这个课程')
    const before = records.get(keyOf(ask, id)) ?? { seconds: 0, done: false }
    // A missing or zero time falls back to the stored one, so a lesson can be finished on the
    // seconds reported before.
    const seconds = Number(play_time) || before.seconds
    // Finishing takes 95 percent of the length: 114 seconds for an item of 2 minutes.
    if (play_kind && seconds < item.minutes * 60 * 0.95) throw new Refusal('学习时长不足')
    // Progress never goes back: a report of 20 seconds after one of 90 keeps 90, and a finished
    // item stays finished when it is played again.
    records.set(keyOf(ask, id), { seconds: Math.max(seconds, before.seconds), done: before.done || Boolean(play_kind) })
    return {}
  },
  // Accepted, but nothing is stored; progress comes through `set_program_record` alone.
  up_play_time: () => ({}),
  get_integral_statistics: () => ({
    month: ['7月', '8月', '9月', '10月', '11月', '12月'],
    bar: [40, 62, 55, 80, 72, 35],
    line: [9, 6, 7, 3, 4, 8],
  }),
  ...exams,
}
