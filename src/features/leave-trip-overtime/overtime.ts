import { shallowRef, toRefs, watch } from 'vue'
import { AttendanceApi } from '@/clients/erp/attendance'
import { FlowFormApi } from '@/clients/erp/flow-form'
import { answered } from '@/clients/erp/request'
import type { Amount, Id } from '@/clients/erp/types'
import { describle, isOk, sameId } from '@/clients/reply'
import { defineApply, draftFrom } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { useServerValue } from '@/features/approval-core/apply/server-value'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { untilItComes } from '@/shell/missing'
import { tell, tellMissing } from '@/shell/tell'
import { formatDateMinute } from '@/utils/date-format'
import { area, type Choice, choice, minute, note, shown } from '@/widgets/fields'
import { kindOf, offeredKinds, refuseTimes, ruleTypeOf } from './overtime-rules'

const noTimes = () => ({ start_time: '', end_time: '', hour: '' as Amount })
const blank = () => ({ typename: '', type: null as Id | null, ...noTimes(), totalAmount: '' as Amount, reason: '', flow_id: '' })

export const apply = defineApply({
  order: '加班单',
  layout: {
    ...layouts.first,
    labels: { applicant: '加班人', department: '', waiting: '请选择加班人' },
    longLabels: true,
    applicantRequired: true,
    attachments: { size: 'KB', kitLimit: 5 },
    savedDraftOf: 'applicant',
    nextApplicant: 'same',
  },

  create: () => ({ user_id: '' as Id, ...blank() }),

  setup(form, { applicant, reloadFlow, emptied }) {
    const { type, start_time, end_time, reason } = toRefs(form)

    /** What the applicant may ask for; nothing until it is known. */
    const kinds = shallowRef<Choice[]>()
    /** Why they haven't come. They never come for good: the next applicant has others. */
    async function askKinds(user_id: Id): Promise<string | false> {
      kinds.value = undefined
      const reply = await answered(AttendanceApi['OaJbgz/GetUserRule']({ user_id }))
      if (!sameId(user_id, applicant.id)) return false
      if (!isOk(reply)) return describle(reply)
      kinds.value = offeredKinds(reply.context)
      return false
    }
    watch(
      () => applicant.id,
      async (id) => {
        const refused = await askKinds(id)
        if (refused !== false) tellMissing(refused)
      },
    )
    untilItComes(async () => !!applicant.id && !kinds.value && askKinds(applicant.id))
    // A draft may hold a kind that isn't offered any more. Its applicant counts, who is known by then.
    const dropUnoffered = () => kinds.value && !kinds.value.some(({ id }) => id === form.type) && setKind(null)
    watch([kinds, type], dropUnoffered, { flush: 'post' })

    const pay = useServerValue(
      () => {
        const { start_time: start, end_time: end } = form
        return start && end && form.type ? { user_id: applicant.id, type: ruleTypeOf(Number(form.type)), start, end } : undefined
      },
      FlowFormApi['OaWorkOvertime/GetTimesData'],
      ({ work_hours, work_fee }) => {
        Object.assign(form, { hour: work_hours ?? '', totalAmount: work_fee ?? '' })
        if (work_fee == null) tell('该申请人未安排加班规则,请联系管理员添加', 2000)
      },
    )
    function clearTimes() {
      pay.drop()
      Object.assign(form, noTimes())
    }
    async function count() {
      if (!form.start_time || !form.end_time) return
      const refusal = refuseTimes(form.start_time, form.end_time, form.type)
      if (refusal?.clears) clearTimes()
      if (refusal) return tell(refusal.words, refusal.clears ? 1500 : 2000)
      const refused = pay.run()
      reloadFlow()
      tell((await refused) ?? '', 2000)
    }

    const wheel = { emptiedByWheel: true, onChanged: count }

    function setKind(id: unknown) {
      const kind = kindOf(id)
      Object.assign(form, { type: kind?.id ?? null, typename: kind?.name ?? '' })
    }
    /** A kind counts as soon as the wheel stands at it. */
    function chooseKind(id: Id) {
      setKind(id)
      void count()
    }
    const withSeconds = (time: string) => (time ? `${time}:00` : undefined)

    return {
      fields: [
        choice('加班类型', type, '请选择类型', () => kinds.value ?? [], { onTurn: chooseKind, onConfirm: chooseKind }),
        minute('开始时间', start_time, '请选择时间', wheel),
        minute('结束时间', end_time, '请选择时间', wheel),
        note('加班单的开始时间和结束时间只能选择同一天'),
        shown('时长（小时）', () => String(form.hour), '计算得出', false),
        shown('总计金额(元)', () => String(form.totalAmount), '计算得出', { message: '请选择输入总计金额' }),
        area('加班事由', reason, '请输入加班事由'),
      ],
      draft: draftFrom(FlowFormApi['OaWorkOvertime/LookDraft'], (draft) => {
        const { start_time, end_time, hour, fee, reason } = draft
        setKind(draft.type)
        Object.assign(form, {
          start_time: formatDateMinute(start_time),
          end_time: formatDateMinute(end_time),
          hour: hour ?? '',
          totalAmount: fee ?? '',
          reason: reason ?? '',
        })
        pay.restored(Number(hour) && fee)
        return { id: draft.user_id, name: draft.user_name ?? '' }
      }),
      figures: () => [form.hour, form.totalAmount],
      refuse: pay.ensureCurrent,
      // Without its pay the form doesn't come that far.
      askAgain: () => void pay.ensureCurrent().then((refused = '') => tell(refused, 2000)),
      toSend: (as) =>
        as === 'flow'
          ? form
          : {
              ...pay.toSend(as, form, { hour: '', totalAmount: '' }),
              start_time: withSeconds(form.start_time),
              end_time: withSeconds(form.end_time),
            },
      applicantChosen(_department, isAnother) {
        clearTimes()
        Object.assign(form, blank())
        emptied()
        if (isAnother) return
        void askKinds(applicant.id)
        reloadFlow()
      },
      /** Whatever came of it, hours and pay are counted anew for the next one. */
      submitEnded() {
        clearTimes()
        form.totalAmount = ''
      },
    }
  },
})

/** Records have words of their own for the kinds. */
const names = ['节假日加班', '双休日加班', '延时加班']

export const detail = defineDetail({
  load: FlowFormApi['OaWorkOvertime/LookDetail'],
  tellsReply: true,
  hidesBehalf: true,
  rows: (record) => [
    ['加班人', record.user_name],
    !!Number(record.type) && ['加班类型', names[Number(record.type) - 1]],
    ['开始时间', record.start_time],
    ['结束时间', record.end_time],
    ['时长(小时)', record.hour],
    ['总金额(元)', record.fee],
    record.reason && ['加班事由', record.reason, { quote: true }],
  ],
})
