import type { ApprovalFormGroup } from '@/clients/erp/flow-list'
import type { FunctionGroup, MenuNode } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import { listOf } from '@/utils/list-of'

/** The forms that have a screen here, each as it is kept among the user's own functions. */
export const startableForms = (groups: readonly ApprovalFormGroup[]): FunctionGroup[] =>
  groups
    .filter(({ form_count }) => form_count > 0)
    .map(({ c_type_name, form_classify_list }) => ({
      type_name: c_type_name,
      child: listOf(form_classify_list)
        .filter(({ jump_url }) => jump_url != null)
        .map(({ c_form_name, logo_url, logo_color, jump_url, section_name }) => ({
          name: c_form_name,
          paths: logo_url,
          jump_url: jump_url ?? '',
          type_name: section_name,
          logo_color: logo_color || null,
        })),
    }))
    .filter(({ child }) => child.length)

/** The menu's group of approvals, which can be searched. */
export function approvalMenu(menu: readonly MenuNode[]): MenuNode | undefined {
  const last = (nodes: readonly MenuNode[], code: number) => nodes.filter((node) => sameId(node.code, code)).pop()
  return last(listOf(last(menu, 13000000)?.children), 13020000)
}
