import { computed, type Ref, shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import { isOk } from '@/clients/reply'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'
import { checklist, type Field } from '.'
import type { Choice } from './choice'

/** The departments right below the company. */
function useDepartments(): Readonly<Ref<readonly Choice[]>> {
  const departments = shallowRef<readonly Choice[]>([])
  async function load() {
    const reply = await withWait(answered(FlowFormApi['DataBase/GetDeptEmpTree']()), 3000)
    const [company] = listOf(isOk(reply) ? reply.context : undefined)
    departments.value = listOf(company?.children).map(({ i_id, c_name }) => ({ id: String(i_id), name: c_name }))
  }
  void load()
  return departments
}

const entries = (text: string) => text.split(',').filter(Boolean)

/** Departments that get a copy. The form holds their ids and names joined by ",", in the order in which they were ticked. */
export function copyDepartments(ids: Ref<string>, names: Ref<string>): Field {
  const departments = useDepartments()
  const ticked = computed({
    get: () => entries(ids.value),
    set(chosen) {
      const before = new Map(entries(ids.value).map((id, at) => [id, entries(names.value)[at]]))
      names.value = chosen.map((id) => departments.value.find((one) => one.id === id)?.name ?? before.get(id)).join()
      ids.value = chosen.join()
    },
  })
  return checklist(
    '抄送部门',
    ticked,
    '请选择抄送部门',
    () => departments.value,
    () => names.value,
    false,
  )
}
