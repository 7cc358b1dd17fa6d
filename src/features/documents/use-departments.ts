import { type ShallowRef, shallowRef } from 'vue'
import { DocumentApi } from '@/clients/erp/document'
import { answered } from '@/clients/erp/request'
import { readHostCache } from '@/clients/host/cache'
import { describle, isOk } from '@/clients/reply'
import { untilItComes } from '@/shell/missing'
import { listOf } from '@/utils/list-of'
import type { TreeNode } from '@/widgets/tree/tree-index'
import { treeOf } from './document-filter'

/** The company's departments: as the phone app keeps them, else from the service. */
export function useDepartments(): ShallowRef<TreeNode | undefined> {
  const tree = shallowRef<TreeNode>()
  untilItComes(async () => {
    const kept = treeOf(listOf(await readHostCache('ERP_DeptTree')))
    tree.value ??= kept
    if (tree.value) return true
    const reply = await answered(DocumentApi['OrganizationManager/GetDeptTree']())
    if (isOk(reply)) tree.value ??= treeOf(listOf(reply.context))
    return isOk(reply) || describle(reply)
  })
  return tree
}
