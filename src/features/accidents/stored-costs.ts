import { reactive, toRef, watch } from 'vue'
import type { AccidentRecord } from '@/clients/erp/accident'
import type { Amount } from '@/clients/erp/types'
import { byEdition } from '@/clients/runtime-config'
import { type Field, line } from '@/widgets/fields'
import { COST_ROWS, costFields } from './cost-rows'
import { type Costs, countedCosts, netLoss, newCosts } from './net-loss'

interface Sheet {
  fields: readonly Field[]
  /** What a save sends of it. */
  toSend(): Partial<Costs>
}
const heldBy = (record: Partial<AccidentRecord>, none: Amount): Costs =>
  Object.assign({}, ...Object.entries(newCosts(none)).map(([key, otherwise]) => ({ [key]: record[key as keyof Costs] ?? otherwise })))

/** All twelve rows. The stored loss stands until an amount changes. */
function whole(record: Partial<AccidentRecord>, readOnly: boolean): Sheet {
  const costs = reactive(heldBy(record, 0))
  watch(
    () => countedCosts(costs),
    () => void (costs.n_loss_fee = netLoss(costs, 'drop')),
  )
  return { fields: costFields(costs, COST_ROWS.detail, { unit: '(元)', hint: readOnly ? '' : '请输入' }), toSend: () => costs }
}

/** Sums alone; the single costs stay as they were stored, and what was paid to the injured is never sent. */
function sums(record: Partial<AccidentRecord>, readOnly: boolean): Sheet {
  const costs = reactive(heldBy(record, ''))
  const injured = reactive({ fee: record.accident_total_fee ?? '' })
  const { n_fee, n_medical_fee, n_missed_fee, n_nursing_fee, n_food_fee, n_traffic_fee, n_insurance_post_fee } = record
  const single = { n_fee, n_medical_fee, n_missed_fee, n_nursing_fee, n_food_fee, n_traffic_fee, n_insurance_post_fee }
  return {
    fields: [
      line('人伤金额（元）', toRef(injured, 'fee'), '', { type: 'number', required: false }),
      ...costFields(costs, COST_ROWS.managerDetail, { typesLoss: true, hint: readOnly ? '' : '请输入' }),
    ],
    toSend: () => ({ ...costs, ...(single as Partial<Costs>) }),
  }
}

/** The costs of a stored accident. */
export const storedCosts = (record: Partial<AccidentRecord>, readOnly: boolean): Sheet =>
  byEdition({ enterprise: whole, manager: sums, dispatch: sums })(record, readOnly)
