import companyShow from '@/widgets/tree/companyShow.vue'
import getUserTree from '@/widgets/tree/get-user-tree.vue'
import LineCascader from '@/widgets/tree/LineCascader.vue'
import LineTree from '@/widgets/tree/LineTree.vue'
import MapSelect from '@/widgets/tree/MapSelect.vue'
import PersonMapSelect from '@/widgets/tree/PersonMapSelect.vue'
import SelectedCar from '@/widgets/tree/SelectedCar.vue'
import SelectTree from '@/widgets/tree/SelectTree.vue'
import selected from '@/widgets/tree/selected.vue'
import { toTree } from '@/widgets/tree/to-tree.ts'
import type { TreeNode } from '@/widgets/tree/tree-index.ts'
import { departmentTree, lineTree, vehicleTree } from '../company/trees.ts'
import type { Entries } from './entry.ts'

const vehicles = vehicleTree()
const lines = lineTree()
const [persons] = toTree(departmentTree(true), 'index')
const members = ['王建国', '李秀英', '<b>陈静</b>'].map((name, id) => ({ id, name }))
/** Names as long as companies give them, groups one inside the other, and thousands of ends. */
const name = '清江市城乡公共交通集团有限公司第三分公司新能源车辆保障大队'
const end = (at: number) => ({ id: `e${at}`, name: `${name}${at}号`, type: 0, user: true })
const large = [1, 2, 3, 4].reduce<TreeNode>(
  (below, id) => ({ id, name: `${name}${id}`, type: 1, user: false, children: [below, { ...end(id), id: `${id}` }] }),
  { id: 0, name: '全体人员', type: 1, user: false, children: Array.from({ length: 20_000 }, (_, at) => end(at)) },
)
const without = (names: string[]) => Object.fromEntries(names.map((name) => [name, undefined]))

export const trees: Entries = {
  companyShow: { widget: companyShow, cases: { 车辆: { options: vehicles.children, types: 'carData' }, 空: {} } },
  LineCascader: {
    widget: LineCascader,
    cases: {
      线路: { lineTreeData: lines, DataType: 'lineData' },
      车辆: { lineTreeData: vehicles, DataType: 'carData' },
      未到: { lineTreeData: {}, DataType: 'carData' },
      大: { lineTreeData: large, DataType: 'carData' },
    },
  },
  LineTree: { widget: LineTree, cases: { 线路: { dataList: [lines], selectTreeData: lines } } },
  SelectTree: {
    widget: SelectTree,
    cases: {
      人员: { dataList: [persons], selectTreeData: persons },
      车辆: { dataList: [vehicles], selectTreeData: vehicles, naviTitle: '车辆选择' },
      空: without(['dataList', 'selectTreeData']),
    },
  },
  MapSelect: {
    widget: MapSelect,
    cases: { 车辆: { lineTreeData: vehicles }, 线路: { lineTreeData: lines, lineData: 'lineData' }, 大: { lineTreeData: large }, 空: {} },
  },
  PersonMapSelect: {
    widget: PersonMapSelect,
    cases: { 人员: { lineTreeData: persons, saveArrList: [] }, 大: { lineTreeData: large, saveArrList: [] } },
  },
  selected: { widget: selected, cases: { 人员: { selectedList: members.map((item) => ({ ...item, showIcon: 0 })) }, 空: {} } },
  SelectedCar: {
    widget: SelectedCar,
    cases: {
      车辆: { selectedList: members.map((item) => ({ ...item, showIcon: 1 })) },
      大: { selectedList: Array.from({ length: 3000 }, (_, at) => ({ ...end(at), showIcon: 1 })) },
    },
  },
  'get-user-tree': { widget: getUserTree, cases: { 多选: {}, 单选: { single: true } } },
}
