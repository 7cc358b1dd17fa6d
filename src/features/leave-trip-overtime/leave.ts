import { h, shallowRef, toRefs, watch } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Id } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import { defineApply, draftFrom } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { useServerValue } from '@/features/approval-core/apply/server-value'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { takeBack } from '@/shell/hand-back'
import { openScreen } from '@/shell/navigation'
import { onShow } from '@/shell/screen'
import { formatDate } from '@/utils/date-format'
import { LEAVE_NAMES } from '@/utils/leave-names'
import { area, choice, type Field, shown, tapped } from '@/widgets/fields'
import { halfName, halfOf, spanFields } from './half-days'
import type { LinkedOrder } from './RelateOvertimeScreen.vue'
import YearBalance from './YearBalance.vue'

const YEARLY = 5
const TIME_OFF = 13
/** An outing has a form of its own. */
const types = LEAVE_NAMES.map((name, id) => ({ id, name })).slice(2)

const today = () => formatDate(new Date())
const noSpan = () => ({ start_date: '', end_date: '', start_time: 1, end_time: 1, day: 0 })
const noOrder = () => ({ overtime_id: null as Id | null, over_flow_id: null as Id | null })

export const apply = defineApply({
  order: '请假单',
  layout: {
    ...layouts.absence,
    attachments: { size: 'KB', pictureError: 'reply' },
  },

  create: () => ({
    ...noSpan(),
    start_date: today(),
    end_date: today(),
    type: 2 as Id | null,
    reason: '',
    address: '',
    ...noOrder(),
    person_id: null as Id | null,
    flow_id: '',
  }),

  setup(form, { applicant, reloadFlow }) {
    const { type, reason } = toRefs(form)
    const isOf = (code: number) => Number(form.type) === code

    const lengthText = shallowRef('')
    const length = useServerValue(
      () => {
        const { start_date, end_date, start_time, end_time } = form
        return start_date && end_date
          ? { type: Number(form.type), user_id: applicant.id, start_date, end_date, start_time, end_time }
          : undefined
      },
      FlowFormApi['RestManage/GetRestHour'],
      ({ total_time, str_time }) => {
        form.day = total_time
        lengthText.value = str_time
      },
    )
    // Once the user is known.
    watch(
      () => applicant.id,
      () => void length.run(),
      { once: true },
    )

    function clearSpan() {
      length.drop()
      Object.assign(form, noSpan())
      lengthText.value = ''
    }

    /** Time off is given for an overtime order. */
    const orderTitle = shallowRef('')
    function link({ id, flowId, title = '' }: LinkedOrder) {
      Object.assign(form, title && id ? { overtime_id: id, over_flow_id: flowId } : noOrder())
      orderTitle.value = title
    }
    onShow(() => {
      const order = takeBack<LinkedOrder>('overtimeInfo')
      // The form it was chosen for may have gone out meanwhile.
      if (order && isOf(TIME_OFF)) link(order)
    })
    const chooseOrder = () => openScreen('/relateOvertimeList', form.overtime_id ? { id: form.overtime_id } : {})
    const overtimeOrder = tapped('关联加班单', () => orderTitle.value, '请选择关联的加班单', chooseOrder, false)

    /** Days and reason belong to the type they were entered for. */
    function clear() {
      clearSpan()
      link({})
      form.reason = ''
    }
    function turnType(id: Id) {
      if (form.start_date && form.end_date) clear()
      else link({})
      form.type = id
      // It counts at once, and may have a flow of its own.
      reloadFlow()
    }
    function confirmType() {
      clear()
      Object.assign(form, { start_date: today(), end_date: today() })
      void length.run()
      reloadFlow()
    }

    const yearBalance: Field = () => isOf(YEARLY) && h(YearBalance, { key: applicant.id, user_id: applicant.id })

    return {
      fields: [
        choice('请假类型', type, '请选择类型', () => types, { onTurn: turnType, onConfirm: confirmType }),
        yearBalance,
        // The service expects a chosen day with a blank behind it.
        ...spanFields(form, { write: (day) => `${day} `, count: length.run, clear: clearSpan }),
        shown('时长(天)', () => lengthText.value, '计算得出', false),
        () => isOf(TIME_OFF) && overtimeOrder(),
        area('请假事由', reason, '请输入请假事由'),
      ],
      draft: draftFrom(FlowFormApi['RestManage/GetByUser'], (draft) => {
        const { start_date, end_date, day, reason } = draft
        Object.assign(form, { start_date: start_date ?? '', end_date: end_date ?? '', day, reason: reason ?? '' })
        Object.assign(form, { start_time: halfOf(draft.start_time), end_time: halfOf(draft.end_time) })
        form.type = types.find(({ id }) => sameId(id, draft.type))?.id ?? form.type
        lengthText.value = String(day || '')
        length.restored(day)
        return draft.person_name ? { id: draft.person_id, name: draft.person_name } : undefined
      }),
      figures: () => [form.day],
      refuse: length.ensureCurrent,
      // Everybody has days off of their own.
      applicantChosen: (_department, isAnother) => void (isAnother && length.run()),
      toSend: (as) => length.toSend(as, form, { day: 0 }),
      reset: clear,
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['RestManage/GetByPage'],
  rows: (record) => {
    const type = Number(record.type)
    return [
      ['发起人部门', record.dept_name],
      !!type && ['请假类型', LEAVE_NAMES[type]],
      type === 1 && record.address && ['公出地点', record.address],
      ['开始时间', record.start_date && `${record.start_date} ${halfName(record.start_time)}`],
      ['结束时间', record.end_date && `${record.end_date} ${halfName(record.end_time)}`],
      [type === 1 ? '时长（小时）' : '时长（天）', record.day],
      type === TIME_OFF && record.overtime_name && ['关联加班单', record.overtime_name],
      record.reason && ['请假事由', record.reason, { quote: true }],
    ]
  },
})
