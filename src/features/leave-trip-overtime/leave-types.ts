import type { Id } from '@/clients/erp/types'

const names = ['公出', '事假', '丧假', '病假', '年假', '婚假', '产假', '哺乳假', '工伤假', '陪产假', '育儿假', '独生子女陪护父母假', '调休']
const all = names.map((name, at) => ({ id: at + 1, name }))

export const YEARLY = 5
export const TIME_OFF = 13
/** An outing has a form of its own. */
export const leaveTypes = all.slice(1)
export const leaveTypeName = (id: Id): string => names[Number(id) - 1] ?? ''
export const halfName = (half: number): string => (Number(half) === 1 ? '上午' : '下午')
