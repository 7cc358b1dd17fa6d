import { showFailToast } from 'vant'
import { WageApi, type WageSendRecord } from '@/clients/erp/wage'
import { describle, isOk } from '@/clients/reply'
import { NOBODY, phoneUser } from '@/clients/user'
import { answeredOrTold, tellMissing } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'

/** The month's payslips, of which only the first counts. None came: why, which has been told; '' when there was no answer. */
export async function loadPayslips(month: string): Promise<readonly WageSendRecord[] | string> {
  const user = await phoneUser()
  if (!user) {
    tellMissing(NOBODY)
    return NOBODY
  }
  const query = { user_id: user.basic_info.i_id, page_index: 1, page_size: 99, month, type: 1 as const }
  const reply = await withWait(answeredOrTold(WageApi['OaWage/QueryWageSendRecord'](query)))
  if (isOk(reply)) return listOf(reply.context?.list).slice(0, 1)
  if (reply) showFailToast({ message: describle(reply), duration: 1500 })
  return describle(reply)
}
