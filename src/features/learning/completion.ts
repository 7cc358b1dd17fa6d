import { answered, atMost } from '@/clients/erp/request'
import { describle, isOk } from '@/clients/reply'
import { confirmed } from '@/shell/confirm'
import { withWait } from '@/widgets/wait'

/** That something is completed counts once the service has said so: until then it is offered again. True when it counts. */
export async function completionTold(send: () => Promise<object>, stillHere: () => boolean): Promise<boolean> {
  for (;;) {
    const reply = await withWait(answered(atMost(30_000, send())))
    if (isOk(reply)) return true
    if (!stillHere()) return false
    const message = `${describle(reply) || '网络异常'}，学习完成情况未上报，是否重试？`
    if (!(await confirmed({ title: '提示', message, confirmButtonText: '重试' }))) return false
  }
}
