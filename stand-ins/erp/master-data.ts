import type { Answers } from '../answers.ts'
import { people } from '../company/people.ts'

export const masterData: Answers = {
  'SysPerson/GetListByApp': ({ data }) => ({
    list: people
      .filter(({ driverId }) => String(data.i_is_driver) !== '1' || driverId)
      .map(({ id, name, driverId }) => ({ id, name, is_driver: driverId ? 1 : 0 })),
  }),
}
