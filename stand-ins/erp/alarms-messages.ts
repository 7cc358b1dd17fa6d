/*
 * Serves a fixed set of messages, listed, counted or shown singly, with a read mark for each
 * person. The marks live in one set in memory, which ReadMessage fills and the other answers
 * consult through stateFor. Showing a message does not mark it as read.
 */
import { type Answers, page, Refusal } from '../answers.ts'
import { momentText } from '../company/trips.ts'

const ago = (hours: number) => momentText(Date.now() - hours * 3_600_000)
const writer = { dept_name: '安全监察部', write_user_name: '罗勇' }
const plan = { plan_material: '防滑链 40 副、应急灯 12 盏', team_name: '应急抢险一队', user_name: '何军' }

/**
 * The dates are worked out once, when the module loads, and don't move on afterwards. Only model
 * 10004 gets the plan and its file, since spreading false adds nothing.
 */
const messages = [
  {
    id: 1,
    model: 10003,
    title: '暴雨橙色预警',
    hours: 3,
    content: '未来 6 小时有强降雨，途经江滨公园的线路减速慢行，积水超过 20 厘米立即停运上报。',
  },
  { id: 2, model: 10003, title: '大桥东临时管制', hours: 30, content: '今日 14:00 至 16:00 大桥东单向通行，1 路绕行滨江花园。' },
  { id: 3, model: 10004, title: '冰雪天气应急预案', hours: 50, content: '气温低于 0 度时启动：停车场撒盐，首班车出车前检查制动。' },
].map(({ hours, ...own }) => ({
  ...own,
  ...writer,
  created_date: ago(hours),
  ...(own.model === 10004 && { ...plan, files: [{ name: '处置流程.pdf', url: '/files/plan.pdf' }] }),
}))

/**
 * A key joins message and person: message 2 read by person 7 is '2.7'.
 */
const reads = new Set<string>()
const stateFor = (id: unknown, person: unknown) => (reads.has(`${id}.${person}`) ? '2' : '1')
/**
 * Dates are compared as text, so a missing begin or end leaves that side open.
 */
const within = ({ begin, end }: Record<string, string>) =>
  messages.filter(({ created_date }) => created_date >= (begin ?? '') && created_date <= (end ?? '9'))

/** Messages of the emergency centre. */
export const alarmsMessages: Answers = {
  'MessageCenter/DsMessageList': ({ data, person }) =>
    page(
      within(data)
        .filter(({ model }) => String(model) === String(data.model))
        .map((one) => ({ ...one, state: stateFor(one.id, person?.id) })),
      data,
    ),
  'MessageCenter/QueryDSMessageCount': ({ data, person }) => {
    // Both counts cover only the asked period, as the list does.
    const unread = within(data).filter(({ id }) => stateFor(id, person?.id) === '1')
    const count = (kind: number) => unread.filter(({ model }) => model === kind).length
    return { common_count: count(10003), plan_count: count(10004) }
  },
  'MessageCenter/ReadMessage': ({ data, person }) => {
    for (const id of data.context) reads.add(`${id}.${person?.id}`)
  },
  'MessageCenter/DSMessageDetail': ({ data, person }) => {
    const found = messages.find(({ id, model }) => String(id) === String(data.id) && String(model) === String(data.model))
    if (!found) throw new Refusal('消息不存在')
    return { ...found, state: stateFor(found.id, person?.id) }
  },
}
