import { FlowFormApi } from '@/clients/erp/flow-form'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { leaveTypes, nameOf, overtimeTypes, YEARLY } from './types'

export const leave = {
  detail: defineDetail({
    load: FlowFormApi['RestManage/GetByPage'],
    rows: (record) => [
      ['发起人部门', record.dept_name],
      !!record.type && ['请假类型', nameOf(leaveTypes, record.type)],
      ['开始时间', record.start_date],
      ['结束时间', record.end_date],
      [Number(record.type) === YEARLY ? '时长（天）' : '时长（小时）', record.day],
      ['请假事由', record.reason, { quote: true }],
    ],
  }),
}

export const overtime = {
  detail: defineDetail({
    load: FlowFormApi['OaWorkOvertime/LookDetail'],
    rows: (record) => [
      ['加班人', record.user_name],
      !!record.type && ['加班类型', nameOf(overtimeTypes, record.type)],
      ['开始时间', record.start_time],
      ['结束时间', record.end_time],
      ['时长(小时)', record.hour],
      ['标准(元/小时)', record.standard],
      ['总金额(元)', record.fee],
      ['加班事由', record.reason, { quote: true }],
    ],
  }),
}
