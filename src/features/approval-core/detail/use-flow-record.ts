import { computed, reactive, shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered, atMost, type ErpReply } from '@/clients/erp/request'
import type { FlowFormRecord, FlowRecordSummary, FlowStep, Id } from '@/clients/erp/types'
import { describle, isOk, sameId } from '@/clients/reply'
import { signedInUser } from '@/clients/user'
import { newestOnly, within } from '@/shell/latest'
import { givenRecord } from '@/shell/navigation'
import { answeredOrTold, tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'
import type { BackStep } from '../flow/actions'
import { copiesToRead, currentStep, rightsOn } from '../flow/rights'
import type { DetailForm } from './detail-form'

/** What led to the record: an entry of a list, or the answer to a submit. */
type Entry = Partial<FlowRecordSummary>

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
  /**
   * The record, or else its flow, hasn't come, and nobody can decide here without them. With the server's words:
   * '' when there was no answer, none when there is nothing.
   */
  const missing = shallowRef<{ refused?: string }>()
  const user = shallowRef<Id>(0)
  /** The record stands as it last came. */
  const isFresh = shallowRef(false)
  const ask = newestOnly()
  let backSteps: Promise<ErpReply<BackStep[]> | undefined> = Promise.resolve(undefined)

  const flow = computed(() => (record.value && form.flow?.(record.value)) ?? record.value)
  const current = computed(() => record.value && currentStep(steps.value, record.value.state, form.stepWhenPassed))
  /**
   * "同意" and "拒绝" show once the record has come with its steps and names the user among those who decide. Whatever sends it
   * on ends these rights, and so does coming back to the screen, until the record has come again.
   */
  const rights = computed(() => {
    const all = rightsOn(record.value, user.value)
    return { ...all, decide: isFresh.value && all.decide, addSigners: Number(steps.value[0]?.is_add_check) === 1 }
  })

  const askBackSteps = () => FlowFormApi['FlowRecord/GetBackStep']({ flow_id: flow.value?.flow_id ?? '', step_id: current.value?.id ?? '' })

  /** A phone app that could name nobody before is asked again. */
  async function identify(): Promise<void> {
    user.value ||= (await signedInUser())?.basic_info.i_id ?? 0
  }

  async function load(): Promise<void> {
    const isNewest = ask()
    const known = identify()
    const reply = await comes(form.load({ id: entry.value.detail_id ?? '' }), !!record.value)
    if (!isNewest()) return
    const context = isOk(reply) ? reply.context : undefined
    const found = Array.isArray(context) ? context[0] : context
    if (!found) return lacks(isOk(reply) ? undefined : describle(reply))
    if (!(await show(reactive({ ...found }), isNewest)) || plain) return
    backSteps = answered(askBackSteps())
    await known
    if (isNewest()) readCopies()
  }

  /** What is shown stays. */
  function lacks(refused?: string): void {
    if (steps.value.length) tell(refused ?? '暂无数据')
    if (!isFresh.value) missing.value = { refused }
  }

  /** Whether its steps have come too: a record read again waits for them, else it could be decided on the step before. */
  async function show(found: FlowFormRecord, isNewest: () => boolean): Promise<boolean> {
    const isReload = steps.value.length > 0
    if (!record.value) missing.value = undefined
    if (!isReload) record.value = found
    const reply = await comes(FlowFormApi['FlowRecord/GetFlowStep']({ flow_id: (form.flow?.(found) ?? found).flow_id }), isReload)
    if (!isNewest()) return false
    if (!isOk(reply)) {
      lacks(describle(reply))
      return false
    }
    record.value = found
    steps.value = listOf(reply.context)
    isFresh.value = true
    missing.value = undefined
    return true
  }

  function readCopies(): void {
    const own = { flow_id: flow.value?.flow_id ?? '', message_id: entry.value.message_id, onlyAfterAgreement: form.copiesAfterAgreement }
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
    missing,
    /** Where the record or its flow will stand nothing does yet, nor why. */
    isComing: computed(() => !missing.value && !steps.value.length && !isFresh.value),
    user,
    current,
    rights,
    load,
    /** Where the record may be returned to, asked once more when that got lost. Nothing: the user was told why. */
    async findBackSteps(): Promise<readonly BackStep[] | undefined> {
      const known = await within(5000, backSteps)
      // Asked twice, the quicker answer counts.
      const first = new Promise<ErpReply<BackStep[]>>((resolve) => void backSteps.then((reply) => isOk(reply) && resolve(reply)))
      const reply = isOk(known) ? known : await answeredOrTold(Promise.race([first, askBackSteps()]))
      if (isOk(reply)) return listOf(reply.context)
      tell(describle(reply))
      return undefined
    },
    /** What is still on its way was read before: it gives no rights back. */
    endRights(): void {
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
        missing.value = detail_id ? undefined : {}
      }
      return isOther
    },
  }
}
