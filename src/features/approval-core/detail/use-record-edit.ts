import { computed, type Ref, shallowRef, watch } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { FlowFormRecord, FlowStep } from '@/clients/erp/types'
import { describle, isOk, sameId } from '@/clients/reply'
import { oneAtATime } from '@/shell/latest'
import { askForMissing, untilItComes } from '@/shell/missing'
import { answeredOrTold, tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'
import type { RecordEdit } from './detail-form'

const READ = 1
const EDIT = 2
const HIDE = 3

interface Shown {
  record: Ref<FlowFormRecord | undefined>
  current: Ref<FlowStep | undefined>
  /** Whether the record's step is known, or won't come. */
  hasSteps: () => boolean
  mayDecide: () => boolean
  load: () => Promise<void>
}

/** What an approver may correct in the record, and how the correction is stored. */
export function useRecordEdit(edit: RecordEdit<FlowFormRecord> | undefined, { record, current, hasSteps, mayDecide, load }: Shown) {
  /** By the fields' codes, in the order of the service; none until it has answered. */
  const fieldRights = shallowRef<ReadonlyMap<string, number>>()
  const editing = shallowRef(false)
  const oneForAll = edit?.rights === 'first'
  /** The record as it is stored, as text. */
  let stored = ''
  const isChanged = () => editing.value && JSON.stringify(record.value) !== stored

  watch(current, async (step, before) => {
    if (step?.id !== before?.id) fieldRights.value = undefined
    if (!edit || !step) return
    const reply = await answered(FlowFormApi['FlowFieid/GetFlowFieid']({ flow_step_id: step.id }))
    if (current.value !== step) return
    if (isOk(reply)) fieldRights.value = new Map(listOf(reply.context).map(({ fieid_code, type }) => [fieid_code, Number(type)]))
    else fieldRights.value ??= new Map()
  })

  /** What a step hides isn't read while its rights are on their way, unless they are long in coming. */
  const isLate = shallowRef(false)
  const awaits = computed(() => edit?.rights === 'each' && !fieldRights.value && (!hasSteps() || !!current.value))
  watch(
    () => awaits.value && !!record.value,
    (waits, _before, onCleanup) => {
      isLate.value = false
      if (!waits) return
      // It runs on while the user looks at another screen.
      const timer = setTimeout(() => void (isLate.value = true), 5000)
      onCleanup(() => clearTimeout(timer))
    },
  )

  const { offer } = edit ?? {}
  if (offer) untilItComes(async () => editing.value && offer())

  const mayChange = (code: string) => oneForAll || fieldRights.value?.get(code) === EDIT
  const isEmpty = (value: unknown) => (Array.isArray(value) ? !value.length : !value || Number(value) === 0)
  const missing = (now: object) =>
    Object.entries(edit?.needs ?? {}).find(([code]) => mayChange(code) && isEmpty(now[code as keyof object]))?.[1]
  const mayEdit = computed(() => {
    if (!edit?.save || !fieldRights.value || !mayDecide()) return false
    const types = [...fieldRights.value.values()]
    return oneForAll ? types[0] !== READ : types.includes(EDIT)
  })
  // Whoever has decided has nothing to change any more.
  watch(mayEdit, (may) => may || (editing.value = false))

  /** What is being changed outlasts a new look at the record, after a comment for instance. */
  watch(record, (now, typed) => {
    if (!editing.value || !now || !typed || !sameId(now.id, typed.id)) return
    const before = JSON.parse(stored)
    stored = JSON.stringify(now)
    const isTyped = (key: string) => JSON.stringify(typed[key as 'id']) !== JSON.stringify(before[key])
    for (const key of Object.keys(typed).filter(isTyped)) Object.assign(now, { [key]: typed[key as 'id'] })
  })

  const save = oneAtATime(async (changed: FlowFormRecord): Promise<void> => {
    const sent = JSON.stringify(changed)
    const reply = edit?.save && (await withWait(answeredOrTold(edit.save(changed))))
    if (!reply) return
    const done = isOk(reply)
    if (!oneForAll) tell(done ? '编辑成功' : '保存失败，请稍后再试')
    else if (!done) tell(describle(reply))
    // By now another record may be shown, or more have been typed.
    if (!record.value || !sameId(record.value.id, changed.id)) return
    const isAsSent = JSON.stringify(record.value) === sent
    if (done) stored = sent
    // After a refusal the record shows again what is stored.
    else if (isAsSent) Object.assign(record.value, JSON.parse(stored))
    if (isAsSent && (done || oneForAll)) editing.value = false
    if (!done || edit?.reloads) await load()
  })

  return {
    editing,
    isChanged,
    /** The title bar's button. */
    label: computed(() => (mayEdit.value ? (editing.value ? '保存' : '编辑') : '')),
    isHidden: (code?: string) => !!code && !oneForAll && (fieldRights.value?.get(code) === HIDE || (awaits.value && !isLate.value)),
    isOpen: (code?: string) => !!code && editing.value && mayChange(code),

    async toggle(): Promise<void> {
      if (!edit || !record.value) return
      const refusal = editing.value || oneForAll ? (missing(record.value) ?? edit.refuse?.(record.value)) : undefined
      if (refusal) return tell(refusal)
      if (!editing.value) {
        stored = JSON.stringify(record.value)
        editing.value = true
        askForMissing()
      } else if (isChanged() || oneForAll) await save(record.value)
      else editing.value = false
    },
  }
}
