import { erpModule, get } from './endpoint'
import { administrativeForms } from './forms/administrative'
import { carPoolForms } from './forms/car-pool'
import { financeForms } from './forms/finance'
import { flowBoxes, flowEngine, staffTree } from './forms/flow'
import { inspectionForms } from './forms/inspection'
import { leaveForms } from './forms/leave'
import { unionForms } from './forms/union'

export const FlowFormApi = {
  ...flowBoxes,
  ...flowEngine,
  ...staffTree,
  ...leaveForms,
  ...administrativeForms,
  ...financeForms,
  ...unionForms,
  ...inspectionForms,
  ...carPoolForms,
  ...erpModule({
    'WorkPlace/GetWaitMessagecount': get<undefined, { app_message_count: number; wait_count: number }>(),
  }),
}
