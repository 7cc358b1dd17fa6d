import { afterEach, expect, test } from 'vitest'
import { troubles } from '../../../stand-ins/answers'
import { vehicleRecords } from '../../../stand-ins/company/records'
import { erpAnswers } from '../../../stand-ins/erp'
import { askAs } from '../../../tests/screens/file-form'
import { closeApp, enter, find, fromHost, holds, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import { heldBack, lostOnItsWay } from '../../../tests/screens/held-back'

afterEach(closeApp)

const today = new Date()
const month = `${today.getFullYear()}-${String(today.getMonth() + 1).padStart(2, '0')}`
const funcs = ['add', 'edit', 'del'].map((key) => ({ key }))
/** The phone app's lists: it knows vehicles of every fuel. */
const host = {
  native_GetAPPInfo: (key: string) =>
    ({ setsidebarMain: { 13010120: { funcs } }, ERP_CarList: vehicleRecords(), ERP_LineList: [{ id: 7, name: '夜班线' }] })[key] ?? '',
}
const bodies = () => sent('VehicleOilRecord/AddOrEdit') as { context: object }[]

test('a month of fuel is recorded, corrected and deleted', async () => {
  await openApp('/theGasoline', { person: 'wang', host })
  await sees('总数:8')
  await tap('添加')
  await tap('保存')
  await sees('请将必填项填写完整')
  await tap('自编号')
  await enter('搜索', '1002')
  await tap('自编号:1002')
  await holds('车牌号', '赣C·01002D')
  await holds('线路', '1路')
  await tap('线路')
  await tap('夜班线')
  await enter('油耗（L）', '0')
  const save = find('保存')
  save?.click()
  save?.click()
  await sees('总数:9')
  expect(bodies()).toMatchObject([{ context: { line_id: 7, value: '0', oil_date: `${month}-01`, remark: '' } }])

  await tap('编辑')
  await holds('车牌号', '赣C·01304D')
  await holds('油耗月份', month)
  await enter('油耗（L）', '88.5')
  await tap('完成')
  await sees('88.5')
  expect(bodies()[1]?.context).toMatchObject({ id: expect.any(Number), value: '88.5', oil_date: `${month}-01` })

  await tap('删除')
  await tap('确定')
  await sees('总数:8')
  expect(screenText()).not.toContain('88.5')
})

test('a refused record keeps what was entered, and one that got lost goes out again only when the user wants it to', async () => {
  await openApp('/add-theGasoline', { person: 'wang', troubles: [{ name: 'GetCarInfo', kind: 'refused', text: '车辆信息维护中' }] })
  await tap('车牌号')
  await sees('车辆信息维护中')
  troubles.length = 0
  await tap('重新加载')
  await tap('车牌号:赣C·01001D')
  await enter('油耗（L）', '100')
  await tap('保存')
  await sees('该车辆本月油耗已录入')
  await holds('油耗（L）', '100')
  await tap('车牌号')
  fromHost('clickBack')
  troubles.push({ name: 'VehicleOilRecord/AddOrEdit', kind: 'broken' })
  await tap('保存')
  await sees('网络异常')
  // It may have been stored all the same.
  await tap('保存')
  await sees('上次提交没有收到结果')
  expect(bodies()).toHaveLength(2)
})

test('a record that is stored after a step back shows in the list, one that was deleted without an answer doesn’t', async () => {
  const store = heldBack(erpAnswers, 'VehicleOilRecord/AddOrEdit')
  await openApp('/theGasoline', { person: 'wang', host })
  await sees('总数:8')
  await tap('添加')
  for (const name of ['车牌号', '车牌号:赣C·01003D']) await tap(name)
  await enter('油耗（L）', '70')
  // The list has slid away: what shows after the step back is read anew.
  await expect.poll(screenText).not.toContain('总数')
  await tap('保存')
  fromHost('clickBack')
  await sees('总数:8')
  store()
  await sees('总数:9')
  lostOnItsWay(erpAnswers, 'VehicleOilRecord/BatchDelete')
  for (const name of ['删除', '确定']) await tap(name)
  await sees('总数:8')
})

test('rows come ten at a time, of one month', async () => {
  const others = vehicleRecords().filter(({ fuel_name }) => fuel_name !== '柴油')
  for (const { id: vehicle_id } of others.slice(3, 7))
    askAs('wang', 'VehicleOilRecord/AddOrEdit', { context: { vehicle_id, value: 1, oil_date: `${month}-01`, remark: '', line_id: null } })
  await openApp('/theGasoline', { person: 'wang' })
  await sees('总数:12')
  // The phone app hasn't said what may be done here: the service does.
  await sees('编辑 删除')
  document.querySelector<HTMLElement>('.ui-top button')?.click()
  await sees('选择年月')
  fromHost('clickBack')
  expect(hostCalls.some(({ name }) => name === 'native_goBack')).toBe(false)
  expect(sent('VehicleOilRecord/List')).toEqual([
    expect.objectContaining({ vehicle_ids: [], page_index: 1, page_size: 10, year_month: month }),
  ])
  fromHost('clickBack')
  await expect.poll(() => hostCalls.some(({ name }) => name === 'native_goBack')).toBe(true)
})
