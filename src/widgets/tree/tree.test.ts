import { expect, test } from 'vitest'
import { tickList } from './marks'
import { useSelection } from './selection'
import { toTree } from './to-tree'
import { countUnder, indexTree, type TreeNode } from './tree-index'
import { type TreePickerOptions, useTreePicker } from './tree-picker'

/** As the service sends it: the names hold the words that stand for keys, and a person has the number of a department. */
const company = {
  i_id: 1,
  index: '1',
  c_name: '公司 index',
  type: 1,
  children: [
    {
      i_id: 2,
      index: '2',
      c_name: 'c_name 车队',
      type: 1,
      parent_id: 1,
      children: [
        { i_id: 7, index: '2_7', c_name: '王一', type: 0, parent_id: 2, children: [] },
        { i_id: 3, index: '2_3', c_name: '王二', type: 0, parent_id: 2, children: [] },
        {
          i_id: 4,
          index: '4',
          c_name: '班组',
          type: 1,
          parent_id: 2,
          children: [{ i_id: 9, index: '4_9', c_name: '<b>王三</b>', type: null, parent_id: 4 }],
        },
      ],
    },
    { i_id: 3, index: '3', c_name: '空部门', type: 1, parent_id: 1, children: null },
  ],
}
const tree = toTree(company, 'index', [1])
const names = (nodes: readonly { name?: string }[]) => nodes.map(({ name }) => name)
const find = (name: string) => indexTree(tree).nodes.find((node) => node.name === name) as TreeNode

test('keys are renamed, never words in names', () => {
  expect(names(indexTree(tree).nodes)).toEqual(['公司 index', 'c_name 车队', '王一', '王二', '班组', '<b>王三</b>', '空部门'])
  expect(find('王二')).toMatchObject({ id: '2_3', i_id: 3, user: true, parent_id: 2 })
  expect(find('班组')).toMatchObject({ id: '4', user: false })
})

test('where a service leaves out the parents, they are filled in', () => {
  const [root] = toTree([{ i_id: 5, c_name: '公司', children: [{ i_id: 6, c_name: '1路', children: [{ i_id: 8 }] }] }], 'i_id')
  expect([root?.parent_id, root?.children?.[0]?.parent_id, root?.children?.[0]?.children?.[0]?.parent_id]).toEqual([0, 5, 6])
})

test.each<[unknown, number]>([
  [null, 0],
  ['缺少', 0],
  [[null, { i_id: 1, children: '无' }], 1],
])('a broken tree %j has %i nodes', (raw, count) => {
  expect(indexTree(toTree(raw, 'i_id')).nodes).toHaveLength(count)
  expect(indexTree({} as TreeNode).nodes).toEqual([])
})

test('an index knows what lies beneath and above', () => {
  const leaves = indexTree(tree)
  expect(names(leaves.items)).toEqual(['王一', '王二', '<b>王三</b>', '空部门'])
  expect(names(leaves.itemsUnder(find('c_name 车队')))).toEqual(['王一', '王二', '<b>王三</b>'])
  expect(names(leaves.itemsUnder(find('王二')))).toEqual(['王二'])
  expect(leaves.parent(find('王二'))).toBe(find('c_name 车队'))
  expect([countUnder(find('公司 index')), countUnder(find('空部门'))]).toEqual([4, 0])
  expect(names(indexTree(tree, 'users').items)).toEqual(['王一', '王二', '<b>王三</b>'])
})

test('a selection keeps the order of choosing and each id once', () => {
  const selection = useSelection([{ id: 3 }, { id: '1' }])
  selection.add([{ id: 1 }, { id: 2 }])
  expect(selection.list).toEqual([{ id: 3 }, { id: '1' }, { id: 2 }])
  selection.remove([{ id: '3' }])
  expect([selection.size, selection.has(3), selection.has('2')]).toEqual([2, false, true])
})

test.each([
  [1, '班组'],
  [2, 'c_name 车队,班组'],
  [Number.POSITIVE_INFINITY, '公司 index,c_name 车队,班组'],
])('up to %s levels above something chosen show ticked', (levels, groups) => {
  const ticks = tickList(indexTree(tree), useSelection([{ id: '4_9' }]), levels).filter(({ showIcon }) => showIcon)
  expect(names(ticks).join()).toBe(`${groups},<b>王三</b>`)
})

const open = (options: Partial<TreePickerOptions>, chosen: TreeNode[] = []) =>
  useTreePicker(tree, chosen, { label: 'name', children: 'children', multiple: true, ...options })

test('a tick on a group chooses the items beneath it, with their way there', () => {
  const picker = open({ checkStrictly: true }, [{ id: 99, name: '外人' }])
  picker.openGroup(find('公司 index'))
  picker.tick(find('c_name 车队'))
  expect(names(picker.selection.list)).toEqual(['外人', '王一', '王二', '<b>王三</b>'])
  expect(picker.selection.list[3]?.path?.map(({ id, children }) => [id, children])).toEqual(
    [['1'], ['2'], ['4']].map(([id]) => [id, undefined]),
  )
  expect(picker.mark(find('公司 index'))).toBe('on')

  picker.tick(find('王二'))
  expect([picker.mark(find('公司 index')), picker.mark(find('班组')), picker.mark(find('空部门'))]).toEqual(['half', 'on', 'off'])
  picker.tick(find('公司 index'))
  expect(names(picker.selection.list)).toEqual(['外人'])
  picker.tick(find('空部门'))
  expect(picker.selection.size).toBe(1)
})

test.each<[Partial<TreePickerOptions>, string[], string[]]>([
  [{}, ['班组', '王一'], ['班组', '王一']],
  [{}, ['班组', '王一', '班组'], ['王一']],
  [{ multiple: false }, ['王一', '班组'], ['班组']],
  [{ multiple: false, nodes: true }, ['王一', '班组'], ['王一']],
])('with %j, ticks on %j choose %j', (options, ticks, chosen) => {
  const picker = open(options)
  for (const name of ticks) picker.tick(find(name))
  expect(names(picker.selection.list)).toEqual(chosen)
})

test('a single choice opens where it stands', () => {
  const picker = open({ multiple: false }, [{ id: '4_9' }, { id: '2_7' }])
  expect(names(picker.levels.value)).toEqual(['全部', '公司 index', 'c_name 车队', '班组'])
  expect(picker.mark(find('王一'))).toBe('off')
})
