import { shallowRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Amount, Id } from '@/clients/erp/types'
import { applicantOf, defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { companyCar } from '@/features/car-pool/company-cars'
import { untilItComes } from '@/shell/missing'
import { formatDate } from '@/utils/date-format'
import { area, type Choice, choice, day, line, loadChoices, shown } from '@/widgets/fields'
import { newWork, workFields, workRows } from './car-work'
import { filled } from './rows'

const UPKEEP = { title: '保养项目', keys: ['item_name', 'material_fee', 'hours_fee', 'total_fee'] } as const

export const apply = defineApply({
  order: '公车保养申请',
  layout: { ...layouts.first, longLabels: 7.2, attachments: {}, bareFlow: true, savedDraftOf: 'applicant' },

  create: () => ({
    user_id: 0 as Id,
    user_name: '',
    department: null as string | null,
    bus_id: null as Id | null,
    maintain_mile: '' as Amount,
    material_fee: '' as Amount,
    hours_fee: '' as Amount,
    total_fee_lower: '' as Amount,
    total_fee: '' as Amount,
    maintain_date: formatDate(new Date()),
    up_date: '',
    up_mile: '' as Amount,
    maintain_type: null as Id | null,
    maintain_type_name: '',
    remark: '',
    details: [newWork(UPKEEP)],
    /** The user's own, whoever the car is for. */
    dept_id: 0 as Id,
  }),

  setup(form, { reloadFlow }) {
    const { bus_id, maintain_mile, maintain_date, maintain_type, remark, details } = toRefs(form)
    const plate = shallowRef<string>()
    const types = shallowRef<readonly Choice[]>([])
    untilItComes(() => loadChoices('maintenance-type', types, 'c_code'))
    const nameType = (code: Id) => void (form.maintain_type_name = types.value.find(({ id }) => id === code)?.name ?? '')

    return {
      fields: [
        day('保养日期', maintain_date),
        companyCar(
          bus_id,
          () => plate.value,
          (car) => void Object.assign(form, { up_date: car.last_maintain ?? '', up_mile: car.last_mile ?? '' }),
        ),
        line('保养时公里数(公里)', maintain_mile, '请输入', { type: 'number' }),
        () => choice('保养类型', maintain_type, '请选择', () => types.value, { stored: form.maintain_type_name, onConfirm: nameType })(),
        ...workFields(
          UPKEEP,
          details,
          () => ({ material: form.material_fee, labour: form.hours_fee, total: form.total_fee_lower }),
          ({ material, labour, total }) => {
            const isNew = total && total !== form.total_fee_lower
            Object.assign(form, { material_fee: material, hours_fee: labour, total_fee_lower: total, total_fee: total })
            // The amount decides who must approve.
            if (isNew) reloadFlow()
          },
        ),
        shown('上次保养日期', () => form.up_date, '自动带入'),
        shown('上次保养里程(公里)', () => String(form.up_mile), '自动带入'),
        area('申请事由', remark, '请输入申请事由', { required: false }),
      ],
      draft: draftFrom(FlowFormApi['OaFormBusMaintain/LookDraft'], (draft) => {
        restore(form, draft, 'bus_id', 'material_fee', 'hours_fee', 'total_fee_lower', 'maintain_date')
        restore(form, draft, 'up_date', 'up_mile', 'maintain_type', 'maintain_type_name', 'remark')
        form.maintain_mile = draft.maintain_mile || ''
        form.total_fee = form.total_fee_lower && Number(form.total_fee_lower)
        if (draft.details?.length) form.details = draft.details
        plate.value = draft.code
        return applicantOf(draft)
      }),
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['OaFormBusMaintain/LookDetail'],
  rows: (record) => [
    ['申请人', record.user_name],
    ['所在部门', record.department],
    ['保养日期', record.maintain_date],
    ['车牌号', record.code],
    ['保养类型', record.maintain_type_name],
    ...workRows(UPKEEP, record.details, { material: record.material_fee, labour: record.hours_fee, total: record.total_fee }),
    ['上次保养日期', record.up_date],
    ['上次保养里程（公里）', filled(record.up_mile)],
    record.remark && ['备注', record.remark, { quote: true }],
  ],
})
