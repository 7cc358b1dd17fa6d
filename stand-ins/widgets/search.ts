import ChoicePanel from '@/widgets/search/ChoicePanel.vue'
import departmentList from '@/widgets/search/departmentList.vue'
import FormSearchList from '@/widgets/search/FormSearchList.vue'
import PagedSearchList from '@/widgets/search/PagedSearchList.vue'
import SearchBar from '@/widgets/search/SearchBar.vue'
import SearchListTwo from '@/widgets/search/SearchListTwo.vue'
import Setting from '@/widgets/search/Setting.vue'
import searchPage from '@/widgets/search/searchPage.vue'
import VehicleSearchList from '@/widgets/search/VehicleSearchList.vue'
import { departments } from '../company/departments.ts'
import { lines } from '../company/lines.ts'
import { staff } from '../company/people.ts'
import { vehicles } from '../company/vehicles.ts'
import type { Entries } from './entry.ts'

const cars = vehicles.map(({ id, selfNumber, plate }) => ({ id, v_num: selfNumber, lp_num: plate, vehicle_code: plate }))
const persons = staff.map(({ id, name, driverId }) => ({ id, name, is_driver: driverId ? 1 : 0 }))
const groups = [
  { c_name: '行车安全', children: ['闯红灯', '超速行驶', '行车中使用手机'].map((c_name, i_id) => ({ i_id, c_name })) },
  { c_name: '服务质量', children: [{ i_id: 9, c_name: '甩站' }] },
]
/** Names as long as companies give them, by the thousand. */
const many = Array.from({ length: 3000 }, (_, id) => ({
  id,
  name: `清江市城乡公共交通集团有限公司第三分公司新能源车辆保障大队${id}`,
  c_name: `未按规定使用安全带且经提醒后仍不改正${id}`,
}))
const zr = ['有责', '无责', '同责', '主责'].map((c_name, at) => ({ c_code: String(at + 1), c_name }))
const choices = [{ field: 'state', title: '审批状态', options: ['全部', '审批中', '已通过', '已拒绝'] }]

export const search: Entries = {
  SearchBar: { widget: SearchBar, cases: { 有字: { newArr: persons, title: '点击搜索' }, 无字: { newArr: persons } } },
  searchPage: { widget: searchPage, cases: { 人员: { searchList: persons }, 大: { searchList: many } } },
  VehicleSearchList: { widget: VehicleSearchList, cases: { 车辆: { searchList: cars }, 空: {} } },
  FormSearchList: {
    widget: FormSearchList,
    cases: { 车牌: { searchList: cars }, 驾驶员: { searchList: persons, mode: 'driver' }, 大: { searchList: many, mode: 'user' } },
  },
  PagedSearchList: {
    widget: PagedSearchList,
    cases: { 自编号: { searchList: cars, types: 1 }, 线路: { lineListArr: lines, types: 3 } },
  },
  departmentList: {
    widget: departmentList,
    cases: { 部门: { searchList: departments.map(({ id, name }) => ({ i_id: id, c_name: name })), mode: 'duty' }, 空: {} },
  },
  SearchListTwo: {
    widget: SearchListTwo,
    cases: { 处罚依据: { searchList: groups }, 大: { searchList: [{ c_name: '行车安全', children: many.slice(0, 50) }] }, 空: {} },
  },
  ChoicePanel: {
    widget: ChoicePanel,
    cases: { 标签: { groups: choices, chosen: { state: '全部' } }, 行: { groups: choices, chosen: { state: '全部' }, lines: true } },
  },
  Setting: {
    widget: Setting,
    cases: {
      事故责任: { dictionarieType: [{ name: '事故责任', item: zr }] },
      大: { dictionarieType: [{ name: '违规来源', item: many.slice(0, 50).map(({ id, c_name }) => ({ c_code: String(id), c_name })) }] },
    },
  },
}
