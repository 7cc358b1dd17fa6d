import { edition } from '@/clients/runtime-config'
import { signedInUser } from '@/clients/user'

type Query = Record<string, unknown>
type Way = [path: string, query?: () => Query | Promise<Query>]

/** Forms that share one record list, with their codes. */
const SHARED = {
  报销单: 1100,
  工会报销单: 1360,
  用印申请单: 1080,
  人事档案借阅单: 1180,
  项目业务审批单: 1090,
  新闻信息单: 1160,
  档案借阅单: 1150,
  费用支出: 1210,
  公车加油申请: 1220,
  公车维修申请: 1230,
  公车保养申请: 1260,
  合同审批: 1140,
  业务招待单: 1130,
  工会议案: 1110,
  党委会议案: 1120,
  工作处理单: 1070,
  工会工作处理单: 1200,
  企业证照借用: 1170,
  公出: 1190,
  工会合同审批: 1370,
  工会会议纪要: 1380,
  工会领款单: 1390,
  预支款申请: 1240,
}

const ownRecords: Way = ['/BorrowCarRecord', async () => ({ user_id: (await signedInUser()).basic_info.i_id })]

/** `FormRecordRoute`: where the records of a form are listed. */
const OWN: Record<string, Way> = {
  请假单: ['/vacateitem'],
  加班单: ['/historyOfOvertimeOrders'],
  申请更换车辆状态: ['/changeRecord'],
  出差单: ['/travelHistory'],
  车辆例检: ['/routineHis'],
  报警申诉: ['/complaintRecord'],
  借车申请单: ownRecords,
  还车申请单: ownRecords,
  公车预约: ['/bus-subscribeRecord'],
}
const MANAGER = ['请假单', '加班单', '申请更换车辆状态']

export function recordListOf(title: string): Way | undefined {
  if (edition() === 'manager' && !MANAGER.includes(title)) return undefined
  const code = (SHARED as Record<string, number>)[title]
  return code ? ['/application-Record', () => ({ object: [code], title })] : OWN[title]
}
