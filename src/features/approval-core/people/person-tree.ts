import { computed, shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { DeptTreeNode, FlowStepUser } from '@/clients/erp/types'
import { readHostCache } from '@/clients/host/cache'
import { isOk } from '@/clients/reply'
import { joined, within } from '@/shell/latest'
import { listOf } from '@/utils/list-of'
import { toldApart } from '@/widgets/lists/told-apart'
import { toTree } from '@/widgets/tree/to-tree'
import { indexTree, placeOf } from '@/widgets/tree/tree-index'

const roots = shallowRef<readonly DeptTreeNode[]>()
/** The server has said who works here; the phone app may not know the newest. */
let isCurrent = false

async function askPhone(): Promise<void> {
  // Reading it takes a moment, in which the screen stands still.
  const kept = roots.value ? undefined : await readHostCache('ERP_PersonTree')
  if (kept) roots.value ??= [kept]
}
async function askServer(): Promise<void> {
  const reply = await answered(FlowFormApi['DataBase/GetDeptEmpTree']({ is_contain_emp: true, show_all: true }))
  const found = isOk(reply) ? listOf(reply.context) : []
  if (!found.length) return
  roots.value = found
  isCurrent = true
}

/** An answer that is long in coming may be lost, and keeps nobody from asking again. When it does come, it counts. */
const ask = joined(() => within(10_000, Promise.all([askPhone(), askServer()])))

/** Departments with their persons, some hundred kilobytes: once for the page, and again after a failure. */
export async function personTreeCame(): Promise<boolean> {
  if (!isCurrent) await ask()
  return isCurrent
}
export const loadPersonTree = (): void => void personTreeCame()

/** For the full-screen picker: a person in two departments is two nodes. */
export const pickerTree = computed(() => roots.value && toTree(roots.value, 'index', [1]))
/** The departments of those chosen there who share their name. */
export const departmentsOf = (persons: readonly FlowStepUser[]): ((person: FlowStepUser) => string) =>
  toldApart(
    persons,
    ({ name }) => name,
    ({ i_id = '' }) => placeOf(indexTree(pickerTree.value, 'users').item(i_id)),
  )
/** For the chooser of one person. */
export const chooserTree = computed(() => roots.value && toTree(roots.value, 'i_id'))
