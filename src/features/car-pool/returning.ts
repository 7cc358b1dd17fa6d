import { toRefs } from 'vue'
import type { PoolCar } from '@/clients/erp/car-pool'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { nowDateTime } from '@/utils/date-format'
import { area, line, minute, shown } from '@/widgets/fields'
import { keepExact } from '@/widgets/fields/amounts'
import { carInHand, recordInHand } from './car-in-hand'
import { momentOf, useCarOfForm, WHEEL } from './car-of-form'
import { type OnBehalf, onBehalf } from './on-behalf'

const carFields = (car?: PoolCar) => ({ bus_id: (car?.id ?? null) as Id | null, name: car?.name ?? '', code: car?.code ?? '' })

export const apply = defineApply({
  order: '还车申请单',
  layout: {
    ...layouts.carPool,
    keys: { id: 'back_id', name: 'back_name', department: 'department', dept_id: '' },
    labels: { applicant: '还车人', department: '所在部门' },
  },

  create: () => ({
    back_id: '' as Id,
    back_name: '',
    department: '',
    back_time: nowDateTime(),
    ...carFields(carInHand()),
    back_mile: '' as Amount,
    back_position: '',
    back_remark: '',
    files_list: [],
    ...({} as OnBehalf),
  }),

  setup(form, screen) {
    const { back_time, bus_id, back_mile, back_position, back_remark } = toRefs(form)
    const car = useCarOfForm(
      bus_id,
      () => form.code,
      (chosen) => {
        Object.assign(form, carFields(chosen))
        screen.reloadFlow()
        screen.lookForDraft()
      },
    )
    const keepMileage = keepExact(back_mile, 'amount', '请输入正确格式的公里数')
    return {
      fields: [
        minute('还车时间', back_time, '请选择还车时间', WHEEL),
        line('还车里程', back_mile, '请输入还车里程', {
          onChanged() {
            keepMileage()
            back_mile.value = String(back_mile.value)
          },
        }),
        line('停放位置', back_position, '请输入停放位置'),
        shown('车辆别名', () => form.name, '暂无信息', true),
        car.plateField(shown('车牌号', () => form.code, '暂无信息', true)),
        area('备注', back_remark, '请输入备注'),
      ],
      subject: car.subject,
      reset: () => void Object.assign(form, carFields(car.own())),
      hasFlow: car.needsApproval,
      applicantChosen: onBehalf(form, screen),
      draft: draftFrom(
        ({ user_id }) =>
          form.bus_id && car.needsApproval() ? FlowFormApi['BusManage/LookBackDraft']({ user_id, bus_id: form.bus_id }) : undefined,
        (draft) => {
          restore(form, draft, 'back_position', 'bus_id', 'name', 'code', 'back_remark', 'borrow_id', 'borrow_name')
          form.back_mile = draft.back_mile || ''
          form.back_time = momentOf(draft.back_time, form.back_time)
          return { id: draft.back_id, name: draft.back_name, department: draft.department ?? '' }
        },
      ),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['BusManage/LookBackDetail'],
  idFrom: (entry) => (Object.keys(entry).length ? undefined : recordInHand()?.id),
  flow: ({ back_flow_id, back_flow_code }) => ({ flow_id: back_flow_id, flow_code: back_flow_code }),
  ownStateOnly: true,
  rows: (record) => [
    ['还车人', record.back_name],
    ['所在部门', record.department],
    ['还车时间', record.back_time?.slice(0, 16)],
    ['还车里程', record.back_mile],
    ['停放位置', record.back_position],
    ['车辆别名', record.name],
    ['车牌号', record.code],
    record.back_remark && ['备注', record.back_remark, { quote: true }],
  ],
})
