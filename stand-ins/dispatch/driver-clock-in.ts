import type { Answers } from '../answers.ts'
import { clockIn } from '../company/clock-records.ts'

/** What drivers clock, and the states of their vehicles. */
export const driverClockIn: Answers = {
  insert_driver_kq: ({ head }) => clockIn(head.driver_id),
}
