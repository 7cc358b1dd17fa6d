import { computed, shallowRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Id } from '@/clients/erp/types'
import { defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { useServerValue } from '@/features/approval-core/apply/server-value'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { listOf } from '@/utils/list-of'
import { area, checklist, line, shown } from '@/widgets/fields'
import { halfName, halfOf, spanFields } from './half-days'

const CAR = 1
const ways = ['自驾出行', '铁路出行', '飞机出行', '汽车大巴出行'].map((name, at) => ({ id: at + 1, name }))
const noDays = () => ({ duration: 0, start_date: '', end_date: '' })
/** A day as the user reads it. */
const said = (day: string, half: number) => day && `${day.slice(0, 10)} ${halfName(half)}`

export const apply = defineApply({
  order: '出差单',
  layout: {
    ...layouts.first,
    labels: { applicant: '申请人', department: '' },
    applicantRequired: true,
    attachments: { size: 'KB', kitLimit: 5, pictureError: 'reply' },
    submitAfter: 1000,
  },

  create: () => ({
    user_id: '' as Id,
    user_name: '',
    flow_id: '',
    ...noDays(),
    start_time: 1,
    end_time: 1,
    address: '',
    trip_reason: '',
    way_ids: [CAR],
    vehicle_name: '',
    unit: 3,
    typename: '自驾出行',
  }),

  setup(form, { applicant }) {
    const { address, vehicle_name, trip_reason } = toRefs(form)
    const daysText = shallowRef('')

    const days = useServerValue(
      () => {
        const { start_date, end_date, start_time, end_time } = form
        if (!start_date || !end_date) return undefined
        // Here the service expects a day with a blank behind it.
        const [first, last] = [start_date, end_date].map((day) => `${day.slice(0, 10)} `) as [string, string]
        return { user_id: applicant.id, start_date: first, end_date: last, start_time, end_time }
      },
      FlowFormApi['TripRecord/GetTripDays'],
      ({ total_duration, str_total_duration }) => {
        form.duration = total_duration
        daysText.value = str_total_duration
      },
    )
    function clearDays() {
      days.drop()
      Object.assign(form, noDays())
      daysText.value = ''
    }

    const way_ids = computed({
      get: () => form.way_ids,
      set: (ticked: readonly Id[]) => void (form.way_ids = ways.map(({ id }) => id).filter((id) => ticked.includes(id))),
    })
    const wayNames = () =>
      ways
        .filter(({ id }) => form.way_ids.includes(id))
        .map(({ name }) => name)
        .join('、')
    const saidDays = () => ({ start_date: said(form.start_date, form.start_time), end_date: said(form.end_date, form.end_time) })
    const plate = line('自驾车车牌', vehicle_name, '输入自驾车辆车牌号', { required: false })

    return {
      fields: [
        line('出差地点', address, '请输入出差地点'),
        checklist('出行方式', way_ids, '请选择出行方式', () => ways, wayNames),
        () => form.way_ids.includes(CAR) && plate(),
        ...spanFields(form, { write: (day) => `${day} 00:00`, count: days.run, clear: clearDays, atOnce: false }),
        shown('时长(天)', () => daysText.value, '计算得出', false),
        area('出差事由', trip_reason, '请输入出差事由'),
      ],
      draft: draftFrom(FlowFormApi['TripRecord/GetByUser'], (draft) => {
        restore(form, draft, 'address', 'vehicle_name', 'duration', 'trip_reason', 'start_date', 'end_date')
        form.way_ids = listOf(draft.way_ids).map(Number)
        Object.assign(form, { start_time: halfOf(draft.start_time), end_time: halfOf(draft.end_time) })
        daysText.value = draft.str_duration ?? ''
        days.restored(form.duration)
        return { id: draft.user_id, name: draft.user_name }
      }),
      figures: () => [form.duration],
      refuse: days.ensureCurrent,
      // From then on the service reads the days as the user does.
      applicantChosen: () => void Object.assign(form, saidDays()),
      toSend(as) {
        if (as === 'flow') return form
        if (as === 'draft') return { ...days.toSend(as, form, { duration: 0 }), ...saidDays() }
        // Only the way depends on these, and a draft keeps them.
        const { user_name, unit, typename, ...trip } = form
        return trip
      },
      reset: clearDays,
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['TripRecord/LookDetail'],
  title: ({ created_name }) => `${created_name ?? ''}提交的出差单`,
  rows: (record) => [
    ['发起人部门', record.dept_name],
    ['出差地点', record.address],
    record.str_ways && ['出行方式', record.str_ways],
    record.str_ways === '自驾出行' && ['车牌号', record.vehicle_name],
    ['开始时间', [record.start_date, record.str_start_time].join('')],
    ['结束时间', [record.end_date, record.str_end_time].join('')],
    ['时长（天）', record.str_duration],
    record.trip_reason && ['出差事由', record.trip_reason, { quote: true }],
  ],
})
