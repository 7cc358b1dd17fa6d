import type { Ref } from 'vue'
import type { ApplyLayout } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import type { DetailRow } from '@/features/approval-core/detail/detail-form'
import { area, day, line } from '@/widgets/fields'

// What is put to the union and to the party committee reads alike; their services name the parts differently.

export const proposalLayout: ApplyLayout = { ...layouts.union, labels: { applicant: '汇报人', department: '所在部门' } }

const nameField = (name: Ref<string>) => line('议案名称', name, '请输入议案名称')
export const proposalFields = (name: Ref<string>, date: Ref<string>, reason: Ref<string>) => [
  nameField(name),
  day('议案时间', date),
  area('申请事由', reason, '请输入申请事由'),
]

interface Reporter {
  user_name: string
  department: string
}
/** `code` is that of the name, which an approver may change. */
export const proposalRows = (
  { user_name, department }: Reporter,
  code: string,
  name: Ref<string>,
  date: string,
  reason: string,
): DetailRow[] => [
  ['申请人', user_name],
  ['所在部门', department],
  ['议案名称', name.value, { code, input: nameField(name) }],
  ['议案时间', date?.slice(0, 10)],
  ['申请事由', reason, { quote: true }],
]
export const refuseName = (name: string): string | undefined => (name ? undefined : '请先输入议案名称')
