import { h, shallowRef, toRefs, watch } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { isOk } from '@/clients/reply'
import { defineApply, draftFrom } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { useServerValue } from '@/features/approval-core/apply/server-value'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { area, choice, type Field, shown, tapped } from '@/features/approval-core/fields'
import { tell } from '@/features/approval-core/tell'
import { takeBack } from '@/shell/hand-back'
import { openScreen } from '@/shell/navigation'
import { onShow } from '@/shell/screen'
import { formatDate } from '@/utils/date-format'
import HalfDayField from './HalfDayField.vue'
import { halfName, leaveTypeName, leaveTypes, TIME_OFF, YEARLY } from './leave-types'
import YearBalance from './YearBalance.vue'

const today = () => formatDate(new Date())

export const apply = defineApply({
  order: '请假单',
  layout: {
    ...layouts.first,
    keys: { ...layouts.first.keys, id: 'person_id' },
    labels: { applicant: '申请人', department: '' },
    applicantRequired: true,
    attachments: { size: 'KB', pictureError: 'reply' },
    backCloses: ['applicant', 'day', 'choice'],
  },

  create: () => ({
    user_name: '',
    person_id: null as Id | null,
    type: 2 as Id | null,
    start_date: today(),
    end_date: today(),
    start_time: 1,
    end_time: 1,
    day: 0,
    reason: '',
    address: '',
    overtime_id: null as Id | null,
    over_flow_id: null as Id | null,
    flow_id: '',
  }),

  setup(form, { applicant, reloadFlow }) {
    const { type, reason } = toRefs(form)
    const lengthText = shallowRef('')
    const balance = shallowRef<number>()

    const length = useServerValue(
      () => {
        const { start_date, end_date, start_time, end_time } = form
        if (!start_date || !end_date || !applicant.id) return undefined
        return { type: Number(form.type), user_id: applicant.id, start_date, end_date, start_time, end_time }
      },
      FlowFormApi['RestManage/GetRestHour'],
      ({ total_time, str_time }) => {
        form.day = total_time
        lengthText.value = str_time
      },
    )

    function spanChanged() {
      const { start_date, end_date, start_time, end_time } = form
      if (start_date && end_date && (end_date < start_date || (end_date === start_date && end_time < start_time))) {
        tell('开始时间必须小于结束时间')
        Object.assign(form, { start_date: '', end_date: '', start_time: 1, end_time: 1, day: 0 })
        lengthText.value = ''
      }
      void length.run()
    }

    async function askBalance() {
      const reply = await answered(FlowFormApi['LeaveBalance/GetYearBalanceByUser']({ user_id: applicant.id }))
      if (isOk(reply)) balance.value = reply.context
    }
    watch(type, () => {
      if (Number(form.type) === YEARLY) void askBalance()
      void length.run()
      reloadFlow()
    })
    watch(
      () => applicant.id,
      () => void length.run(),
    )

    /** Time off is given for an overtime order. */
    const overtimeTitle = shallowRef('')
    onShow(() => {
      const order = takeBack<{ id?: Id; flowId?: Id; title?: string }>('overtimeInfo')
      if (!order) return
      overtimeTitle.value = order.title ?? ''
      form.overtime_id = (order.title && order.id) || null
      form.over_flow_id = (order.title && order.flowId) || null
    })
    const chooseOrder = () => openScreen('/relateOvertimeList', form.overtime_id ? { id: form.overtime_id } : {})
    const overtimeOrder = tapped('关联加班单', () => overtimeTitle.value, '请选择关联的加班单', chooseOrder, false)

    const yearBalance: Field = () => Number(form.type) === YEARLY && h(YearBalance, { days: balance.value })
    const span =
      (label: string, edge: 'start' | 'end'): Field =>
      () =>
        h(HalfDayField, {
          label,
          day: form[`${edge}_date`],
          half: form[`${edge}_time`],
          'onUpdate:day': (day: string) => void (form[`${edge}_date`] = day),
          'onUpdate:half': (half: number) => void (form[`${edge}_time`] = half),
          onChanged: spanChanged,
        })

    return {
      fields: [
        choice('请假类型', type, '请选择类型', () => leaveTypes),
        yearBalance,
        span('开始时间', 'start'),
        span('结束时间', 'end'),
        shown('时长(天)', () => lengthText.value, '计算得出', false),
        () => Number(form.type) === TIME_OFF && overtimeOrder(),
        area('请假事由', reason, '请输入请假事由'),
      ],
      draft: draftFrom(FlowFormApi['RestManage/GetByUser'], (draft) => {
        const { type, start_date, end_date, start_time, end_time, day, reason } = draft
        Object.assign(form, { type, start_date, end_date, start_time, end_time, day, reason: reason ?? '' })
        lengthText.value = String(day ?? '')
        return draft.person_name ? { id: draft.person_id, name: draft.person_name } : undefined
      }),
      refuse: length.ensureCurrent,
      toSend: () => (Number(form.type) === TIME_OFF ? form : { ...form, overtime_id: null, over_flow_id: null }),
      reset() {
        Object.assign(form, { start_date: '', end_date: '' })
        lengthText.value = ''
        overtimeTitle.value = ''
      },
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['RestManage/GetByPage'],
  rows: (record) => {
    const isOuting = Number(record.type) === 1
    return [
      ['发起人部门', record.dept_name],
      ['请假类型', leaveTypeName(record.type)],
      isOuting && record.address && ['公出地点', record.address],
      ['开始时间', `${record.start_date} ${halfName(record.start_time)}`],
      ['结束时间', `${record.end_date} ${halfName(record.end_time)}`],
      [isOuting ? '时长（小时）' : '时长（天）', record.day],
      Number(record.type) === TIME_OFF && record.overtime_name && ['关联加班单', record.overtime_name],
      record.reason && ['请假事由', record.reason, { quote: true }],
    ]
  },
})
