import { computed, shallowReactive, shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { ErpReply } from '@/clients/erp/request'
import { describle, isOk } from '@/clients/reply'
import { confirmed } from '@/shell/confirm'
import { useLeaving, useTimers } from '@/shell/screen'
import { answeredOrTold, tell } from '@/shell/tell'
import { withWait } from '@/widgets/wait'
import { stepToDecide } from '../flow/rights'
import type { DetailForm } from './detail-form'
import type { useFlowRecord } from './use-flow-record'

/** 1 agrees, 2 refuses. */
export type Answer = 1 | 2

/** Flows whose decision is on its way. Whoever leaves and comes back finds the record as it was before. */
const underWay = new Set<string>()

interface Around {
  /** Something else is being written: a success that comes late says nothing over it. */
  isBusy?: () => boolean
  /** Why the record can't be agreed to yet. */
  refuse?: () => string | undefined
}

/** What ends a record's way or sends it on: an approver's word, and the initiator's who takes it back. */
export function useDecision(
  form: DetailForm,
  { record, flow, steps, rights, endRights, renewRights, load }: ReturnType<typeof useFlowRecord>,
  { isBusy = () => false, refuse }: Around = {},
) {
  const { after } = useTimers()
  const { tellLists } = useLeaving()
  /** The opinion is being written. */
  const deciding = shallowRef(false)
  const answer = shallowRef<Answer>(1)
  /** Words for one answer never stand in the other's dialog. */
  const remarks = shallowReactive({ 1: '', 2: '' })
  const remark = computed({ get: () => remarks[answer.value], set: (text) => void (remarks[answer.value] = text) })
  const flow_id = () => flow.value?.flow_id ?? ''
  const tellDone = (words: string) => isBusy() || tell(words)

  async function decide(): Promise<void> {
    const state = answer.value
    const words = remark.value
    deciding.value = false
    const step = stepToDecide(steps.value)
    const refusal = record.value && (form.refuseDecision?.(record.value, step) ?? (state === 1 ? refuse?.() : undefined))
    if (refusal && form.refusalForgets) remark.value = ''
    if (refusal) return tell(refusal)
    if (!rights.value.decide || !record.value) return tell('您不是当前申请人，无法审批')

    const decided = String(flow_id())
    if (underWay.has(decided)) return tell('请勿连续操作,稍后重试')
    underWay.add(decided)
    endRights()
    const context = { state, step_id: step?.id ?? null, flow_id: flow_id(), remark: words }
    const call = form.decide?.(record.value, state, words) ?? FlowFormApi['FlowRecord/Check']({ context })
    const reply = await withWait(answeredOrTold(call)).finally(() => underWay.delete(decided))
    // By now the user may be writing about the next record, or anew about this one.
    const isShown = String(flow_id()) === decided
    if (!reply || isOk(reply)) tellLists()
    if (isOk(reply)) {
      if (isShown && remarks[state] === words) remarks[state] = ''
      tellDone(form.tellsReply ? describle(reply) : '操作成功')
    } else if (reply) after(form.refusalAfter ?? 0, () => tell(form.refusedAs ?? describle(reply)))
    if (!isShown) return
    // It may have been read again meanwhile.
    endRights()
    if (reply && !isOk(reply) && form.refusalKeepsButtons) renewRights()
    after((reply && form.reloadAfter) ?? 1500, load)
  }

  /** Tells how an action ended and, unless it was refused, shows what has become of the record: a lost one may have been stored. */
  async function finish(call: Promise<ErpReply<unknown>>, words: string, goesOn = () => {}): Promise<void> {
    const about = String(flow_id())
    const reply = await withWait(answeredOrTold(call))
    if (reply && !isOk(reply)) return tell(describle(reply))
    tellLists()
    if (reply) tellDone(words)
    // The rights on another record, shown by now, stay.
    if (String(flow_id()) !== about) return
    goesOn()
    await load()
  }

  async function revoke(): Promise<void> {
    if (!(await confirmed({ title: '警告', message: '此操作将撤销这条审批记录, 是否继续?' }))) return
    if (!rights.value.revoke) return tell('您不是发起人无法撤销该流程')
    await finish(FlowFormApi['FlowRecord/Cancel']({ context: flow_id() }), '操作成功', endRights)
  }

  return {
    deciding,
    answer,
    remark,
    /** Asks for the opinion on it. */
    begin(own: Answer): void {
      answer.value = own
      deciding.value = true
    },
    decide,
    revoke,
    finish,
    /** Another record: nothing written for the one before is left. */
    forget(): void {
      deciding.value = false
      Object.assign(remarks, { 1: '', 2: '' })
    },
  }
}
