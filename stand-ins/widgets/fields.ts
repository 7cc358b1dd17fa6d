import type { Entries } from './entry.ts'
import RecordForm from './RecordForm.vue'

export const fields: Entries = { 'fields/': { widget: RecordForm, cases: { 填写: {}, 只读: { readOnly: true } } } }
