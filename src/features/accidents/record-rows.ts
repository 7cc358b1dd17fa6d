import { computed, h, reactive, toRefs } from 'vue'
import type { AccidentRecord } from '@/clients/erp/accident'
import type { Id, LineRecord, PersonRecord, VehicleRecord } from '@/clients/erp/types'
import { byEdition } from '@/clients/runtime-config'
import { pastMoments } from '@/widgets/dates/offered-days'
import { area, day, type Field, line, minute, picked, sheet, shown } from '@/widgets/fields'
import { type Cleared, isClearEntry } from '@/widgets/search/clear-entry'
import PagedSearchList from '@/widgets/search/PagedSearchList.vue'
import type { AccidentForm } from './accident-form'
import type { AccidentSources, CodeField } from './accident-sources'
import LineSearch from './LineSearch.vue'

const TITLES = {
  enterprise: { line: '选择线路', driver: '选择驾驶员', person: '选择经办人' },
  manager: { line: '选择车辆', driver: '选择车辆', person: '选择车辆' },
}
const RULES = {
  /** "清空所选" empties the field; in the manager's edition it only closes the search. */
  enterprise: { clears: true, titles: TITLES.enterprise },
  manager: { clears: false, titles: TITLES.manager },
}
const rules = () => byEdition({ ...RULES, dispatch: RULES.manager })

/** What a search reports: its entry to `take`, "清空所选" with the hints for the emptied fields to `clear`. */
const answer =
  <T>(take: (entry: T) => void, clear: (hints: Record<string, string>) => void) =>
  (entry: unknown) => {
    if (!isClearEntry(entry as T | Cleared)) take(entry as T)
    else if (rules().clears) clear(entry as Record<string, string>)
  }

export type Starred = 'vehicle' | 'line' | 'driver' | 'time' | 'address' | 'describe' | CodeField
interface RowOptions {
  starred: readonly Starred[]
  /** Characters of the description, counted; 0 for as many as one likes. */
  most?: number
  /** Words the codes that the code tables don't know, or not yet. */
  record?: Partial<AccidentRecord>
  /** Without hints for what is empty. */
  readOnly?: boolean
}

/** The rows of an accident, the same for a new one and for a stored one. */
export function accidentRows(form: AccidentForm, sources: AccidentSources, own: RowOptions): readonly Field[] {
  const { starred, most = 0, record = {}, readOnly = false } = own
  const { titles } = rules()
  const refs = toRefs(form)
  const star = (row: Starred) => (starred.includes(row) ? 'star' : false)
  const hint = (text: string) => (readOnly ? '' : text)
  /** A vehicle without an organisation or a line brings none. */
  const besideVehicle = { group: '', line: hint('点击选择线路') }
  const toCome = hint('选择车辆后自动带出')
  const follows = reactive(form.i_vehicle_id ? { ...besideVehicle } : { group: toCome, line: toCome })

  const takeVehicle = ({ id, v_num, lp_num, group_name, line_id, line_name }: VehicleRecord) => {
    Object.assign(form, {
      ...{ vehicle_number: v_num, lincense_plate_number: lp_num, i_vehicle_id: id, department_name: group_name },
      ...{ i_line_id: line_id, line: line_name },
    })
    Object.assign(follows, besideVehicle)
  }
  const clearVehicle = ({ group_name, line_name }: Record<string, string>) => {
    Object.assign(form, {
      vehicle_number: '',
      lincense_plate_number: '',
      i_vehicle_id: null,
      department_name: '',
      i_line_id: null,
      line: '',
    })
    Object.assign(follows, { group: group_name, line: line_name })
  }
  const vehicle = (types: 1 | 2) => (onCloseSearch: () => void) =>
    h(PagedSearchList<VehicleRecord>, {
      types,
      searchList: sources.vehicles,
      onSelectList: answer(takeVehicle, clearVehicle),
      onCloseSearch,
    })

  const chooseLine = (onCloseSearch: () => void) => {
    const take = ({ id, name }: LineRecord) => void Object.assign(form, { i_line_id: id, line: name })
    const clear = ({ name = '' }: Record<string, string>) => {
      take({ id: '', name: '' })
      follows.line = name
    }
    return h(LineSearch, { lines: sources.lines, find: sources.findLines, onSelectList: answer(take, clear), onCloseSearch })
  }

  /** One entry of a code table. */
  const code = (label: string, field: CodeField, stored: string | null | undefined) => {
    const id = computed<Id | null>({
      get() {
        const held = form[field]
        const one = Array.isArray(held) ? held.join() : held
        // A record may have the words alone.
        return one || stored || one
      },
      set: (chosen) => void Object.assign(form, { [field]: field === 'accident_reasons' ? [chosen] : chosen }),
    })
    return sheet(label, id, hint(`选择${label}`), () => sources.codes[field] ?? [], { required: star(field), stored: stored ?? null })
  }

  return [
    picked('自编号', () => form.vehicle_number ?? '', hint('点击选择自编号'), vehicle(1), { title: '选择车辆', required: star('vehicle') }),
    picked('车牌号', () => form.lincense_plate_number ?? '', hint('点击选择车牌号'), vehicle(2), {
      title: '选择车辆',
      required: star('vehicle'),
    }),
    () => shown('所属组织', () => form.department_name ?? '', follows.group, false)(),
    () => picked('线路', () => form.line ?? '', follows.line, chooseLine, { title: titles.line, required: star('line') })(),
    personRow('驾驶员', form, ['i_driver_id', 'driver_name'], sources, {
      title: titles.driver,
      hint: hint('点击选择驾驶员'),
      required: star('driver'),
    }),
    minute('事发时间', refs.d_accident_date, hint('请选择时间'), {
      title: '选择日期与时间',
      required: star('time'),
      seconds: 'shown',
      ...pastMoments(),
    }),
    code('事故性质', 'i_accident_nature', record.accident_nature),
    code('事故责任', 'i_accident_duty', record.accident_duty),
    code('事故类型', 'i_accident_type', record.accident_type),
    code('事故原因', 'accident_reasons', record.accident_reason),
    code('事故类别', 'i_accident_category', record.accident_category),
    line('事故地点', refs.c_accident_address, '', { required: star('address') }),
    code('事故地点类别', 'i_accident_address_type', record.accident_address_type),
    area('事故描述', refs.c_describe, hint('请输入'), { required: star('describe'), max: most }),
  ]
}

type PersonFields = readonly [id: 'i_driver_id' | 'i_result_person', name: 'driver_name' | 'agent']
function personRow(
  label: string,
  form: AccidentForm,
  [id, name]: PersonFields,
  sources: AccidentSources,
  { title, hint, required = false }: { title: string; hint: string; required?: 'star' | false },
): Field {
  const take = (person: { id: Id | null; name: string }) => void Object.assign(form, { [id]: person.id, [name]: person.name })
  const choose = answer<PersonRecord>(take, () => take({ id: null, name: '' }))
  const search = (onCloseSearch: () => void) =>
    h(PagedSearchList<PersonRecord>, {
      mode: id === 'i_driver_id' ? 'driver' : 'user',
      types: 4,
      searchList: sources.persons,
      onSelectList: choose,
      onCloseSearch,
    })
  return picked(label, () => form[name] ?? '', hint, search, { title, required })
}

/** How the accident was dealt with. */
export function handlingRows(form: AccidentForm, sources: AccidentSources, { most = 0, readOnly = false } = {}): readonly Field[] {
  const { clears, titles } = rules()
  const { d_result_date, c_result_remark } = toRefs(form)
  const hint = clears && !readOnly ? '选择经办人' : ''
  return [
    personRow('经办人', form, ['i_result_person', 'agent'], sources, { title: titles.person, hint }),
    day('处理日期', d_result_date, '', { title: '选择日期', required: false, ...pastMoments() }),
    area('处理意见', c_result_remark, readOnly ? '' : '请输入', { required: false, max: most }),
  ]
}
