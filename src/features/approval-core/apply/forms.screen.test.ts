import { afterEach, expect, test } from 'vitest'
import { computed, h, shallowRef, toRefs, watch } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { sumAmounts, toChineseCapitals } from '@/utils/money-capitals'
import { deed, detailLines, line, shown } from '@/widgets/fields'
import { rounded } from '@/widgets/fields/amounts'
import { addPerson, askAs } from '../../../../tests/screens/file-form'
import { closeApp, enter, fill, holds, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'
import { applyScreen } from '../form-screens'
import { type ApplyForm, defineApply, draftFrom } from './apply-form'
import { layouts } from './layouts'

afterEach(closeApp)

const open = (apply: ApplyForm) =>
  openApp('/form', { person: 'wang', routes: [{ path: '/form', component: applyScreen(async () => ({ apply })) }] })

const newLine = () => ({ content: '', fee: '' as Amount | null })
const expenses = defineApply({
  order: '费用支出',
  layout: layouts.first,
  create: () => ({ user_id: 0, fee_lower: '' as Amount, fee_upper: '', details: [newLine()] }),
  setup(form, { reloadFlow }) {
    const { details } = toRefs(form)
    const capitals = computed(() => toChineseCapitals(form.fee_lower))
    watch(capitals, (text) => {
      form.fee_upper = text
      if (text) reloadFlow()
    })
    const addUp = () => void (form.fee_lower = sumAmounts(form.details.map(({ fee }) => fee)))
    return {
      fields: [
        deed('增加明细', () => void form.details.push(newLine())),
        detailLines(
          details,
          (place) => `费用明细(${place})`,
          (one) => {
            const { content, fee } = toRefs(one)
            const leave = () => {
              fee.value = rounded(fee.value)
              addUp()
            }
            return [line('摘要', content, '请输入'), line('金额(元)', fee, '请输入金额', { type: 'number', onChanged: leave })]
          },
          addUp,
        ),
        shown('总金额(大写)', () => form.fee_upper, '自动转换大写总金额'),
      ],
    }
  },
})

test('lines add up, and the way follows their sum', async () => {
  await open(expenses)
  await sees('费用明细(1)')
  expect(screenText()).not.toContain('删除')
  await enter('请输入金额', '0.7')
  await tap('增加明细')
  await enter('请输入金额', '5999.104', 1)
  await holds('总金额(大写)', '伍仟玖佰玖拾玖元捌角')
  await sees('大额审批')

  await tap('增加明细')
  await enter('请输入金额', '20', 2)
  document.querySelectorAll<HTMLElement>('section .ui-more')[1]?.click()
  await holds('总金额(大写)', '贰拾元柒角')
  await expect.poll(screenText).not.toContain('大额审批')
  expect(screenText()).not.toContain('费用明细(3)')

  await enter('请输入', '打印纸')
  await tap('提交')
  expect(sent('OaFormFee/CreateOrUpdate')).toEqual([])
  await enter('请输入', '快递', 1)
  await tap('提交')
  await expect
    .poll(() => sent('OaFormFee/CreateOrUpdate'))
    .toMatchObject([
      {
        context: {
          form_data: {
            fee_lower: 20.7,
            details: [
              { content: '打印纸', fee: '0.7' },
              { content: '快递', fee: '20' },
            ],
          },
        },
      },
    ])
})

test('without approval there is neither flow nor draft', async () => {
  const borrow = defineApply({
    order: '借车申请单',
    layout: { ...layouts.carPool, keys: { id: 'borrow_id', name: 'borrow_name', department: 'department', dept_id: '' } },
    create: () => ({ borrow_id: '', borrow_name: '', department: '', purpose: '' }),
    setup: (form) => ({ fields: [line('申请事由', toRefs(form).purpose, '请输入申请事由')], hasFlow: () => false }),
  })
  await open(borrow)
  await holds('所在部门', '综合办公室')
  await fill('申请事由', '送检')
  expect(screenText()).not.toMatch(/审批流程|保存草稿/)
  await tap('提交')
  await expect.poll(() => sent('BusManage/CreateBorrow')).toMatchObject([{ context: { form_data: { borrow_id: 1001 }, step_data: [] } }])
  expect(sent('FlowManage/GetByFormData')).toEqual([])
})

test('a kept form begins anew for another car, with the draft of that car', async () => {
  const car = shallowRef(501)
  const reserve = defineApply({
    order: '公车预约',
    layout: {
      ...layouts.carPool,
      keys: { id: 'user_id', name: 'user_name', department: 'department', dept_id: '' },
      nextApplicant: 'nobody',
    },
    create: () => ({ user_id: '' as Id, user_name: '', department: '', bus_id: car.value, purpose: '' }),
    setup(form) {
      const { purpose } = toRefs(form)
      return {
        fields: [line('申请事由', purpose, '请输入申请事由')],
        subject: () => car.value,
        draft: draftFrom(
          (query) => FlowFormApi['BusManage/GetBusRequestDraftByUser']({ ...query, bus_id: form.bus_id }),
          (draft) => {
            form.purpose = draft.purpose ?? ''
            return undefined
          },
          { files: ({ files_list }) => files_list?.slice(1) },
        ),
      }
    },
  })
  const files_list = ['甲.pdf', '乙.pdf'].map((name) => ({ url: name, name, size: 1 }))
  askAs('wang', 'BusManage/SaveBusRequestDraft', { context: { form_data: { user_id: 1001, bus_id: 502, purpose: '接站', files_list } } })
  const router = await openApp('/form', {
    person: 'wang',
    routes: [
      { path: '/form', component: applyScreen(async () => ({ apply: reserve })), meta: { keepAlive: true } },
      { path: '/other', component: { render: () => h('main', '车辆') } },
      { path: '/quorelUser', component: () => import('@/widgets/tree/TreePickerScreen.vue') },
    ],
  })
  const goAndReturn = async () => {
    await router.push('/other')
    await sees('车辆')
    router.back()
    await expect.poll(() => router.currentRoute.value.path).toBe('/form')
  }
  await holds('所在部门', '综合办公室')
  await fill('申请事由', '送检')
  await goAndReturn()
  await holds('申请事由', '送检')

  car.value = 502
  await goAndReturn()
  await holds('申请事由', '接站')
  await sees('乙.pdf')
  expect(screenText()).not.toContain('甲.pdf')
  await addPerson('分管领导审批', '清江公交公司', '陈静')
  await tap('提交')
  await expect.poll(() => sent('BusManage/CreateBusRequest')).toMatchObject([{ context: { form_data: { user_id: 1001, bus_id: 502 } } }])
  // The next applicant has to be chosen.
  await holds('申请人', '')
  await holds('申请事由', '')
})
