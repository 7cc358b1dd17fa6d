import { toRefs } from 'vue'
import { CarPoolApi } from '@/clients/erp/car-pool'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Id } from '@/clients/erp/types'
import { defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { nowDateTime } from '@/utils/date-format'
import { area, line, minute } from '@/widgets/fields'
import { carInHand } from './car-in-hand'
import { momentOf, useCarOfForm, WHEEL } from './car-of-form'
import { type OnBehalf, onBehalf } from './on-behalf'

export const apply = defineApply({
  order: '公车预约',
  layout: {
    ...layouts.carPool,
    keys: { id: 'user_id', name: 'user_name', department: 'department', dept_id: '' },
    labels: { applicant: '申请人', department: '申请部门' },
  },

  create: () => ({
    user_id: '' as Id,
    user_name: '',
    department: '',
    req_time: nowDateTime(),
    back_time: '',
    from_address: '',
    to_address: '',
    bus_id: (carInHand()?.id ?? null) as Id | null,
    purpose: '',
    files_list: [],
    ...({} as OnBehalf),
  }),

  setup(form, screen) {
    const { req_time, back_time, from_address, to_address, bus_id, purpose } = toRefs(form)
    const car = useCarOfForm(
      bus_id,
      () => undefined,
      () => screen.lookForDraft(),
    )
    return {
      fields: [
        car.plateField(),
        minute('预约借车时间', req_time, '请选择借车时间', WHEEL),
        minute('预计还车时间', back_time, '请选择预计还车时间', WHEEL),
        line('出发地', from_address, '请输入出发地'),
        line('目的地', to_address, '请输入目的地'),
        area('申请事由', purpose, '请输入申请事由'),
      ],
      subject: car.subject,
      reset: () => void (bus_id.value = car.own()?.id ?? null),
      applicantChosen: onBehalf(form, screen),
      draft: draftFrom(
        ({ user_id }) => (form.bus_id ? FlowFormApi['BusManage/GetBusRequestDraftByUser']({ user_id, bus_id: form.bus_id }) : undefined),
        (draft) => {
          restore(form, draft, 'from_address', 'to_address', 'bus_id', 'purpose', 'borrow_id', 'borrow_name')
          form.req_time = momentOf(draft.req_time, form.req_time)
          form.back_time = momentOf(draft.back_time, form.back_time)
          // These drafts name no department: the user's own stays.
          return { id: draft.user_id, name: draft.user_name }
        },
      ),
    }
  },
})

export const detail = defineDetail({
  load: CarPoolApi['BusManage/GetBusRequestDetail'],
  ownStateOnly: true,
  rows: (record) => [
    ['申请人', record.user_name],
    ['申请部门', record.app_dept_name],
    ['预约借车时间', record.req_time?.slice(0, 16)],
    ['预计还车时间', record.back_time?.slice(0, 16)],
    ['出发地', record.from_address],
    ['目的地', record.to_address],
    record.purpose && ['申请事由', record.purpose, { quote: true }],
  ],
})
