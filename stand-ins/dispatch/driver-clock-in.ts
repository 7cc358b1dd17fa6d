/*
 * Lets drivers clock in and ask for a vehicle state such as a breakdown or refuelling. Requests
 * stay in memory, newest first, and no timer answers them: each carries the moment from which it
 * counts as agreed, and reading compares that with the clock.
 */
import type { VehicleStateRequest } from '../../src/clients/dispatch/driver.ts'
import { type Answers, Refusal } from '../answers.ts'
import { clockIn, clockRecords } from '../company/clock-records.ts'
import { lineById } from '../company/lines.ts'
import { momentText, timeOf } from '../company/trips.ts'
import { vehicleById } from '../company/vehicles.ts'

/** What a driver may ask for. */
const STATES = {
  ...{ 12306: '路堵', 12308: '纠纷', 12321: '故障', 12322: '事故', 12328: '请求排班', 12336: '放空' },
  ...{ 12337: '包车', 12338: '加油', 12339: '请求通话', 12340: '换车', 12312: '营运' },
}

interface Request {
  /** Vehicle, driver and line. */
  of: string
  /**
   * The omitted fields depend on whether the request is answered, so they are added at reading
   * time.
   */
  shown: Omit<VehicleStateRequest, 'c_result' | 'd_date_answer' | 'i_answer_user'>
  /** When a dispatcher agrees: half a minute later. */
  answered: number
}
/** The newest first. */
const requests: Request[] = []
/**
 * Gives a key such as "12,3,7". A driver who changes vehicle or line therefore starts with an
 * empty list.
 */
const ownerOf = (data: Record<string, unknown>) => [data.vehicle_id, data.driver_id, data.line_id].join()
const isAnswered = ({ answered }: Request) => answered <= Date.now()

/** What drivers clock, and the states of their vehicles. */
export const driverClockIn: Answers = {
  // Without a driver it tells everybody's.
  get_driver_kq_detail: ({ data, head }) => ({
    items: clockRecords(timeOf(data.begin_time), timeOf(data.end_time), head.driver_id || undefined),
  }),
  insert_driver_kq({ head }) {
    const now = Date.now()
    // The span from now to now serves only to see whether the driver has a record to clock;
    // without one, clockIn isn't reached.
    if (!clockRecords(now, now, head.driver_id).length) throw new Refusal('今日暂无排班')
    clockIn(head.driver_id, now)
  },

  get_vehicle_change_state: () => ({ items: Object.entries(STATES).map(([value, name]) => ({ name, value: Number(value) })) }),
  get_vehicle_state_info({ data }) {
    // The list keeps its newest-first order, so find gives the latest agreed state. A newer
    // request still waiting is passed over, and with none agreed the state is 12312, operating.
    const own = requests.filter(({ of }) => of === ownerOf(data))
    return {
      state: own.find(isAnswered)?.shown.i_key_value ?? 12312,
      items: own.map((request) => ({
        ...request.shown,
        ...(isAnswered(request)
          ? { c_result: '2', d_date_answer: momentText(request.answered), i_answer_user: '张伟' }
          : { c_result: 0, d_date_answer: '', i_answer_user: '' }),
      })),
    }
  },
  add_vehicle_state({ data }) {
    const shown = {
      ...{ i_key_value: data.key_value, i_date_receive: momentText(Date.now()), i_driver_id: data.driver_id },
      ...{ line_name: lineById(data.line_id)?.name ?? '', veh_no_code: vehicleById(data.vehicle_id)?.plate ?? '' },
    }
    requests.unshift({ of: ownerOf(data), shown, answered: Date.now() + 30_000 })
    return { items: 1 }
  },
}
