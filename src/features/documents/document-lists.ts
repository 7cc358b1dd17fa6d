import { DocumentApi, type DocumentListItem } from '@/clients/erp/document'
import type { Edition } from '@/clients/runtime-config'

/** What a list may be narrowed to; "全部" has no code. */
export type StateOption = readonly [text: string, code?: number]
const [ALL, DRAFT, TODO, DONE, REFUSED, FILED, VOID] = [
  ['全部'],
  ['草稿', 0],
  ['待处理', 1],
  ['已处理', 2],
  ['已驳回', 3],
  ['已归档', 4],
  ['已作废', 5],
] as const

const ownType = ({ doc_type }: DocumentListItem) => doc_type
/** Each tab with its service, and whether its documents were sent (1) or received (2). */
export const DOCUMENT_TABS = [
  { title: '发文管理', ask: DocumentApi['DocumentMain/GetByPage'], typeOf: () => 1 },
  { title: '收文管理', ask: DocumentApi['DocumentAccept/GetByPage'], typeOf: () => 2 },
  { title: '我的公文', ask: DocumentApi['DocumentFlow/GetByPage'], typeOf: ownType },
  { title: '抄送我的', ask: DocumentApi['DocumentFlow/GetRead'], typeOf: ownType },
]

interface DocumentLists {
  /** The options of each tab. */
  states: readonly (readonly StateOption[])[]
  firstTab: number
  /** Whether there are a search and a filter panel. */
  searches: boolean
}
const MANAGER: DocumentLists = {
  states: [
    [ALL, DRAFT, FILED, REFUSED, VOID],
    [ALL, FILED, REFUSED, VOID],
    [ALL, FILED, REFUSED, VOID],
    [ALL, FILED, VOID],
  ],
  firstTab: 0,
  searches: false,
}
export const DOCUMENT_LISTS: Record<Edition, DocumentLists> = {
  enterprise: {
    states: [
      [ALL, TODO, DONE, DRAFT, FILED, REFUSED, VOID],
      [ALL, TODO, DONE, FILED, REFUSED, VOID],
      [ALL, TODO, DONE, REFUSED, FILED, VOID],
      [ALL, FILED, VOID],
    ],
    firstTab: 2,
    searches: true,
  },
  manager: MANAGER,
  dispatch: MANAGER,
}
