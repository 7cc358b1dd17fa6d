import type { DocumentListQuery } from '@/clients/erp/document'
import type { Id, OrgDeptNode } from '@/clients/erp/types'
import { readJson } from '@/clients/reply'
import { listOf } from '@/utils/list-of'
import type { TreeNode } from '@/widgets/tree/tree-index'

/** What the panel narrows the documents to; only what was chosen is there. */
export interface DocumentFilter {
  accept_type?: string
  type?: string
  department_ids?: Id[]
  start_time?: string
  end_time?: string
  title?: string
  /** The departments themselves, for the next opening. */
  saveArrDept?: TreeNode[]
}

type Kind = readonly [code: string, name: string]
const named = (first: number, names: string): Kind[] => names.split(' ').map((name, i) => [String(first + i), name])
/** Several kinds share a name and differ by their code. */
export const SENT_KINDS: readonly Kind[] = [
  ...named(100, '请示 报告 意见'),
  ...named(200, '函 议案 公告 通告 通知 纪要 意见'),
  ...named(300, '命令 决议 公报 通报 批复 公告 通告 通知 纪要 意见'),
  ...named(400, '其他'),
]
export const RECEIVED_KINDS = named(1, '命令 决定 议案 指示 公告 布告 通告 通知 通报 报告 请示 批复 意见 决议 公报 函 会议纪要')

export interface Choices {
  accept_type: string
  type: string
  departments: readonly TreeNode[]
  start: string
  end: string
  title: string
}
export const nothingChosen = (): Choices => ({ accept_type: '', type: '', departments: [], start: '', end: '', title: '' })

/** The last day counts whole; one taken from an earlier filter has its time already. */
export function filterOf({ accept_type, type, departments, start, end, title }: Choices): DocumentFilter {
  return {
    ...(accept_type && { accept_type }),
    ...(type && { type }),
    ...(departments.length && { department_ids: departments.map(({ id }) => id) }),
    ...(start && { start_time: start, end_time: end.includes(':') ? end : `${end} 23:59:59` }),
    ...(title && { title }),
    ...(departments.length && { saveArrDept: [...departments] }),
  }
}

/** The filter confirmed last. Its place also holds the car in hand, which has an id. */
export function choicesFrom(kept: unknown): Choices {
  const { id, ...filter } = (typeof kept === 'string' ? readJson<object>(kept, {}) : (kept ?? {})) as DocumentFilter & { id?: Id }
  if (id !== undefined) return nothingChosen()
  const { accept_type = '', type = '', saveArrDept = [], start_time = '', end_time = '', title = '' } = filter
  return { accept_type, type, departments: saveArrDept, start: start_time, end: end_time, title }
}

/** What goes out. The filter's title takes the place of the search. */
export const queryOf = (
  keyword: string,
  { department_ids, title, saveArrDept: _, ...rest }: DocumentFilter,
): Partial<DocumentListQuery> => ({
  ...(department_ids && { main_department_ids: department_ids }),
  ...((title || keyword) && { keyword: title || keyword }),
  ...rest,
})

const toNode = (department: OrgDeptNode): TreeNode => ({
  id: department.dept_id as number,
  name: department.dept_name,
  children: listOf(department.children).map(toNode),
})
/** The first department with all beneath it, under "全部". */
export const treeOf = ([first]: readonly OrgDeptNode[]): TreeNode | undefined =>
  first && { id: -1000, name: '全部', children: [toNode(first)] }
