/*
 * Reports clock records from the company's data, as a list, as counts by state, or summed for each
 * driver, and reads or changes the shared clock rule. Periods run from begin_time to the end that
 * endOf gives for end_time.
 */
import { type Answers, Refusal } from '../answers.ts'
import { type ClockRecord, clockRecords, clockRule } from '../company/clock-records.ts'
import { endOf, timeOf } from '../company/trips.ts'

const between = ({ begin_time, end_time }: Record<string, string>, driver?: unknown) =>
  clockRecords(timeOf(begin_time), endOf(end_time), driver)
const inState = (records: ClockRecord[], state: number) => records.filter(({ i_kq_state }) => String(i_kq_state) === String(state))

/** Clock records of one driver or of all, and how drivers clock in. */
export const attendance: Answers = {
  get_driver_kq_detail_ex: ({ data, head }) => ({ items: between(data, head.driver_id || undefined) }),
  get_kq_distance: () => ({ distance: clockRule.distance, set: clockRule }),
  set_kq_distance: ({ data }) => void Object.assign(clockRule, data),
  get_kq_type_count: ({ data }) => {
    const records = between(data)
    // States 0, 1 and 2 are on time, late and missed; late drivers did clock in, so they count in
    // kq_count too.
    const [onTime, late, missed] = [0, 1, 2].map((state) => inState(records, state).length)
    return { kq_count: (onTime ?? 0) + (late ?? 0), late_kq_count: late, no_kq_count: missed }
  },
  get_driver_kq_sum_count: ({ data }) => {
    const wanted = inState(between(data), data.i_kq_state)
    const items = [...new Set(wanted.map(({ driver_id }) => driver_id))].map((driver_id) => {
      const own = wanted.filter((record) => record.driver_id === driver_id)
      const late_min = own.reduce((sum, record) => sum + record.late_min, 0)
      // The records were already narrowed to one state, so both counts are the same number, to be
      // read by the state asked for.
      return { driver_id, driver_name: own[0]?.driver_name, late_count: own.length, late_min, no_count: own.length }
    })
    if (!data.page_index) return { items }
    // Page 2 with 10 to a page is slice(10, 20). An empty first page is a valid answer; an empty
    // later one is refused.
    const page = items.slice((data.page_index - 1) * data.page_count, data.page_index * data.page_count)
    if (!page.length && data.page_index > 1) throw new Refusal('没有更多数据')
    return { items: page }
  },
}
