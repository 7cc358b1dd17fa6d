import { type Answers, Refusal } from '../answers.ts'

const DAY = 86_400_000

/** Days between two half days, both counted. */
function leaveDays({ start_date, end_date, start_time = 1, end_time = 2 }: Record<string, string | number>): number {
  const days = (Date.parse(String(end_date).trim().slice(0, 10)) - Date.parse(String(start_date).trim().slice(0, 10))) / DAY
  const length = days + (Number(end_time) - Number(start_time) + 1) / 2
  if (!(length > 0)) throw new Refusal('请假时间不正确')
  return length
}

/** Lengths, balances and pay behind the leave, trip and overtime forms. */
export const leave: Answers = {
  'RestManage/GetRestHour': ({ data }) => {
    const total_time = leaveDays(data)
    return { total_time, str_time: `${total_time}天` }
  },
  'LeaveBalance/GetYearBalanceByUser': () => 5,
}
