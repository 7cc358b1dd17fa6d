import { type ShallowRef, shallowRef } from 'vue'
import { DocumentApi } from '@/clients/erp/document'
import { answered } from '@/clients/erp/request'
import { readHostCache } from '@/clients/host/cache'
import { listOf } from '@/utils/list-of'
import type { TreeNode } from '@/widgets/tree/tree-index'
import { treeOf } from './document-filter'

/** The company's departments: as the phone app keeps them, else from the service. */
export function useDepartments(): ShallowRef<TreeNode | undefined> {
  const tree = shallowRef<TreeNode>()
  async function load() {
    tree.value = treeOf(listOf(await readHostCache('ERP_DeptTree')))
    tree.value ??= treeOf(listOf((await answered(DocumentApi['OrganizationManager/GetDeptTree']()))?.context))
  }
  void load()
  return tree
}
