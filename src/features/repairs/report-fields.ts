import { h, type Ref, toRefs } from 'vue'
import type { DictionaryItem, Id, PersonRecord, VehicleRecord } from '@/clients/erp/types'
import { byEdition } from '@/clients/runtime-config'
import { area, type Choice, choice, choicesOf, type Field, minute, picked, shown, toggle } from '@/widgets/fields'
import FormSearchList from '@/widgets/search/FormSearchList.vue'
import type { Workshop } from './repair-sources'
import { personOf, type ReportForm, vehicleOf } from './report-form'

export interface ReportSources {
  vehicles: Readonly<Ref<readonly VehicleRecord[]>>
  /** These may come while the form is open. */
  lists: { userinfo_List: PersonRecord[]; repair_category: DictionaryItem[]; repair_address: Workshop[] }
}

const moments = (year: number) => {
  const wide = { min: new Date(2000, 0, 1, 1, 1), max: new Date(2999, 11, 31, 23, 59) }
  return byEdition({
    enterprise: { min: new Date(year - 1, 0, 1, 1, 1), max: new Date(year + 1, 11, 31, 23, 59) },
    manager: wide,
    dispatch: wide,
  })
}
const FOLLOWS = '选择车辆后自动带出'
const CHOOSE = '点击选择'

export function reportFields(form: ReportForm, sources: ReportSources): readonly Field[] {
  const refs = toRefs(form)
  /** `types` 1 lists plates, 2 the numbers painted on the buses. */
  const vehicle = (label: string, key: 'v_num' | 'lp_num', types: 1 | 2) =>
    picked(
      label,
      () => form.vehicle?.[key] ?? '',
      CHOOSE,
      (close) =>
        h(FormSearchList, {
          mode: 'car',
          types,
          searchList: sources.vehicles.value,
          onSelectList: (one: unknown) => void (form.vehicle = one ? vehicleOf(one as VehicleRecord) : undefined),
          onCloseSearch: close,
        }),
      { title: '选择车辆', required: 'star' },
    )
  const person = (label: string, key: 'reporter' | 'driver', mode: 'user' | 'driver') =>
    picked(
      label,
      () => form[key]?.name ?? '',
      CHOOSE,
      (close) =>
        h(FormSearchList, {
          mode,
          searchList: sources.lists.userinfo_List,
          onSelectList: (one: unknown) => void (form[key] = one ? personOf(one as PersonRecord) : undefined),
          onCloseSearch: close,
        }),
      { title: `选择${label}`, required: key === 'reporter' && 'star' },
    )
  const categories = () => choicesOf(sources.lists.repair_category, 'c_code')
  const workshops = () => sources.lists.repair_address as readonly Choice[]
  const nameIn = (list: readonly Choice[], id: Id) => list.find((one) => one.id === id)?.name ?? ''

  return [
    vehicle('自编号', 'v_num', 2),
    vehicle('车牌号', 'lp_num', 1),
    () => shown('所属组织', () => form.vehicle?.group ?? '', form.vehicle ? '' : FOLLOWS, false)(),
    () => shown('车辆型号', () => form.vehicle?.kind ?? '', form.vehicle ? '' : FOLLOWS, false)(),
    () =>
      choice('报修类别', refs.type_child, CHOOSE, categories, {
        title: '报修类型',
        required: 'star',
        stored: form.type_child_name,
        onConfirm: (id) => (form.type_child_name = nameIn(categories(), id)),
      })(),
    minute('报修时间', refs.repair_time, CHOOSE, {
      title: '选择时间',
      required: 'star',
      seconds: 'chosen',
      opensAtValue: true,
      ...moments(new Date().getFullYear()),
    }),
    person('报修人', 'reporter', 'user'),
    () =>
      choice('报修地点', refs.repair_address_id, CHOOSE, workshops, {
        required: 'star',
        stored: form.repair_address,
        onConfirm: (id) => (form.repair_address = nameIn(workshops(), id)),
      })(),
    person('驾驶员', 'driver', 'driver'),
    toggle('是否拖车', refs.isTowed),
    area('报修描述', refs.repair_describe, '请输入报修描述', { required: 'star', max: 0 }),
  ]
}
