import { computed, reactive, shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered, atMost } from '@/clients/erp/request'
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

/** What hasn't come, and the server's words about it: '' when there was no answer, none when there is nothing. */
interface Missing {
  what: 'record' | 'flow'
  refused?: string
}

/**
 * A reload covers neither what is in sight nor the words on how the action before it ended.
 * Where nothing stands yet, the reason for it shows there and needs no telling.
 */
const comes = <Reply extends object>(call: Promise<Reply>, isReload: boolean) =>
  isReload ? answeredOrTold(call) : withWait(answered(atMost(30_000, call)), 3000)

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
  /** What the screen can't do without, where it hasn't come. */
  const missing = shallowRef<Missing>()
  const user = shallowRef<Id>(0)
  /** The rights are those of the last load, once its steps have come; a decision uses them up. */
  const isFresh = shallowRef(false)
  const ask = newestOnly()
  let backStepsCome = Promise.resolve()
  const known = signedInUser().then((found) => void (user.value = found?.basic_info.i_id ?? 0))

  const flow = computed(() => (record.value && form.flow?.(record.value)) ?? record.value)
  const current = computed(() => record.value && currentStep(steps.value, record.value.state, form.stepWhenPassed))
  const rights = computed(() => {
    const all = rightsOn(record.value, user.value)
    return { ...all, decide: isFresh.value && all.decide, addSigners: Number(steps.value[0]?.is_add_check) === 1 }
  })

  async function load(): Promise<void> {
    const isNewest = ask()
    missing.value = undefined
    const reply = await comes(form.load({ id: entry.value.detail_id ?? '' }), !!record.value)
    if (!isNewest()) return
    const context = isOk(reply) ? reply.context : undefined
    const found = Array.isArray(context) ? context[0] : context
    if (found) return show(reactive({ ...found }), isNewest)
    const refused = isOk(reply) ? undefined : describle(reply)
    if (!record.value) missing.value = { what: 'record', refused }
    else keep(refused ?? '暂无数据')
  }

  /** What is shown stays. Without its rights nobody could decide here any more, so it can be asked for again. */
  function keep(refused: string): void {
    tell(refused)
    if (!isFresh.value) missing.value = { what: 'flow', refused }
  }

  /** A record read again comes with its steps: else it could be decided on the step before. */
  async function show(found: FlowFormRecord, isNewest: () => boolean): Promise<void> {
    const isReload = !!record.value && steps.value.length > 0
    if (!isReload) record.value = found
    const flow_id = (form.flow?.(found) ?? found).flow_id
    const reply = await comes(FlowFormApi['FlowRecord/GetFlowStep']({ flow_id }), isReload)
    if (!isNewest()) return
    if (!isOk(reply)) {
      if (isReload) keep(describle(reply))
      else missing.value = { what: 'flow', refused: describle(reply) }
      return
    }
    record.value = found
    steps.value = listOf(reply.context)
    isFresh.value = true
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
      users: listOf(step.users).map((member) => (sameId(member.id, user.value) ? { ...member, read: 1 } : member)),
    })
    if (ids.length) steps.value = steps.value.map((step) => (Number(step.oper_type) === 3 ? asRead(step) : step))
  }

  return {
    entry,
    record,
    flow,
    steps,
    backSteps,
    missing,
    user,
    current,
    rights,
    load,
    /** Where the record may be returned to, once that is known; a lost answer is waited for only so long. */
    async askBackSteps(): Promise<readonly BackStep[]> {
      await Promise.race([backStepsCome, new Promise((resolve) => setTimeout(resolve, 3000))])
      return backSteps.value
    },
    /** What is still on its way was read before: it gives no rights back. */
    useUpRights(): void {
      ask()
      isFresh.value = false
    },
    renewRights: () => void (isFresh.value = true),

    /** Begins with the record that the way here leads to; says whether it is another one than before. */
    open(): boolean {
      const given = givenRecord<Entry>('detaile') ?? {}
      const detail_id = given.detail_id ?? form.idFrom?.(given)
      const isOther = !sameId(detail_id, entry.value.detail_id)
      entry.value = { ...given, detail_id }
      if (isOther) {
        ask()
        record.value = undefined
        steps.value = []
        backSteps.value = []
        missing.value = detail_id ? undefined : { what: 'record' }
      }
      return isOther
    },
  }
}
