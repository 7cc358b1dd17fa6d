import type { AlarmExceptionRecord, DeviceExceptionRecord, ExceptionShiftRecord, PersonExceptionRecord } from '@/clients/dispatch/dispatch'
import { alarmMenu } from './handling'

/** What the card of an exception shows below its line, in reading order, and what can be done there. */
export interface ExceptionCard<Row> {
  /** The vehicle stands beside the line, not below it. */
  aside?: boolean
  facts(row: Row): [label: string, value: string][]
  menu?(row: Row): readonly string[]
}

export const AbnormalShiftItem: ExceptionCard<ExceptionShiftRecord> = {
  aside: true,
  facts: (trip) => [
    ['当前车辆状态：', trip.current_state],
    ['异常类型：', trip.error_type],
    ['', trip.anomaly_gen_time],
  ],
}

export const AbnormalAlarm: ExceptionCard<AlarmExceptionRecord> = {
  facts: (alarm) => [
    ['任务号：', alarm.task_number],
    ['异常类型：', alarm.error_type],
    ['规定发车时间：', alarm.departure_time],
    ['处理状态：', alarm.do_state],
    ['报警产生时间：', alarm.alarm_gen_time],
  ],
  menu: ({ error_type }) => alarmMenu(error_type),
}

export const AbnormalEquipment: ExceptionCard<DeviceExceptionRecord> = {
  aside: true,
  facts: (device) => [
    ['当前车辆状态：', device.current_state],
    ['', device.anomaly_gen_time],
  ],
  menu: () => ['报修', '轨迹查询'],
}

export const AbnormalPeopel: ExceptionCard<PersonExceptionRecord> = {
  facts: (person) => [
    ['考勤状态：', person.check_state],
    ['最近一次考勤司机：', person.recent_driver],
    ['最近一次考勤时间：', person.recent_time],
    ['异常产生时间：', person.anomaly_gen_time],
  ],
}
