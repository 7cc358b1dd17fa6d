/*
 * Lists staff as id and name pairs, leaving out those without a driver id.
 */
import type { Answers } from '../answers.ts'
import { staff } from '../company/people.ts'

export const shiftManagement: Answers = {
  get_driver_info_for_app: () => ({
    items: staff.flatMap(({ driverId, name }) => (driverId ? { driver_id: driverId, driver_name: name } : [])),
  }),
}
