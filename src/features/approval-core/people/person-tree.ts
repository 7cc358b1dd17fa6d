import { shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { DeptTreeNode } from '@/clients/erp/types'
import { readHostCache } from '@/clients/host/cache'
import { isOk } from '@/clients/reply'

/** A phone app that keeps no tree, or isn't there, holds nobody up longer than this. */
const HOST_MS = 300

/** The tree's roots once they are here. */
export const personTree = shallowRef<readonly DeptTreeNode[]>()
let loading: Promise<void> | undefined

async function load(): Promise<void> {
  const late = new Promise<undefined>((resolve) => setTimeout(resolve, HOST_MS))
  const kept = await Promise.race([readHostCache('ERP_PersonTree'), late])
  const reply = kept ? undefined : await answered(FlowFormApi['DataBase/GetDeptEmpTree']({ is_contain_emp: true, show_all: true }))
  personTree.value = kept ? [kept] : isOk(reply) ? reply.context : undefined
}

/** Departments with their persons, some hundred kilobytes: once for the page, and again after a failure. */
export function loadPersonTree(): Promise<void> {
  if (personTree.value) return Promise.resolve()
  loading ??= load().finally(() => void (loading = undefined))
  return loading
}
