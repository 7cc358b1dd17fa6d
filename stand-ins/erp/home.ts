/*
 * Answers the home screen's requests for waiting counts, advice, version notes and pay. Waiting
 * counts come from the flow module and payslips are worked out on request, while advice lives in a
 * list that new entries change. Advice and pay are limited to the person who asks.
 */
import { type Answers, page, Refusal } from '../answers.ts'
import { waitingCount } from '../company/flows.ts'

/**
 * The Swedish locale writes dates as 2024-06-01, in the server's own time zone.
 */
const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toLocaleDateString('sv')

const advice = [{ user_id: 1001, user_name: '王建国', content: '希望班次表能提前一天发布。', created_date: `${daysAgo(5)} 09:30:00` }]

const versions = [
  { title: '1.0.7 版本更新', created_date: daysAgo(20), content: '<ul><li>首页显示今日考勤</li><li>修复<b>附件</b>预览问题</li></ul>' },
  { title: '1.0.6 版本更新', created_date: daysAgo(60), content: '<p>优化地图监控的刷新速度。</p>' },
]

/** Pay comes on the tenth: the present month has none yet before. */
function payslips(month: string): object[] {
  const [year = 0, number = 0] = month.split('-').map(Number)
  const now = new Date()
  // Months count from zero in Date, hence the minus one. The tenth begins at midnight, so pay
  // already shows on that day.
  const paid = new Date(year, number - 1, 10) <= now
  if (!paid) return []
  const items = { 基本工资: '3200.00', 岗位津贴: '800.00', 加班工资: `${(number * 36).toFixed(2)}`, 社保扣款: '-412.50' }
  // Deductions carry their minus sign, so a plain sum will do: for May, 3200 + 800 + 5 × 36 -
  // 412.50 = 3767.50.
  const sum = Object.values(items).reduce((total, amount) => total + Number(amount), 0)
  return [{ month: `${year}-${String(number).padStart(2, '0')}`, real_wages: sum.toFixed(2), send_money: items }]
}

export const home: Answers = {
  'WorkPlace/GetWaitMessagecount': ({ person }) => ({ app_message_count: 3, wait_count: waitingCount(person?.id) }),
  'WorkPlace/GetTopInfoSummary': ({ person }) => ({ unread_cout: 3, todo_cout: waitingCount(person?.id) }),
  'AdviceRecord/List': ({ data, person }) =>
    page(
      advice.filter(({ user_id }) => user_id === person?.id),
      data,
    ),
  'AdviceRecord/AddOrEdit': ({ data, person }) => {
    if (!data.context?.content) throw new Refusal('请输入内容')
    // The user id comes last, so it overrides one sent along; the newest entry goes to the front.
    advice.unshift({ ...data.context, user_id: person?.id })
  },
  'SysVersion/GetRecord': () => versions,
  'OaWage/QueryWageSendRecord': ({ data, person }) => {
    if (String(data.user_id) !== String(person?.id)) throw new Refusal('只能查看自己的工资')
    return { list: payslips(data.month), total: 1 }
  },
}
