import { shallowRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { companyCar } from '@/features/car-pool/company-cars'
import { formatDate } from '@/utils/date-format'
import { area, day, line, shown } from '@/widgets/fields'
import { rounded } from '@/widgets/fields/amounts'
import { filled } from './rows'

export const apply = defineApply({
  order: '公车加油申请',
  layout: {
    ...layouts.first,
    longLabels: 7.2,
    attachments: { size: 'KB', kitLimit: 5 },
    bareFlow: true,
    submitAfter: 1000,
    savedDraftOf: 'applicant',
  },

  create: () => ({
    user_id: null as Id | null,
    user_name: '',
    department: null as string | null,
    bus_id: 0 as Id | null,
    oil_mile: null as number | null,
    oil_type: null as string | null,
    oil_fee: '' as Amount | null,
    station_postion: '',
    flow_id: null as Id | null,
    oil_date: formatDate(new Date()),
    reason: '',
  }),

  setup(form) {
    const { bus_id, oil_fee, station_postion, oil_date, reason } = toRefs(form)
    const plate = shallowRef<string>()
    return {
      fields: [
        day('加油日期', oil_date),
        companyCar(
          bus_id,
          () => plate.value,
          (car) => void Object.assign(form, { oil_mile: car.last_mile, oil_type: car.oil_kind_name }),
        ),
        shown('加油时公里数(公里)', () => String(form.oil_mile ?? ''), '自动带入'),
        shown('加油类型', () => form.oil_type ?? '', '自动带入'),
        line('加油金额(元)', oil_fee, '请输入', { type: 'number', onChanged: () => void (oil_fee.value = rounded(oil_fee.value)) }),
        line('加油位置', station_postion, '请输入'),
        area('申请事由', reason, '请输入申请事由'),
      ],
      draft: draftFrom(FlowFormApi['OaFormOilReq/GetByUser'], (draft) => {
        restore(form, draft, 'flow_id', 'bus_id', 'oil_mile', 'oil_type', 'station_postion', 'oil_date', 'reason')
        form.oil_fee = draft.oil_fee || ''
        plate.value = draft.code
        return applicantOf(draft)
      }),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['OaFormOilReq/GetByPage'],
  rows: (record) => [
    ['申请人', record.user_name],
    ['所在部门', record.dept_name],
    ['加油日期', record.oil_date],
    ['车牌号', record.code],
    ['加油时公里数(公里)', filled(record.oil_mile)],
    ['加油类型', record.oil_type],
    ['加油金额(元)', filled(record.oil_fee)],
    ['加油位置', record.station_postion],
    ['申请事由', record.reason, { quote: true }],
  ],
})
