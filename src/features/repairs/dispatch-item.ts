import type { MaintainProject, RepairOrderItem } from '@/clients/erp/repair-order'
import type { Id, Sent } from '@/clients/erp/types'
import { multiplyAmounts } from '@/utils/money-capitals'

/** A piece of work as it is put together; hours and fee of the project are the standard ones. */
export type ItemForm = Omit<RepairOrderItem, 'id'> & { id?: Id | undefined }

export const newItem = (): ItemForm => ({
  ...{ id: undefined, order_id: '', item_id: '', item_name: '', group_name: '', hours: '', price: '' },
  ...{ shop_id: '', shop_name: '', person_id: '', person_name: '', count: 1, actual_hours: '', actual_fee: '' },
})
export function itemOf(item: Partial<RepairOrderItem>): ItemForm {
  const form = newItem()
  for (const key of Object.keys(form) as (keyof ItemForm)[]) if (item[key] != null) Object.assign(form, { [key]: item[key] })
  return form
}

/** Hours and fee follow from the quantity; a fee typed by hand gives way. */
export function recalculate(form: ItemForm): void {
  if (!form.item_name) return
  form.actual_hours = multiplyAmounts(form.count, form.hours)
  form.actual_fee = multiplyAmounts(form.count, form.price)
}

export function takeProject(form: ItemForm, project: MaintainProject | undefined): void {
  const { i_id = '', c_name = '', group_name = '', i_hours = '', n_price = '' } = project ?? {}
  Object.assign(form, { item_id: i_id, item_name: c_name, group_name, hours: i_hours, price: n_price })
  recalculate(form)
}

/** The first thing that is missing, in words. */
export const missingIn = ({ item_id, shop_id }: ItemForm): string => (!item_id ? '请选择派工项目' : !shop_id ? '请选择维修班组' : '')

export const payloadOf = (form: ItemForm, orderId: Id): Sent<RepairOrderItem> => {
  const { id, order_id, actual_hours, actual_fee, count, item_id, shop_id, person_id } = form
  const own = id === undefined ? { order_id: orderId } : { id, order_id }
  return { ...own, actual_hours, actual_fee, count, item_id, shop_id, person_id }
}
