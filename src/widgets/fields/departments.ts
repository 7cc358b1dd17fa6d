import { computed, type Ref, shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { untilItComes } from '@/shell/missing'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'
import { checklist, type Field } from '.'
import type { Choice } from './choice'

/** The departments right below the company. */
function useDepartments() {
  const departments = shallowRef<readonly (Choice & { i_id: Id })[]>([])
  untilItComes(async (isFirst) => {
    const asked = answered(FlowFormApi['DataBase/GetDeptEmpTree']())
    const reply = await (isFirst ? withWait(asked, 3000) : asked)
    if (!isOk(reply)) return describle(reply)
    const [company] = listOf(reply.context)
    departments.value = listOf(company?.children).map(({ i_id, c_name }) => ({ id: String(i_id), i_id, name: c_name }))
    return true
  })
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

/** One department, 0 while there is none: a tick takes the place of the one before. */
export function oneDepartment(label: string, id: Ref<Id>, name: Ref<string>, placeholder: string): Field {
  const departments = useDepartments()
  const ticked = computed({
    get: () => [String(id.value)],
    set(chosen) {
      const department = departments.value.find(({ id }) => id === chosen[chosen.length - 1])
      id.value = department?.i_id ?? 0
      name.value = department?.name ?? ''
    },
  })
  return checklist(
    label,
    ticked,
    placeholder,
    () => departments.value,
    () => name.value,
  )
}
