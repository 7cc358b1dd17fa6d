import { toRefs } from 'vue'
import type { PoolCar } from '@/clients/erp/car-pool'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { nowDateTime } from '@/utils/date-format'
import { area, line, minute, shown } from '@/widgets/fields'
import { carInHand, recordInHand } from './car-in-hand'
import { momentOf, useCarOfForm, WHEEL } from './car-of-form'

const carFields = (car?: PoolCar) => ({
  bus_id: (car?.id ?? null) as Id | null,
  name: car?.name ?? '',
  code: car?.code ?? '',
  borrow_mile: String(car?.last_mile ?? '') as Amount,
  borrow_position: car?.last_position ?? '',
})

export const apply = defineApply({
  order: '借车申请单',
  layout: {
    ...layouts.carPool,
    keys: { id: 'borrow_id', name: 'borrow_name', department: 'department', dept_id: '' },
    labels: { applicant: '借车人', department: '所在部门' },
  },

  create: () => ({
    borrow_id: '' as Id,
    borrow_name: '',
    department: '',
    borrow_time: nowDateTime(),
    expect_back_time: '',
    from_address: '',
    to_address: '',
    ...carFields(carInHand()),
    purpose: '',
    files_list: [],
  }),

  setup(form, { reloadFlow, lookForDraft }) {
    const { borrow_time, expect_back_time, from_address, to_address, bus_id, purpose } = toRefs(form)
    const car = useCarOfForm(
      bus_id,
      () => form.code,
      (chosen) => {
        Object.assign(form, carFields(chosen))
        reloadFlow()
        lookForDraft()
      },
    )
    return {
      fields: [
        minute('借车时间', borrow_time, '请选择借车时间', WHEEL),
        minute('预计还车时间', expect_back_time, '请选择预计还车时间', WHEEL),
        line('出发地', from_address, '请输入出发地'),
        line('目的地', to_address, '请输入目的地'),
        shown('车辆别名', () => form.name, '暂无信息', true),
        car.plateField(shown('车牌号', () => form.code, '暂无信息', true)),
        shown('出车里程', () => String(form.borrow_mile), '暂无信息', true),
        shown('停放位置', () => form.borrow_position, '暂无信息', true),
        area('申请事由', purpose, '请输入申请事由'),
      ],
      subject: car.subject,
      reset: () => void Object.assign(form, carFields(car.own())),
      hasFlow: car.needsApproval,
      draft: draftFrom(
        ({ user_id }) => (form.bus_id ? FlowFormApi['BusManage/LookBorrowDraft']({ user_id, bus_id: form.bus_id }) : undefined),
        (draft) => {
          restore(form, draft, 'from_address', 'to_address', 'bus_id', 'name', 'code', 'borrow_mile', 'borrow_position', 'purpose')
          form.borrow_time = momentOf(draft.borrow_time, form.borrow_time)
          form.expect_back_time = momentOf(draft.expect_back_time, form.expect_back_time)
          return { id: draft.borrow_id, name: draft.borrow_name, department: draft.department ?? '' }
        },
      ),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['BusManage/LookBorrowDetail'],
  idFrom: (entry) => (Object.keys(entry).length ? undefined : recordInHand()?.id),
  flow: ({ borrow_flow_id, borrow_flow_code }) => ({ flow_id: borrow_flow_id, flow_code: borrow_flow_code }),
  ownStateOnly: true,
  rows: (record) => [
    ['申请人', record.borrow_name],
    ['申请部门', record.department],
    ['借车时间', record.borrow_time?.slice(0, 16)],
    ['预计还车时间', record.expect_back_time?.slice(0, 16)],
    ['出发地', record.from_address],
    ['目的地', record.to_address],
    ['车辆别名', record.name],
    ['车牌号', record.code],
    ['出车里程', record.borrow_mile],
    ['停放位置', record.borrow_position],
    record.purpose && ['申请事由', record.purpose, { quote: true }],
  ],
})
