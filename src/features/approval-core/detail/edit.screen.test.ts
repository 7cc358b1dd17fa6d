import { afterEach, expect, test } from 'vitest'
import { toRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { line } from '@/widgets/fields'
import { enterprise as widgets } from '@/widgets/routes'
import type { Trouble } from '../../../../stand-ins/answers'
import { addPerson, fileForm } from '../../../../tests/screens/file-form'
import { closeApp, fill, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'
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
    refuse: (record) => (record.contract_title ? undefined : '请先输入合同名称'),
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

const open = (detail: typeof contract, detail_id: number, person: string, troubles: Trouble[] = []) =>
  openApp('/record', {
    person,
    query: { detaile: { detail_id } },
    routes: [...widgets, { path: '/record', component: detailScreen(async () => ({ detail })) }],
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
