import type { Answers } from '../answers.ts'
import { poolCars } from '../company/pool-cars.ts'

/** Company cars and who uses them. */
export const carPool: Answers = {
  'BusManage/GetByPage': () => poolCars,
}
