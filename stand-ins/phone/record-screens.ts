import { FlowSubmitTable } from '@/features/approval-core/flow-submit-table.ts'

/** The screen on which the phone opens a record that a list has handed it. */
export function screenOfRecord(record: {
  object_id: number
  detail_id?: number
}): { path: string; query: Record<string, string> } | undefined {
  const { object_id, detail_id } = record
  if (object_id === 30 || object_id === 40)
    return { path: 'Document_Detaile', query: { detail_id: String(detail_id), doc_type: object_id === 30 ? '1' : '2' } }
  const path = Object.values(FlowSubmitTable)
    .find((form) => form.object_id === object_id)
    ?.detail.slice(1)
  return path ? { path, query: { detaile: JSON.stringify(record), is_sp: 'true' } } : undefined
}
