/*
 * Builds a fixed stock of materials from the short texts in `KINDS`, then answers where a material
 * lies and what was handed out for a repair order. Everything is computed from ids and positions,
 * so the same question gets the same answer.
 */
import { momentText } from './trips.ts'

/** Categories of materials with what belongs to each: name, specification, unit. */
const KINDS: Record<string, string> = {
  发动机配件: '机油滤清器/JX0810/个 空气滤清器/K2036/个 皮带/8PK-1240/条',
  底盘配件: '刹车片/FMSI-D1060/副 减震器/QJ-6105/支 轮胎/275-70R22.5/条',
  电气配件: '蓄电池/6-QW-180/块 前照灯/LED-24V/只 保险丝//盒',
  车身配件: '后视镜/左侧/只 车门胶条/6米/条 玻璃胶/590ml/支',
}

/**
 * Ids follow the order of the keys in `KINDS`; moving a category renumbers its materials.
 */
export const materialGroups = Object.keys(KINDS).map((name, at) => ({ id: at + 1, name, children: [] }))

const SIZES = ['标准型', '加强型', '原厂']
/** Three makes of each: enough for several pages. */
export const materials = materialGroups.flatMap((group) =>
  (KINDS[group.name] ?? '').split(' ').flatMap((entry, at) => {
    // An empty middle part, as in '保险丝//盒', leaves the specification empty.
    const [name = '', specification = '', measure_unit_name = ''] = entry.split('/')
    // Group 1, entry 1, make 2 gives id 3112, code 'WL112A', count 18.5 and price 86.
    return SIZES.map((size, make) => ({
      id: 3000 + group.id * 100 + at * 10 + make,
      code: `WL${group.id}${at}${make}A`,
      name: make ? `${name}(${size})` : name,
      specification,
      measure_unit_name,
      main_id: group.id,
      main_name: group.name,
      count: ((group.id * 7 + at * 5 + make * 3) % 40) + (at === 1 ? 0.5 : 0),
      price: 15 + at * 60 + make * 5.5,
      vehicle_kind_names: make ? '纯电动 10.5 米' : '纯电动 10.5 米,混合动力 12 米',
    }))
  }),
)

const place = (house_name: string, provider_name: string, position: string | null) => ({ house_name, provider_name, position })
/**
 * Id 3112 gets three places, 3111 one.
 */
export const stockPlaces = (materialId: unknown) =>
  Number(materialId) % 3
    ? [place('中心仓库', '江南汽配', 'A-03-2'), place('中心仓库', '江南汽配', 'A-03-5'), place('城东分库', '江南汽配', null)]
    : [place('中心仓库', '远通客车配件', 'B-01-1')]

/** What was handed out for an order: nothing for every third one. */
export function issuesFor(order: { id: number; work_code: string; began: number }) {
  // Picks materials 15 places apart: order 1 gets those at 14 and 29.
  const chosen = order.id % 3 ? materials.filter((_, at) => (at + order.id) % 15 === 0) : []
  return chosen.map(({ name, price }, at) => ({
    leave_num: `CK${order.work_code.slice(2)}${at + 1}`,
    leave_date: momentText(order.began + 3_600_000),
    material_name: name,
    count: at + 1,
    price,
    total_price: price * (at + 1),
    house_name: '中心仓库',
    pick_name: '何军',
  }))
}
