import type { DocumentListItem } from '@/clients/erp/document'
import type { Edition } from '@/clients/runtime-config'

/** What an entry says depends on its tab: 0 sent, 1 received, 2 one's own, 3 copied to one. */
export function headline(item: DocumentListItem, tab: number): string {
  const name = item.post_name || item.register_name || item.created_name || ''
  if (tab === 2) return item.flow_title ?? ''
  if (tab === 3) return `${name && `${name}提交的`}${item.doc_name ?? ''}审批`
  return `${name}提交的${tab === 0 ? '发文' : '收文'}审批`
}

type Fact = readonly [label: string, value: string]

export function personLine({ created_name, post_name, register_name }: DocumentListItem): Fact | undefined {
  if (created_name) return ['创建人:', created_name]
  if (post_name) return ['拟稿人:', post_name]
  return register_name ? ['登记人:', register_name] : undefined
}

export function dateLine(item: DocumentListItem, tab: number, edition: Edition): Fact | undefined {
  const { created_date, accept_date, document_date, posy_time } = item
  if (edition !== 'enterprise') {
    const sent = posy_time || created_date
    if (sent) return ['发文日期:', sent]
    return document_date ? ['日期:', document_date] : undefined
  }
  if (tab === 0 && created_date) return ['发文日期:', created_date]
  if (tab === 1 && accept_date) return ['来文日期:', accept_date]
  return document_date ? ['日期:', document_date] : ['发文日期:', posy_time ?? '']
}

/** Drafts and unknown states have no mark. */
export const STATE_TONES: Record<string, string> = { 1: 'is-orange', 2: 'is-red', 3: 'is-red', 4: 'is-teal', 5: 'is-red' }
