import { computed, type Ref, shallowRef, watch } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { FlowFormRecord, FlowStep } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import type { RecordEdit } from './detail-form'

const EDIT = 2
const HIDE = 3

interface Shown {
  record: Ref<FlowFormRecord | undefined>
  current: Ref<FlowStep | undefined>
  mayDecide: () => boolean
  load: () => Promise<void>
}

/** What an approver may correct in the record, and how the correction is stored. */
export function useRecordEdit(edit: RecordEdit<FlowFormRecord> | undefined, { record, current, mayDecide, load }: Shown) {
  /** By the fields' codes. */
  const fieldRights = shallowRef<Record<string, number>>({})
  const editing = shallowRef(false)
  const oneForAll = edit?.rights === 'first'
  let before = ''

  watch(current, async (step, before) => {
    if (step?.id !== before?.id) fieldRights.value = {}
    if (!edit || !step) return
    const reply = await answered(FlowFormApi['FlowFieid/GetFlowFieid']({ flow_step_id: step.id }))
    if (!isOk(reply) || current.value !== step) return
    const rights: Record<string, number> = {}
    for (const { fieid_code, type } of listOf(reply.context)) rights[fieid_code] = Number(type)
    fieldRights.value = rights
  })

  const mayEdit = computed(() => {
    const types = Object.keys(fieldRights.value).map((code) => fieldRights.value[code])
    return !!edit?.save && mayDecide() && (oneForAll ? types[0] !== 1 : types.includes(EDIT))
  })
  // Whoever has decided has nothing to change any more.
  watch(mayEdit, (may) => may || (editing.value = false))

  async function save(changed: FlowFormRecord): Promise<void> {
    const reply = edit?.save && (await answered(edit.save(changed)))
    const done = isOk(reply)
    if (!oneForAll) tell(done ? '编辑成功' : '保存失败，请稍后再试')
    else if (!done) tell(describle(reply))
    if (done || oneForAll) editing.value = false
    // After a refusal the record shows again what is stored.
    if (!done || edit?.reloads) await load()
  }

  return {
    editing,
    /** The title bar's button. */
    label: computed(() => (mayEdit.value ? (editing.value ? '保存' : '编辑') : '')),
    isHidden: (code?: string) => !!code && fieldRights.value[code] === HIDE,
    isOpen: (code?: string) => !!code && editing.value && (oneForAll || fieldRights.value[code] === EDIT),

    async toggle(): Promise<void> {
      if (!edit || !record.value) return
      const refusal = editing.value || oneForAll ? edit.refuse?.(record.value) : undefined
      if (refusal) return tell(refusal)
      const now = JSON.stringify(record.value)
      if (!editing.value) {
        before = now
        editing.value = true
      } else if (now === before && !oneForAll) editing.value = false
      else await save(record.value)
    },
  }
}
