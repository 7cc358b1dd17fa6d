import { computed, type Ref, shallowRef, watch } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { FlowFormRecord, FlowStep } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { tell } from '../tell'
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

  watch(
    () => current.value?.id,
    async (flow_step_id) => {
      fieldRights.value = {}
      if (!edit || !flow_step_id) return
      const reply = await answered(FlowFormApi['FlowFieid/GetFlowFieid']({ flow_step_id }))
      if (!isOk(reply) || current.value?.id !== flow_step_id) return
      const rights: Record<string, number> = {}
      for (const { fieid_code, type } of reply.context ?? []) rights[fieid_code] = Number(type)
      fieldRights.value = rights
    },
  )

  const mayEdit = computed(() => {
    const types = Object.keys(fieldRights.value).map((code) => fieldRights.value[code])
    return !!edit && mayDecide() && (oneForAll ? types[0] !== 1 : types.includes(EDIT))
  })

  async function save(own: RecordEdit<FlowFormRecord>, changed: FlowFormRecord): Promise<void> {
    const reply = await answered(own.save(changed))
    const done = isOk(reply)
    if (!oneForAll) tell(done ? '编辑成功' : '保存失败，请稍后再试')
    else if (!done) tell(describle(reply))
    if (done || oneForAll) editing.value = false
    // After a refusal the record shows again what is stored.
    if (!done || own.reloads) await load()
  }

  return {
    editing,
    /** The title bar's button. */
    label: computed(() => (editing.value ? '保存' : mayEdit.value ? '编辑' : '')),
    isHidden: (code?: string) => !!code && fieldRights.value[code] === HIDE,
    isOpen: (code?: string) => !!code && editing.value && (oneForAll || fieldRights.value[code] === EDIT),
    enter: (code: string, text: string) => void Object.assign(record.value ?? {}, { [code]: text }),

    async toggle(): Promise<void> {
      if (!edit || !record.value) return
      const refusal = editing.value || oneForAll ? edit.refuse?.(record.value) : undefined
      if (refusal) return tell(refusal)
      const now = JSON.stringify(record.value)
      if (!editing.value) {
        before = now
        editing.value = true
      } else if (now === before && !oneForAll) editing.value = false
      else await save(edit, record.value)
    },
  }
}
