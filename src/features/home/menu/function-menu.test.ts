import { expect, test } from 'vitest'
import { groupsOf, type MenuRule } from './function-menu'

const rule: MenuRule = { by: 'code', root: 1, barred: 40, after: 30, barredEnds: true, skipped: [60] }
/** Groups by code; one without functions has no list of them. */
const menu = (...codes: (number | string)[]) => [
  { code: 1, name: 'an older root', children: [{ code: 99, name: '99', children: [] }] },
  { code: '1', name: 'root', children: codes.map((code) => ({ code, name: `${code}`, children: code === 70 ? null : [] })) },
]

test.each([
  ['a barred group ends the menu', {}, [10, 30, 20, '40', 50], ['10', '30', '20']],
  ['a barred group that comes too early is an ordinary one', {}, [40, 30, 50], ['40', '30', '50']],
  ['a barred group can be left out alone', { barredEnds: false }, [30, 40, 50], ['30', '50']],
  ['groups of other kinds and those without a list are left out', {}, [60, 70, 10], ['10']],
] as const)('%s', (_, change, codes, names) => {
  expect(groupsOf(menu(...codes), { ...rule, ...change }, 7).map(({ type_name }) => type_name)).toEqual(names)
})

test('a function is kept with its user, its group and the screen that it opens', () => {
  const tree = [{ id: 5, name: '', children: [{ id: 6, name: '运营管理', children: [{ id: 8, name: '事故管理', link_url: 'accident' }] }] }]
  expect(groupsOf(tree, { ...rule, by: 'id', root: 5 }, 7)[0]?.child).toEqual([
    { id: 8, enable: 1, user_id: 7, name: '事故管理', paths: '', jump_url: 'accident', type_name: '运营管理' },
  ])
})
