import { afterEach, expect, test, vi } from 'vitest'
import { toRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { day, line, tapped } from '@/widgets/fields'
import { enterprise as widgets } from '@/widgets/routes'
import { type Trouble, troubles } from '../../../../stand-ins/answers'
import { addPerson, askAs, fileForm } from '../../../../tests/screens/file-form'
import { closeApp, fill, fromHost, holds, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'
import { detailScreen } from '../form-screens'
import { defineDetail } from './detail-form'

afterEach(closeApp)

const contract = defineDetail({
  load: FlowFormApi['OaFormContract/GetByPage'],
  rows: (record) => [
    [
      '合同名称',
      record.contract_title,
      { code: 'contract_title', input: line('合同名称', toRef(record, 'contract_title'), '请输入合同名称') },
    ],
    ['合同编号', record.contract_code],
  ],
  edit: {
    rights: 'each',
    // No step opens the reason: that it is missing holds nobody back.
    needs: { resaon: '请先输入申请事由', contract_title: '请先输入合同名称' },
    save: (record) => FlowFormApi['OaFormContract/UpdateContract']({ context: { form_data: record } }),
    reloads: true,
  },
})
const reimbursement = defineDetail({
  load: FlowFormApi['Reimbursement/GetByPage'],
  rows: (record) => [
    ['报销金额', record.fee, { code: 'fee', input: line('报销金额', toRef(record, 'fee'), '请输入', { type: 'number' }) }],
  ],
  refuseDecision: (record) => (record.fee ? undefined : '报销金额不能为空'),
  edit: {
    rights: 'first',
    refuse: (record) => (record.fee ? undefined : '报销金额不能为空'),
    save: (record) => FlowFormApi['Reimbursement/UpdateFee']({ context: { form_data: record, step_data: null } }),
  },
})

const open = (detail: typeof contract, detail_id: number, person: string, troubles: Trouble[] = [], keepAlive = false) =>
  openApp('/record', {
    person,
    query: { detaile: { detail_id } },
    routes: [...widgets, { path: '/record', component: detailScreen(async () => ({ detail })), meta: { keepAlive } }],
    troubles,
  })

test('an approver corrects the fields that the step opens', async () => {
  const id = fileForm(1140, { contract_title: '采购合同', contract_code: 'HT-1' })
  await open(contract, id, 'wang')
  await sees('采购合同')
  expect(screenText()).not.toContain('编辑')

  await open(contract, id, 'li')
  await tap('编辑')
  await fill('合同名称', '')
  await tap('保存')
  await sees('请先输入合同名称')
  await fill('合同名称', '车辆采购合同')
  await tap('保存')
  await sees('编辑成功')
  await sees('合同名称 车辆采购合同')
})

test('what the step may hide waits for its rights, but not for ever', async () => {
  const id = fileForm(1140, { contract_title: '采购合同', contract_code: 'HT-1' })
  const router = await open(contract, id, 'wang', [{ name: 'GetFlowFieid', kind: 'lost' }], true)
  await sees('李秀英 (待审核)')
  expect(screenText()).toContain('HT-1')
  expect(screenText()).not.toContain('采购合同')
  // Also when the user has looked elsewhere meanwhile.
  await router.push('/quorelUser')
  router.back()
  await sees('合同名称 采购合同')
})

test('a change outlasts a comment, and has to be saved before the record is agreed to', async () => {
  const id = fileForm(1140, { contract_title: '采购合同' })
  await open(contract, id, 'li', [{ name: 'UpdateContract', kind: 'broken', times: 1 }])
  await tap('编辑')
  await fill('合同名称', '车辆采购合同')
  await tap('评论')
  await fill('请输入', '名称已更正')
  await tap('提交')
  await sees('名称已更正')
  for (const name of ['同意', '确认']) await tap(name)
  await sees('请先保存修改')
  expect(sent('FlowRecord/Check')).toEqual([])

  await tap('保存')
  await sees('网络异常,请稍后重试')
  await holds('合同名称', '车辆采购合同')
  await tap('保存')
  await sees('合同名称 车辆采购合同')
  for (const name of ['同意', '确认']) await tap(name)
  await sees('李秀英 (已同意)')
})

test('fields open wheels and pickers, and what they offer is asked for when the change begins', async () => {
  const offer = vi.fn(async () => true)
  const entertainment = defineDetail({
    load: FlowFormApi['OaFormEntertain/GetByPage'],
    rows(record, { pickPersons }) {
      const persons = toRef(record, 'entertain_names')
      const take = (picked: readonly { name?: string }[]) => void (persons.value = picked.map(({ name }) => name).join())
      const input = tapped(
        '陪同人员',
        () => persons.value ?? '',
        '请选择',
        () => pickPersons([], take),
      )
      const date = day('招待日期', toRef(record, 'entertain_date'))
      return [
        ['招待日期', record.entertain_date, { code: 'entertain_date', input: date }],
        ['陪同人员', persons.value, { code: 'entertain_ids', input }],
      ]
    },
    edit: { rights: 'each', offer, save: (record) => FlowFormApi['OaFormEntertain/UpdateEntertain']({ context: { form_data: record } }) },
  })
  await open(entertainment, fileForm(1130, { entertain_ids: [1003], entertain_date: '2024-06-11' }), 'li', [], true)
  await sees('陪同人员 张伟')
  expect(offer).not.toHaveBeenCalled()
  await tap('编辑')
  expect(offer).toHaveBeenCalledOnce()
  await tap('招待日期')
  const wheel = () => document.querySelector<HTMLElement>('.van-picker')?.getClientRects()[0]?.width
  await expect.poll(wheel).toBe(document.documentElement.clientWidth)
  fromHost('clickBack')
  await expect.poll(wheel).toBeUndefined()
  expect(hostCalls.map(({ name }) => name)).not.toContain('native_goBack')
  await addPerson('陪同人员', '清江公交公司', '陈静')
  await holds('陪同人员', '陈静')
})

test('whoever decides two steps in a row decides the second on its own step', async () => {
  const id = fileForm(1100, { fee: 300 })
  await open(reimbursement, id, 'li')
  for (const name of ['同意', '确认']) await tap(name)
  await sees('操作成功')
  troubles.push({ name: 'GetFlowStep', kind: 'late', value: 1000 })
  await expect.poll(screenText).not.toContain('同意 ')
  for (const name of ['同意', '确认']) await tap(name)
  await expect.poll(() => sent('FlowRecord/Check')).toHaveLength(2)
  const { flow_id } = askAs('li', 'Reimbursement/GetByPage', { id })[0]
  const decided = askAs('li', 'FlowRecord/GetFlowStep', { flow_id }).filter((step: { oper_type: number }) => step.oper_type === 1)
  expect(sent('FlowRecord/Check')).toMatchObject(decided.map((step: { id: number }) => ({ context: { step_id: step.id } })))
})

test('on a screen that is built anew the chosen signers wait for their panel', async () => {
  const id = fileForm(1140, { contract_title: '采购合同' })
  await open(contract, id, 'li')
  for (const name of ['更多', '加签']) await tap(name)
  await addPerson('加签审批人', '清江公交公司', '陈静')
  await expect.poll(screenText).not.toMatch(/加签审批人|全部/)
  for (const name of ['更多', '加签']) await tap(name)
  await sees('陈静、')
})

test('without the amount nobody decides, and a refused correction shows what is stored', async () => {
  const id = fileForm(1100, { fee: 300 })
  await open(reimbursement, id, 'li', [{ name: 'UpdateFee', kind: 'refused', text: '金额超出预算' }])
  await tap('编辑')
  await fill('报销金额', '')
  for (const name of ['同意', '确认']) await tap(name)
  await sees('报销金额不能为空')
  expect(sent('FlowRecord/Check')).toEqual([])
  await fill('报销金额', '90000')
  await tap('保存')
  await sees('金额超出预算')
  await sees('报销金额 300')
})

test('after a refused decision the buttons may stay, however long the record takes', async () => {
  const refusal: Trouble = { name: 'FlowRecord/Check', kind: 'refused', text: '系统维护中' }
  await open({ ...reimbursement, refusalKeepsButtons: true }, fileForm(1100, { fee: 300 }), 'li', [refusal])
  await tap('同意')
  troubles.push({ name: 'Reimbursement/GetByPage', kind: 'lost' })
  await tap('确认')
  await sees('系统维护中')
  await sees('同意')
})
