import { shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { ErpReply } from '@/clients/erp/request'
import { describle, isOk } from '@/clients/reply'
import { confirmed } from '@/shell/confirm'
import { useTimers } from '@/shell/screen'
import { answeredOrTold, tell } from '@/shell/tell'
import { withWait } from '@/widgets/wait'
import { stepToDecide } from '../flow/rights'
import type { DetailForm } from './detail-form'
import type { useFlowRecord } from './use-flow-record'

/** What ends a record's way or sends it on: an approver's word, and the initiator's who takes it back. */
export function useDecision(form: DetailForm, { record, flow, steps, rights, useUpRights, load }: ReturnType<typeof useFlowRecord>) {
  const { after } = useTimers()
  /** The opinion on it is being written: 1 agrees, 2 refuses. */
  const deciding = shallowRef<1 | 2>()
  const remark = shallowRef('')
  const flow_id = () => flow.value?.flow_id ?? ''

  async function decide(): Promise<void> {
    const state = deciding.value
    deciding.value = undefined
    const step = stepToDecide(steps.value)
    const refusal = record.value && form.refuseDecision?.(record.value, step)
    if (refusal) return tell(refusal)
    if (!rights.value.decide || !state || !record.value) return tell('您不是当前申请人，无法审批')

    useUpRights()
    const decided = flow_id()
    const context = { state, step_id: step?.id ?? null, flow_id: decided, remark: remark.value }
    const call = form.decide?.(record.value, state, remark.value) ?? FlowFormApi['FlowRecord/Check']({ context })
    const reply = await withWait(answeredOrTold(call), 3000)
    // By now the user may be writing about the next record.
    const isShown = flow_id() === decided
    if (isOk(reply)) {
      if (isShown) remark.value = ''
      tell(form.tellsReply ? describle(reply) : '操作成功')
    } else after(form.refusalAfter ?? 0, () => tell(form.refusedAs ?? describle(reply)))
    if (isShown) after(form.reloadAfter ?? 1500, load)
  }

  /** Tells how an action ended and, when it was good, shows what has become of the record. */
  async function finish(call: Promise<ErpReply<unknown>>, words: string): Promise<void> {
    const reply = await withWait(answeredOrTold(call), 3000)
    tell(isOk(reply) ? words : describle(reply))
    if (isOk(reply)) await load()
  }

  async function revoke(): Promise<void> {
    if (!(await confirmed({ title: '警告', message: '此操作将撤销这条审批记录, 是否继续?' }))) return
    if (!rights.value.revoke) return tell('您不是发起人无法撤销该流程')
    await finish(FlowFormApi['FlowRecord/Cancel']({ context: flow_id() }), '操作成功')
  }

  return { deciding, remark, decide, revoke, finish }
}
