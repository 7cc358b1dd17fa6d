import { edition } from '@/clients/runtime-config'
import { signedInUser } from '@/clients/user'

type Query = Record<string, unknown>
type Way = [path: string, query?: () => Query | Promise<Query>]

const ownRecords: Way = ['/BorrowCarRecord', async () => ({ user_id: (await signedInUser())?.basic_info.i_id ?? '' })]

/** `FormRecordRoute`: forms whose records have a screen of their own. */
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

/** Where the records of a form are listed. Approval forms share one list, which asks for their `code`. */
export function recordListOf(title: string, code?: number): Way | undefined {
  if (edition() === 'manager' && !MANAGER.includes(title)) return undefined
  return OWN[title] ?? (code === undefined ? undefined : ['/application-Record', () => ({ object: code, title })])
}
