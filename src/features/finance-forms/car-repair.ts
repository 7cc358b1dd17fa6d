import { shallowRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { companyCar } from '@/features/car-pool/company-cars'
import { formatDate } from '@/utils/date-format'
import { area, day } from '@/widgets/fields'
import { newWork, workFields, workRows } from './car-work'

const REPAIRS = { title: '维修项目', keys: ['repair_name', 'material_fee', 'hour_fee', 'repair_fee'] } as const

interface Sums {
  material_total_fee: Amount
  hour_total_fee: Amount
  repair_total_fee: Amount
}
const totalsOf = ({ material_total_fee, hour_total_fee, repair_total_fee }: Sums) => ({
  material: material_total_fee,
  labour: hour_total_fee,
  total: repair_total_fee,
})

export const apply = defineApply({
  order: '公车维修申请',
  layout: { ...layouts.first, longLabels: 7.2, attachments: {}, bareFlow: true, savedDraftOf: 'applicant' },

  create: () => ({
    user_id: 0 as Id,
    user_name: '',
    department: null as string | null,
    dept_id: 0 as Id,
    bus_id: null as Id | null,
    material_total_fee: '' as Amount,
    hour_total_fee: '' as Amount,
    repair_total_fee: '' as Amount,
    repair_date: formatDate(new Date()),
    remark: '',
    repair_items: [newWork(REPAIRS)],
  }),

  setup(form, { reloadFlow }) {
    const { bus_id, repair_date, remark, repair_items } = toRefs(form)
    const plate = shallowRef<string>()
    return {
      fields: [
        day('维修日期', repair_date),
        companyCar(bus_id, () => plate.value),
        ...workFields(
          REPAIRS,
          repair_items,
          () => totalsOf(form),
          ({ material, labour, total }) => {
            const isNew = total && total !== form.repair_total_fee
            Object.assign(form, { material_total_fee: material, hour_total_fee: labour, repair_total_fee: total })
            // The amount decides who must approve.
            if (isNew) reloadFlow()
          },
        ),
        area('申请事由', remark, '请输入申请事由', { required: false }),
      ],
      draft: draftFrom(FlowFormApi['OaFormRepairReq/GetByUser'], (draft) => {
        restore(form, draft, 'bus_id', 'material_total_fee', 'hour_total_fee', 'repair_total_fee', 'repair_date', 'remark')
        if (draft.repair_items?.length) form.repair_items = draft.repair_items
        plate.value = draft.code
        return { ...applicantOf(draft), dept_id: draft.app_dept_id ?? 0 }
      }),
      applicantChosen: (department) => void (department && (form.dept_id = department.id)),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['OaFormRepairReq/GetByPage'],
  rows: (record) => [
    ['申请人', record.created_name],
    ['所在部门', record.dept_name],
    ['维修日期', record.repair_date],
    ['车牌号', record.code],
    ...workRows(REPAIRS, record.repair_items, totalsOf(record)),
    record.remark && ['备注', record.remark, { quote: true }],
  ],
})
