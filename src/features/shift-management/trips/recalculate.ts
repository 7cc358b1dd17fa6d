import { DispatchCommandClient } from '@/clients/dispatch/dispatch'
import type { Id, Period } from '@/clients/dispatch/records'
import { confirmed } from '@/shell/confirm'
import { answeredOrTold } from '@/shell/tell'
import { withWait } from '@/widgets/wait'

/** Asks the user, then has the service work out trips anew. Gives its reply; nothing when the user said no or none came. */
export async function recalculate(trips: Period & { id: Id }, title = '') {
  const question = { title, message: '是否确定系统重算', confirmButtonText: '确定', cancelButtonText: '取消' }
  if (!(await confirmed(question))) return undefined
  return withWait(answeredOrTold(DispatchCommandClient.sys_recalculation(trips)), 5000, '系统重算中...')
}
