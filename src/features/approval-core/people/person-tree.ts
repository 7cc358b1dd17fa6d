import { computed, shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { DeptTreeNode } from '@/clients/erp/types'
import { readHostCache } from '@/clients/host/cache'
import { isOk } from '@/clients/reply'
import { toTree } from '@/widgets/tree/to-tree'

const roots = shallowRef<readonly DeptTreeNode[]>()
let loading: Promise<void> | undefined

async function load(): Promise<void> {
  const kept = await readHostCache('ERP_PersonTree')
  const reply = kept ? undefined : await answered(FlowFormApi['DataBase/GetDeptEmpTree']({ is_contain_emp: true, show_all: true }))
  roots.value = kept ? [kept] : isOk(reply) ? reply.context : undefined
}

/** Departments with their persons, some hundred kilobytes: once for the page, and again after a failure. */
export function loadPersonTree(): void {
  if (!roots.value) loading ??= load().finally(() => void (loading = undefined))
}

/** For the full-screen picker: a person in two departments is two nodes. */
export const pickerTree = computed(() => roots.value && toTree(roots.value, 'index', [1]))
/** For the chooser of one person. */
export const chooserTree = computed(() => roots.value && toTree(roots.value, 'i_id'))
