import { shallowRef, toRefs } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { Id } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import { defineApply, draftFrom, restore } from '@/features/approval-core/apply/apply-form'
import { layouts } from '@/features/approval-core/apply/layouts'
import { useServerValue } from '@/features/approval-core/apply/server-value'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { tell } from '@/shell/tell'
import { area, line, minute, shown } from '@/widgets/fields'

const noTimes = () => ({ start_time: '', end_time: '', hours: 0 })

export const apply = defineApply({
  order: '公出',
  layout: {
    ...layouts.absence,
    attachments: { size: 'auto', pictureError: 'reply' },
  },

  create: () => ({ user_name: '', person_id: null as Id | null, address: '', ...noTimes(), reason: '', flow_id: '' }),

  setup(form, { applicant, self, reloadFlow }) {
    const { address, start_time, end_time, reason } = toRefs(form)
    const hoursText = shallowRef('')

    /** A draft for somebody else still counts the hours of whoever opens it, until a person is chosen. */
    let countsFor = self
    const hours = useServerValue(
      () => {
        const { start_time: start_date, end_time: end_date } = form
        return start_date && end_date ? { type: 1, user_id: countsFor.id, start_date, end_date } : undefined
      },
      FlowFormApi['RestManage/GetRestHour'],
      ({ total_time, str_time }) => {
        form.hours = total_time
        hoursText.value = str_time
        reloadFlow()
      },
    )
    function clearTimes() {
      hours.drop()
      Object.assign(form, noTimes())
      hoursText.value = ''
    }
    async function timesChanged() {
      const { start_time: start, end_time: end } = form
      if (start && end && end <= start) {
        tell('开始时间必须小于结束时间')
        clearTimes()
      } else tell((await hours.run()) ?? '')
    }
    const own = { seconds: 'sent', onChanged: timesChanged } as const

    return {
      fields: [
        line('外出地点', address, '请输入外出地点'),
        minute('开始时间', start_time, '请选择时间', own),
        minute('结束时间', end_time, '请选择时间', own),
        shown('时长(小时)', () => hoursText.value, '计算得出', false),
        area('请假事由', reason, '请输入请假事由'),
      ],
      draft: draftFrom(
        FlowFormApi['OaOfficeTravel/GetByUser'],
        (draft) => {
          restore(form, draft, 'address', 'start_time', 'end_time', 'hours', 'reason')
          hoursText.value = String(form.hours || '')
          hours.restored(form.hours)
          return draft.person_name ? { id: draft.person_id, name: draft.person_name } : undefined
        },
        { refuse: () => (form.address || form.start_time || form.end_time || form.reason ? undefined : '请填写信息后再保存') },
      ),
      refuse: hours.ensureCurrent,
      toSend: (as) => hours.toSend(as, form, { hours: 0 }),
      applicantChosen(_department, isAnother) {
        if (!isAnother && sameId(countsFor.id, applicant.id)) return
        countsFor = applicant
        void hours.run()
      },
      reset() {
        countsFor = self
        clearTimes()
      },
    }
  },
})

export const detail = defineDetail({
  load: FlowFormApi['OaOfficeTravel/GetByPage'],
  ownStateOnly: true,
  rows: (record) => [
    ['申请人', record.user_name],
    ['发起人部门', record.dept_name],
    ['外出地点', record.address],
    ['开始时间', record.start_time?.slice(0, 16)],
    ['结束时间', record.end_time?.slice(0, 16)],
    ['请假时长', record.hours != null && `${record.hours}小时`],
    ['申请事由', record.reason, { quote: true }],
  ],
})
