import { afterEach, expect, test, vi } from 'vitest'
import { RepairRecordApi } from '@/clients/erp/repair-record'
import { holdQuickTaps } from '@/shell/quick-taps'
import { troubles } from '../../../stand-ins/answers'
import { vehicleRecords } from '../../../stand-ins/company/records'
import { namedOrder, orders } from '../../../stand-ins/company/repairs'
import { erpAnswers } from '../../../stand-ins/erp'
import { choosePicture } from '../../../tests/screens/choose'
import {
  closeApp,
  deed,
  enter,
  find,
  fromHost,
  holds,
  hostCalls,
  isThere,
  openApp,
  screenText,
  sees,
  sent,
  tap,
  tapTwice,
} from '../../../tests/screens/harness'
import { heldBack } from '../../../tests/screens/held-back'

afterEach(closeApp)
/** Of a user who may do everything. */
const funcs = ['add', 'edit', 'del', 'inventory'].map((key) => ({ key }))
const rights = { 13010090: { funcs }, 13060030: { funcs }, 13060020: { funcs } }
const kept: Record<string, unknown> = { setsidebarMain: rights, ERP_CarList: vehicleRecords() }
const host = { native_GetAPPInfo: (key: string) => kept[key] ?? '' }

test('a report goes from the form over its inspection to a work order', async () => {
  holdQuickTaps(await openApp('/Warranty', { person: 'wang', host }))
  await sees('报修时间:')
  await tap('添加')
  await holds('报修人', '王建国')
  // A tap before the vehicles are there only asks for them again.
  await expect.poll(() => find('自编号:1003') ?? find('自编号')?.click()).toBeTruthy()
  await tap('自编号:1003')
  await tap('报修类别')
  await sees('小修')
  await tap('确认')
  await tap('报修地点')
  await sees('中心维修车间')
  await tap('确认')
  await enter('报修描述', '前门打不开')

  const add = { name: 'MaintRepairRecord/Add', times: 1 } as const
  troubles.push({ ...add, kind: 'broken' }, { ...add, kind: 'refused', text: '车间已满' })
  await tap('保存')
  await tap('确定')
  await sees('网络异常')
  await tap('保存')
  await sees('是否确认保存?')
  // The question that follows has its "确认" in the same place.
  await tapTwice(find('确定'), '没有收到结果')
  expect(isThere('没有收到结果')).toBe(true)
  expect(sent('MaintRepairRecord/Add')).toHaveLength(1)
  await tap('确认')
  await sees('车间已满')
  await holds('车牌号', '赣C·01003D')
  await tap('保存')
  await tap('确定')
  await sees('上传成功')
  await expect.poll(screenText).toContain('前门打不开')
  expect(sent('MaintRepairRecord/Add')).toHaveLength(3)
  expect(hostCalls.map(({ name }) => name)).toContain('native_Warranty')

  await tap('前门打不开')
  await holds('报修描述', '前门打不开')
  await tap('检验')
  await sees('检验不通过')
  // The back key only closes the question: it is no answer.
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('检验不通过')
  expect(sent('MaintRepairRecord/Check')).toEqual([])
  troubles.push({ name: 'MaintRepairRecord/Check', kind: 'broken', times: 1 })
  await tap('检验')
  await tap('检验通过')
  await sees('网络异常')
  await tap('检验')
  await tap('检验通过')
  await sees('没有收到结果')
  await tap('确认')
  const context = { state: 1, check_id: 1001, check_describe: null }
  await expect.poll(() => sent('MaintRepairRecord/Check')).toMatchObject([{ context }, { context }])

  await openApp('/repair-order', { person: 'wang', host })
  await sees('待派工')
  expect(sent('MaintRepairOrder/GetByPage')).toMatchObject([
    { work_code: null, type_child: null, maint_depts: [], date_type: 1, page_index: 1, page_size: 10 },
  ])
})

test('a refused piece of work stays in the form; a stored one shows in its order', async () => {
  await openApp('/repair-order', { person: 'wang', host })
  await tap('待派工')
  await tap('派工记录')
  await sees('暂无数据')
  await tap('新增派工')
  await tap('维修人员')
  await sees('请先选择维修班组')
  await tap('项目名称')
  await tap('XM12-更换皮带')
  await tap('维修班组')
  await expect.poll(() => document.querySelector('.van-picker-column__item')).toBeTruthy()
  await tap('确认')
  troubles.push({ name: 'AddToOrderItem', kind: 'refused', text: '工单已关闭', times: 1 })
  await tap('保存')
  await sees('工单已关闭')
  await holds('项目名称', '更换皮带')
  troubles.push({ name: 'AddToOrderItem', kind: 'broken', times: 1 })
  await tap('保存')
  await sees('网络异常')
  await tap('保存')
  await sees('没有收到结果')
  await tap('确认')
  await sees('新增派工')
  await sees('工时费(元)： 120.1')
  expect(sent('MaintRepairOrder/AddToOrderItem')).toHaveLength(3)
})

test('a stored half piece of work stays a half when its fee is corrected', async () => {
  const order = orders.map(namedOrder).findLast(({ maint_dept }) => maint_dept === 16)
  const piece = { item_id: 31, shop_id: 1, person_id: '', count: 0.5, actual_hours: 0.25, actual_fee: 20 }
  orders.find(({ id }) => id === order?.id)?.items.push({ id: 999, order_id: order?.id, ...piece })
  await openApp('/repair-order', { person: 'wang', host })
  await tap(String(order?.repair_time))
  await tap('派工记录')
  await deed('更换蓄电池', '编辑')
  await enter('实际费用', '25')
  await tap('保存')
  await expect.poll(() => sent('MaintRepairOrder/UpdateOrderItem')).toMatchObject([{ context: { ...piece, actual_fee: '25' } }])
})

test('only the chosen team’s persons are offered, and work stored after the back key shows in its order', async () => {
  const order = orders.map(namedOrder).findLast(({ maint_dept }) => maint_dept === 16)
  await openApp('/repair-order', { person: 'wang', host })
  await tap(String(order?.repair_time))
  await tap('派工记录')
  await tap('新增派工')
  const offered = () => {
    const items = [...document.querySelectorAll('.van-picker-column__item')].filter((item) => item.getClientRects().length)
    return items.map(({ textContent }) => textContent).join()
  }
  async function turn(field: string, entries: string, entry: string) {
    await expect.poll(offered).toBe('') // The wheel before has gone.
    await tap(field)
    await expect.poll(offered).toBe(entries)
    await tap(entry)
    await tap('确认')
    await holds(field, entry)
  }
  await turn('维修班组', '机修一班,电工班', '机修一班')
  await turn('维修人员', '何军,马超', '何军')
  troubles.push({ name: 'FlowRecord/GetPerson', kind: 'broken', times: 1 })
  await turn('维修班组', '机修一班,电工班', '电工班')
  await expect.poll(() => sent('FlowRecord/GetPerson').at(-1)).toMatchObject({ shop_id: '2' })
  await turn('维修人员', '马超', '马超')

  await tap('项目名称')
  await tap('XM11-更换机油机滤')
  const store = heldBack(erpAnswers, 'MaintRepairOrder/AddToOrderItem')
  await tap('保存')
  fromHost('clickBack')
  await sees('新增派工')
  expect(screenText()).not.toContain('更换机油机滤')
  store()
  await sees('维修项目： 更换机油机滤')
})

test('a material is found by what one types, and shows where it lies, or why nobody knows', async () => {
  await openApp('/material-list', { person: 'wang', host })
  await tap('点击选择物料')
  await enter('搜索', 'jx08')
  troubles.push({ name: 'TimerHouse/GetByPage', kind: 'refused', text: '仓库盘点中', times: 1 })
  await tap('WL100A-机油滤清器-JX0810')
  await sees('仓库盘点中')
  expect(screenText()).toContain('所在仓库 --')
  await tap('重新加载')
  await sees('中心仓库')
  await sees('*涉及隐私不予展示*')
})

test('materials that got lost are asked for again by whoever types', async () => {
  await openApp('/material-list', { person: 'wang', host })
  await sees('即时库存')
  troubles.push({ name: 'Material/GetByPage', kind: 'refused', text: '仓库盘点中', times: 1 })
  await tap('点击选择物料')
  await sees('仓库盘点中')
  await enter('搜索', 'jx08')
  await sees('WL100A-机油滤清器-JX0810')
})

test('the manager’s stock list is narrowed to the material found', async () => {
  await openApp('/material-list', { edition: 'manager', person: 'chen' })
  await tap('点击选择物料')
  // The stock below the search names its categories too.
  await expect.poll(() => find('底盘配件')?.closest('nav')).toBeTruthy()
  await tap('底盘配件')
  await tap('WL200A-刹车片')
  await expect.poll(() => sent('Material/GetByPage').at(-1)).toMatchObject({ id: 3200, page_index: 1 })
})

test('a photo on its way keeps a corrected report back; a refusal is told and loses nothing', async () => {
  // The only workshop left is none of those that stored reports name.
  vi.spyOn(RepairRecordApi, 'FlowRecord/GetDepartment').mockResolvedValueOnce({
    head: { result: '200', describle: '' },
    context: [{ id: 18, name: '新车间' }],
  })
  await openApp('/Warranty', { edition: 'manager', person: 'chen' })
  await tap('未检验')
  await expect.poll(() => sent('MaintRepairRecord/GetByPage').at(-1)).toMatchObject({ check_state: '0' })
  await tap('报修时间:')
  await tap('编辑')
  await sees('上传图片')
  troubles.push({ name: 'UploadPicture', kind: 'late', value: 800 })
  choosePicture('车门.png')
  await tap('保存')
  await sees('数据加载中，请稍后')
  await sees('上传成功')
  expect(sent('MaintRepairRecord/Update')).toEqual([])

  troubles.push({ name: 'MaintRepairRecord/Update', kind: 'refused', text: '车间已满', times: 1 })
  await tap('保存')
  await sees('车间已满')
  await tap('保存')
  await sees('编辑成功')
  const context = { imgs: [expect.stringContaining('png')], repair_address_id: expect.toSatisfy((id) => id !== 18) }
  expect(sent('MaintRepairRecord/Update')).toMatchObject([{ context }, { context }])
  // The list shows the same tab again.
  await expect.poll(screenText).toContain('报修时间:')
  await expect.poll(() => sent('MaintRepairRecord/GetByPage').at(-1)).toMatchObject({ check_state: '0', page_index: 1 })
})
