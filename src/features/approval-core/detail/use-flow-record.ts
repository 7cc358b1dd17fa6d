import { computed, reactive, shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { FlowFormRecord, FlowRecordSummary, FlowStep, Id } from '@/clients/erp/types'
import { describle, isOk, sameId } from '@/clients/reply'
import { signedInUser } from '@/clients/user'
import { newestOnly } from '@/shell/latest'
import { givenRecord } from '@/shell/navigation'
import { answeredOrTold, tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'
import type { BackStep } from '../flow/actions'
import { copiesToRead, currentStep, rightsOn } from '../flow/rights'
import type { DetailForm } from './detail-form'

/** What led to the record: an entry of a list, or the answer to a submit. */
type Entry = Partial<FlowRecordSummary>

/** A reload covers neither what is in sight nor the words on how the action before it ended. */
const comes = <T>(work: Promise<T>, isReload: boolean) => (isReload ? work : withWait(work, 3000))

/**
 * A record with its flow, and what the user may do with both. All of it belongs to the record shown.
 * `plain`: only to be read and decided, so nothing is asked or told beyond that.
 */
export function useFlowRecord(form: DetailForm, plain = false) {
  const entry = shallowRef<Entry>({})
  /** A copy, which an approver may change. */
  const record = shallowRef<FlowFormRecord>()
  const steps = shallowRef<readonly FlowStep[]>([])
  const backSteps = shallowRef<readonly BackStep[]>([])
  const user = shallowRef<Id>(0)
  /** The rights are those of the last load; a decision uses them up. */
  const isFresh = shallowRef(false)
  const ask = newestOnly()
  let backStepsCome = Promise.resolve()
  const known = signedInUser().then(({ basic_info }) => void (user.value = basic_info.i_id))

  const flow = computed(() => (record.value && form.flow?.(record.value)) ?? record.value)
  const current = computed(() => record.value && currentStep(steps.value, record.value.state, form.stepWhenPassed))
  const rights = computed(() => {
    const all = rightsOn(record.value, user.value)
    return { ...all, decide: isFresh.value && all.decide, addSigners: Number(steps.value[0]?.is_add_check) === 1 }
  })

  async function load(): Promise<void> {
    const isNewest = ask()
    const reply = await comes(answeredOrTold(form.load({ id: entry.value.detail_id ?? '' })), !!record.value)
    if (!isNewest()) return
    const context = isOk(reply) ? reply.context : undefined
    const found = Array.isArray(context) ? context[0] : context
    if (!found) return tell(describle(reply))
    record.value = reactive({ ...found })
    isFresh.value = true
    await loadSteps(isNewest)
  }

  async function loadSteps(isNewest: () => boolean): Promise<void> {
    const flow_id = flow.value?.flow_id ?? ''
    const reply = await comes(answeredOrTold(FlowFormApi['FlowRecord/GetFlowStep']({ flow_id })), !!steps.value.length)
    if (!isNewest()) return
    if (!isOk(reply)) return tell(describle(reply))
    steps.value = listOf(reply.context)
    if (plain) return
    backStepsCome = loadBackSteps(flow_id, isNewest)
    await known
    if (isNewest()) readCopies(flow_id)
  }

  async function loadBackSteps(flow_id: Id, isNewest: () => boolean): Promise<void> {
    backSteps.value = []
    const reply = await answered(FlowFormApi['FlowRecord/GetBackStep']({ flow_id, step_id: current.value?.id ?? '' }))
    if (isNewest() && isOk(reply)) backSteps.value = listOf(reply.context)
  }

  function readCopies(flow_id: Id): void {
    const own = { flow_id, message_id: entry.value.message_id, onlyAfterAgreement: form.copiesAfterAgreement }
    const ids = copiesToRead(steps.value, user.value, own)
    for (const context of ids) void answered(FlowFormApi['FlowRecord/ReadCopy']({ context }))
    const asRead = (step: FlowStep) => ({
      ...step,
      users: step.users?.map((member) => (sameId(member.id, user.value) ? { ...member, read: 1 } : member)),
    })
    if (ids.length) steps.value = steps.value.map((step) => (Number(step.oper_type) === 3 ? asRead(step) : step))
  }

  return {
    entry,
    record,
    flow,
    steps,
    backSteps,
    user,
    current,
    rights,
    load,
    /** Where the record may be returned to, once that is known; a lost answer is waited for only so long. */
    async askBackSteps(): Promise<readonly BackStep[]> {
      await Promise.race([backStepsCome, new Promise((resolve) => setTimeout(resolve, 3000))])
      return backSteps.value
    },
    useUpRights: () => void (isFresh.value = false),

    /** Begins with the record that the way here leads to; says whether it is another one than before. */
    open(): boolean {
      const given = givenRecord<Entry>('detaile') ?? {}
      const detail_id = given.detail_id ?? form.idFrom?.(given)
      const isOther = !sameId(detail_id, entry.value.detail_id)
      entry.value = { ...given, detail_id }
      if (isOther) {
        record.value = undefined
        steps.value = []
        backSteps.value = []
      }
      return isOther
    },
  }
}
