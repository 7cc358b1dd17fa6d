import { expect, test, vi } from 'vitest'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { type AuditRecord, ViolationApi } from '@/clients/erp/violation'
import { troubles } from '../../../stand-ins/answers'
import { phoneData } from '../../../stand-ins/company/phone-data'
import { erpAnswers } from '../../../stand-ins/erp'
import { openSearch } from '../../../tests/screens/choose'
import { deed, fill, find, fromHost, holds, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import { heldBack } from '../../../tests/screens/held-back'

test('an audit needs all that its form marks; the basis brings amount and points', async () => {
  await openApp('/auditManagement-accident', { person: 'wang', host: phoneData })
  await tap('保存')
  await sees('自编号/车牌号未选择')
  await openSearch('自编号', '自编号:1001')
  await fill('搜索', '1901')
  await tap('自编号:1901')
  await tap('保存')
  await sees('线路未选择')
  await tap('线路')
  await tap('1路')
  await tap('驾驶员')
  await tap('刘洋')
  await tap('驾驶员违规来源')
  await tap('视频稽查')
  await tap('责任部门')
  await tap('调度中心')
  await tap('违规项目')
  await tap('行车使用手机')
  await tap('保存')
  await sees('处罚依据未选择')
  await fill('奖罚金额', '-10')
  await tap('处罚依据')
  await tap('闯红灯')
  await holds('奖罚金额', '-500')
  await tap('保存')
  await expect.poll(() => hostCalls.some(({ name }) => name === 'native_goBack')).toBe(true)
  expect(sent('DriverViolation/SetRecord')).toMatchObject([
    {
      context: {
        c_source: '2',
        c_violation_item: '2',
        i_check_id: 13,
        check_amount: -500,
        check_core: -6,
        i_driver_id: 1004,
        c_remark: '',
      },
    },
  ])
  expect(localStorage.getItem('type_ss')).toBe('1')
})

test('a manager looks for a source, corrects a record that the service first refuses, and deletes another', async () => {
  const troubles = [{ name: 'DriverViolation/SetRecord', kind: 'refused', text: '记录已锁定', times: 1 } as const]
  const router = await openApp('/audit-management', { edition: 'manager', person: 'chen', troubles })
  await sees('刘洋')
  await tap('筛选')
  await sees('全部')
  await tap('视频稽查')
  await tap('确定')
  await expect.poll(screenText).not.toContain('来源： 现场稽查')
  await sees('宋涛')
  expect(screenText()).not.toContain('来源： 现场稽查')

  await tap('宋涛')
  await sees('稽查详情')
  // What is empty prompts only those who edit.
  const prompts = () => [...document.querySelectorAll('[placeholder]')].map((field) => field.getAttribute('placeholder')).join('')
  expect(prompts()).toBe('')
  await tap('编辑')
  await expect.poll(prompts).toContain('请输入')
  await fill('备注', '已复核')
  await tap('保存')
  await sees('记录已锁定')
  await tap('编辑')
  await holds('备注', '已复核')
  await tap('保存')
  await expect.poll(() => router.currentRoute.value.path).toBe('/audit-management')
  expect(sent('DriverViolation/SetRecord')[1]).toMatchObject({ context: { i_id: 699, c_remark: '已复核', line_name: '1路' } })

  await sees('刘洋')
  await deed('唐明', '删除')
  await tap('确定')
  await expect.poll(() => sent('DriverViolation/DeleteRecord')).toMatchObject([{ context: [698] }])
  await sees('操作成功')
})

test('a correction without its record never adds one, and departments that are no list break nothing', async () => {
  const departments = { head: { result: '200' }, context: {} } as never
  vi.spyOn(FlowFormApi, 'DataBase/GetDeptEmpTree').mockResolvedValueOnce(departments)
  await openApp('/auditManagement-detail?type=2', { person: 'wang', host: phoneData })
  await tap('完成')
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(sent('DriverViolation/SetRecord')).toEqual([])
})

test('a stored item that no list names stays with its record', async () => {
  const record = { i_id: 699, driver_name: '刘洋', i_vehicle_id: 1, i_driver_id: 1004, c_violation_item: '99', violation_item_name: '' }
  const context = { list: [record as AuditRecord], total: 1 }
  vi.spyOn(ViolationApi, 'DriverViolation/GetRecord').mockResolvedValueOnce({ head: { result: '200', describle: '' }, context })
  const host = { native_GetAPPInfo: { 13010080: { funcs: [{ key: 'edit' }] } } }
  await openApp('/audit-management', { person: 'wang', host, troubles: [{ name: 'SetRecord', kind: 'refused' }] })
  await deed('刘洋', '编辑')
  await fill('备注', '已复核')
  await tap('完成')
  await expect.poll(() => sent('DriverViolation/SetRecord')).toMatchObject([{ context: { c_violation_item: '99', c_remark: '已复核' } }])
})

test('a driver’s fines never stand under another one, nor an old fine under a new one', async () => {
  await openApp('/audit-management', { person: 'wang', host: phoneData })
  await tap('点击选择驾驶员')
  // The fines below the list name him too.
  await expect.poll(() => find('宋涛')?.closest('.ui-layer')).toBeTruthy()
  await tap('宋涛')
  await sees('宋涛 赣C')
  expect(screenText()).not.toContain('刘洋')
  troubles.push({ name: 'DriverViolation/GetRecord', kind: 'broken', times: 1 })
  await tap('选择驾驶员')
  await tap('唐明')
  await sees('网络异常')
  expect(screenText()).not.toContain('宋涛')

  await tap('选择驾驶员')
  await tap('刘洋')
  await tap('违规时间')
  await sees('稽查详情')
  await tap('编辑')
  await fill('奖罚金额', '-777')
  // On an iPhone's pad of figures there is no minus.
  expect(document.querySelector('[inputmode=decimal]')).toBeNull()
  // The user goes back before it is stored: the list reads its rows too early, and once more.
  const store = heldBack(erpAnswers, 'DriverViolation/SetRecord')
  await tap('保存')
  fromHost('clickBack')
  await expect.poll(() => sent('DriverViolation/GetRecord')).toHaveLength(5)
  store()
  await expect.poll(() => sent('DriverViolation/GetRecord')).toHaveLength(6)
  await tap('违规时间')
  await holds('奖罚金额', '-777')
})
