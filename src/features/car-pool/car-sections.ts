import type { CarReservation, CarUseRecord, PoolCar } from '@/clients/erp/car-pool'
import type { Id } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import { listOf } from '@/utils/list-of'

export interface Section {
  title: string
  facts: readonly (readonly [label: string, value: unknown])[]
  /** Stands out below the others. */
  state?: readonly [label: string, value: string]
}

export const isReservation = (record?: CarUseRecord): boolean => Number(record?.request_state) > 0
const kindOf = (record?: CarUseRecord): 'borrow' | 'return' | undefined =>
  !record || isReservation(record) ? undefined : record.back_id ? 'return' : record.borrow_id ? 'borrow' : undefined

export const carSection = (car: PoolCar): Section => ({
  title: '车辆详情',
  facts: [
    ['车辆别名', car.name],
    ['公车车型', car.kind],
    ['车牌号', car.code],
    ['车辆容量', car.max_count],
    ['车辆停放位置', car.last_position],
    ['负责人', car.duty_name],
    ['负责人电话', car.duty_phone],
    ['里程(km)', car.last_mile],
    ['加油类型', car.oil_kind_name],
    ...(Number(car.is_audit) ? [['审批人', car.audit_person_name] as const] : []),
  ],
})

export const reservationSection = (reservation: CarReservation): Section => ({
  title: '预约信息',
  facts: [
    ['预约借车人', reservation.user_name],
    ['预约时间', reservation.req_time],
    ['预计还车时间', reservation.back_time],
    ['借车用途', reservation.purpose],
    ['出发地', reservation.from_address],
    ['目的地', reservation.to_address],
  ],
  state: ['预约状态', reservation.str_state],
})

/** Who has the car, or had it last, as the car itself knows it. */
export function lastUseSection(car: PoolCar): Section | undefined {
  if (car.back_time && car.back_name)
    return {
      title: '还车详情',
      facts: [
        ['还车人', car.back_name],
        ['还车时间', car.back_time],
        ['还车里程', car.back_mile],
      ],
    }
  if (car.borrow_time && car.user_name)
    return {
      title: '借车详情',
      facts: [
        ['借车人', car.user_name],
        ['出车时间', car.borrow_time],
        ['预计还车时间', car.expect_back_time],
      ],
    }
  return undefined
}

export function recordSection(record: CarUseRecord | undefined, car: PoolCar): Section | undefined {
  const kind = kindOf(record)
  if (!record || !kind) return undefined
  if (kind === 'return')
    return {
      title: '还车详情',
      facts: [
        ['还车人', record.back_name],
        ['还车时间', record.back_time],
        ['还车里程', record.back_mile],
        ['停车位置', record.back_position],
        ['车辆别名', record.name],
        ['车牌号', record.code],
      ],
      state: ['用车状态', car.state_name],
    }
  return {
    title: '借车详情',
    facts: [
      ['借车人', record.borrow_name],
      ['出车时间', record.borrow_time],
      ['预计还车时间', record.expect_back_time],
      ['借车用途', record.purpose],
      ['出发地', record.from_address],
      ['目的地', record.to_address],
    ],
    state: ['状态', car.state_name],
  }
}

/** The user's own requests behind a record, by their number in the title bar's menu. */
export function approvalsOf(record: CarUseRecord | undefined, user: Id): { id: 1 | 2; name: string }[] {
  if (!record || !kindOf(record)) return []
  const { borrow_flow_id, borrow_id, back_flow_id, back_id } = record
  return [
    ...(borrow_flow_id && sameId(borrow_id, user) ? [{ id: 1 as const, name: '借车审批单' }] : []),
    ...(back_flow_id && sameId(back_id, user) ? [{ id: 2 as const, name: '还车审批单' }] : []),
  ]
}

interface UseRecords {
  reserved?: readonly CarUseRecord[]
  finished?: readonly CarUseRecord[]
}
/** Which of the user's records a reloaded car is shown with. */
export function latestRecord({ reserved, finished }: UseRecords, car: PoolCar, wantsEnded: boolean): CarUseRecord | undefined {
  const [running] = listOf(reserved)
  const chosen = (wantsEnded && listOf(finished)[0]) || running
  return running ? chosen : (car.record ?? chosen)
}

/** After a form the user's running loan of its car counts, else the record that was in hand there: by now it may have ended. */
export const recordAfterForm = ({ reserved, finished }: UseRecords, before?: CarUseRecord): CarUseRecord | undefined =>
  listOf(reserved).find((one) => !isReservation(one)) ??
  // Reservations are numbered by themselves.
  listOf(finished).find((one) => isReservation(one) === isReservation(before) && sameId(one.id, before?.id)) ??
  before

/** What can be done with the car: borrow it, or give it back. */
export function deedOn(car: PoolCar, user: Id): '借车' | '还车' | undefined {
  if (Number(car.state) === 0) return '借车'
  return Number(car.state) === 1 && sameId(car.record?.borrow_id, user) ? '还车' : undefined
}

/** Why a free car can't be borrowed all the same. */
export const barOf = ({ bus_state, bus_state_name }: PoolCar): string | undefined =>
  [2, 3, 4].includes(Number(bus_state)) ? `车辆${bus_state_name ?? ''}，请借用其他车辆` : undefined
