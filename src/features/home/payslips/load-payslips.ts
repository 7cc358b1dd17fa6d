import { showFailToast } from 'vant'
import { WageApi, type WageSendRecord } from '@/clients/erp/wage'
import { isOk } from '@/clients/reply'
import { signedInUser } from '@/clients/user'
import { withWait } from '@/widgets/wait'

/** The month's payslip, of which only the first counts; nothing after a refusal, which has been shown. */
export async function loadPayslips(month: string): Promise<WageSendRecord[] | undefined> {
  const { basic_info } = await signedInUser()
  const query = { user_id: basic_info.i_id, page_index: 1, page_size: 99, month, type: 1 as const }
  const reply = await withWait(WageApi['OaWage/QueryWageSendRecord'](query)).catch(() => undefined)
  if (isOk(reply)) return (reply.context?.list ?? []).slice(0, 1)
  if (reply) showFailToast({ message: reply.head.describle, duration: 1500 })
  return undefined
}
