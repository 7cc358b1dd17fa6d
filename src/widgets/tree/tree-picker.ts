import { computed } from 'vue'
import type { Mark } from '../lists/TickMark.vue'
import { levelOf, useLevels } from './levels'
import { useSelection } from './selection'
import { type Id, indexTree, type TreeNode } from './tree-index'

/** How `/quorelUser` lets the user choose. */
export interface TreePickerOptions {
  /** The field shown and searched. */
  label: string
  children: string
  /** Any number of nodes, or one. */
  multiple: boolean
  /** Several: a tick on a group chooses every item beneath it in its place. */
  checkStrictly?: boolean
  /** One: only an item can be chosen. */
  nodes?: boolean
}

/** A chosen node with the groups that led to it. */
export type PickedNode = TreeNode & { path?: Partial<TreeNode>[] }

const withoutChildren = ({ children, ...fields }: TreeNode): Partial<TreeNode> => fields

export function useTreePicker(roots: readonly TreeNode[], checkList: readonly PickedNode[], options: TreePickerOptions) {
  const tree = indexTree(roots, 'users')
  const selection = useSelection(checkList)
  const label = (node: TreeNode) => String((node as unknown as Record<string, unknown>)[options.label] ?? '')
  const level = (node: TreeNode) => levelOf(node, label(node))
  const levels = useLevels({ name: '全部', rows: roots })

  const isFirst = (id: Id) => selection.size > 0 && String(selection.list[0]?.id) === String(id)
  const isGroupOfItems = (node: TreeNode) => options.checkStrictly === true && !node.user

  // One choice: the picker opens where it stands.
  const chosen = options.multiple ? undefined : tree.nodes.find((node) => isFirst(node.id))
  const above: TreeNode[] = []
  for (let group = chosen && tree.parent(chosen); group; group = tree.parent(group)) above.unshift(group)
  for (const group of above) levels.open(level(group))

  /** How many items are chosen before each place: what a group holds is then one subtraction, however large it is. */
  const chosenBefore = computed(() => {
    let count = 0
    return [0, ...tree.items.map((item) => (selection.has(item.id) ? ++count : count))]
  })

  /** Nothing for a row that can't be chosen. */
  function mark(node: TreeNode): Mark | undefined {
    if (!options.multiple) {
      if (options.nodes && !node.user) return undefined
      return isFirst(node.id) ? 'on' : 'off'
    }
    if (!isGroupOfItems(node)) return selection.has(node.id) ? 'on' : 'off'
    const [first, end] = tree.span(node)
    const count = (chosenBefore.value[end] ?? 0) - (chosenBefore.value[first] ?? 0)
    if (count) return count === end - first ? 'on' : 'half'
    // A group that the caller itself had in its list; persons and groups may share a number.
    return selection.get(node.id)?.user === false ? 'on' : 'off'
  }

  const opened = () => levels.levels.value.map(({ group }) => group).filter((group) => group !== undefined)

  /** The items beneath a ticked group, each with its way there. Those of one group share it. */
  function picked(group: TreeNode): PickedNode[] {
    const { id, name, user } = group
    const paths = new Map([[group, [...opened().map(withoutChildren), { id, name, user }]]])
    const pathTo = (node: TreeNode): Partial<TreeNode>[] => {
      const known = paths.get(node)
      if (known) return known
      const parent = tree.parent(node)
      const path = [...(parent ? pathTo(parent) : []), withoutChildren(node)]
      paths.set(node, path)
      return path
    }
    return tree.itemsUnder(group).map((item) => ({ ...item, path: pathTo(tree.parent(item) ?? group) }))
  }

  function tick(node: TreeNode) {
    const one = () => [{ ...node, path: opened().map(withoutChildren) }]
    const state = mark(node)
    if (!state) return
    if (!options.multiple) selection.replace(one())
    else if (isGroupOfItems(node)) state === 'off' ? selection.add(picked(node)) : selection.remove(tree.itemsUnder(node))
    else state === 'off' ? selection.add(one()) : selection.remove([node])
  }

  return {
    ...levels,
    selection,
    label,
    mark,
    tick,
    openGroup: (node: TreeNode) => levels.open(level(node)),
    search: (text: string) => tree.nodes.filter((node) => label(node).includes(text)),
  }
}
