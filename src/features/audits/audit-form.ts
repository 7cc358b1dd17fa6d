import { h, toRefs } from 'vue'
import type { DeptTreeNode, Id, LineRecord, PersonRecord, VehicleRecord } from '@/clients/erp/types'
import type { AuditRecord, PenaltyBasisNode } from '@/clients/erp/violation'
import { byEdition } from '@/clients/runtime-config'
import { formatDate, formatTime } from '@/utils/date-format'
import { pastMoments } from '@/widgets/dates/offered-days'
import { area, type Field, line, minute, picked, sheet, shown } from '@/widgets/fields'
import { isClearEntry } from '@/widgets/search/clear-entry'
import DepartmentList from '@/widgets/search/departmentList.vue'
import SearchListTwo from '@/widgets/search/SearchListTwo.vue'
import type { AuditSources } from './audit-sources'

const TITLES = {
  enterprise: { vehicle: '选择车辆', driver: '选择驾驶员' },
  manager: { vehicle: '选择车辆/驾驶员', driver: '选择车辆/驾驶员' },
}
const RULES = {
  /** A line can be chosen by itself; a basis brings its amount and points; a record that is only read says when it has no item. */
  enterprise: { lineByHand: true, basisFills: true, origin: '选择违规来源', noItem: '选择违规项目', titles: TITLES.enterprise },
  manager: { lineByHand: false, basisFills: false, origin: '选择来源', noItem: '', titles: TITLES.manager },
}
const rules = () => byEdition({ ...RULES, dispatch: RULES.manager })

type Text = string | null
export interface AuditForm {
  v_num: Text
  lp_num: Text
  i_vehicle_id: Id | null
  group_name: Text
  i_line_id: Id | null
  line_name: Text
  i_driver_id: Id | null
  driver_name: Text
  d_violation_date: string
  c_source: Id | null
  i_department_id: Id | null
  department: Text
  c_violation_item: Id | null
  /** The manager's edition sends an empty list where none is chosen. */
  i_check_id: Id | null | readonly never[]
  check_item: Text
  check_amount: string | number | null
  check_core: string | number | null
  c_remark: Text
}

const EMPTY = {
  ...{ v_num: '', lp_num: '', i_vehicle_id: '', group_name: '', i_line_id: '', line_name: '', i_driver_id: '', driver_name: '' },
  ...{
    c_source: '',
    i_department_id: '',
    department: '',
    c_violation_item: '',
    check_item: '',
    check_amount: '',
    check_core: '',
    c_remark: '',
  },
}
export const newAudit = (now: Date): AuditForm => ({
  ...EMPTY,
  d_violation_date: byEdition({
    enterprise: `${formatDate(now)} ${formatTime(now)}`,
    manager: `${formatDate(now)} 00:00:00`,
    dispatch: '',
  }),
  i_check_id: byEdition<Id | readonly never[]>({ enterprise: '', manager: [], dispatch: '' }),
})
export const formOf = (record: AuditRecord): AuditForm => {
  const form = { ...newAudit(new Date()) }
  for (const key of Object.keys(form) as (keyof AuditForm)[]) Object.assign(form, { [key]: record[key] ?? null })
  form.d_violation_date ??= ''
  if (byEdition({ enterprise: true, manager: false, dispatch: false })) {
    form.c_violation_item ??= ''
    form.c_remark ??= ''
  }
  return form
}

/** What is stored; names that follow from an id aren't sent. */
export function payloadOf(form: AuditForm) {
  const { v_num, lp_num, line_name, driver_name, department, check_item, ...sent } = form
  return { ...sent, group_name: form.group_name ?? '' }
}

const NEEDED = [
  ['i_vehicle_id', '自编号/车牌号未选择'],
  ['i_line_id', '线路未选择'],
  ['i_driver_id', '驾驶员未选择'],
  ['c_source', '违规来源未选择'],
  ['i_department_id', '责任部门未选择'],
  ['c_violation_item', '违规项目未选择'],
  ['i_check_id', '处罚依据未选择'],
] as const
type Needed = (typeof NEEDED)[number][0]
/** The first thing that is missing, in words; '' when the form is complete. */
export const missing = (form: AuditForm, needed: readonly Needed[] = NEEDED.map(([key]) => key)): string =>
  NEEDED.find(([key]) => needed.includes(key) && !form[key])?.[1] ?? ''

const clearVehicle = (form: AuditForm) =>
  Object.assign(form, { v_num: '', lp_num: '', i_vehicle_id: '', group_name: '', i_line_id: '', line_name: '' })
const takeVehicle = (form: AuditForm, { id, v_num, lp_num, group_name, line_id, line_name }: VehicleRecord) =>
  Object.assign(form, { v_num, lp_num, i_vehicle_id: id, group_name, i_line_id: line_id, line_name })

/** A picker of the screen: its entry or "清空所选" goes to `take` and `clear`. */
const search =
  <T>(mode: 'car' | 'driver' | 'duty' | 'allLine', entries: () => readonly T[], take: (entry: T) => void, clear: () => void, types = 2) =>
  (close: () => void) =>
    h(DepartmentList, {
      mode,
      types,
      searchList: entries(),
      onSelectList: (entry: unknown) => (isClearEntry(entry as T) ? clear() : take(entry as T)),
      onCloseSearch: close,
    })

export type AuditRow = 'line' | 'department' | 'item' | 'basis'
export interface AuditFieldOptions {
  /** Rows with a star beside those that always have one. */
  starred: readonly AuditRow[]
  /** Characters of the remark, counted; 0 for as many as one likes. */
  remark: number
  record?: AuditRecord | undefined
  /** Without hints for what is empty. */
  readOnly?: boolean
}
/** The rows of an audit, the same for a new one and for a stored one. */
export function auditFields(form: AuditForm, sources: AuditSources, own: AuditFieldOptions): readonly Field[] {
  const { starred, remark, record, readOnly = false } = own
  const { lineByHand, basisFills, origin, titles, noItem } = rules()
  const hint = (text: string) => (readOnly ? '' : text)
  const star = (row: AuditRow) => (starred.includes(row) ? 'star' : false)
  const refs = toRefs(form)
  const vehicle = (types: number) =>
    search(
      'car',
      () => sources.vehicles,
      (one: VehicleRecord) => takeVehicle(form, one),
      () => clearVehicle(form),
      types,
    )
  const chooseLine = search(
    'allLine',
    () => sources.lines,
    ({ id, name }: LineRecord) => Object.assign(form, { i_line_id: id, line_name: name }),
    () => Object.assign(form, { i_line_id: '', line_name: '' }),
  )
  /** A vehicle without one brings none. */
  const follows = (none = '') => hint(form.i_vehicle_id ? none : '选择车辆后自动带出')
  const basis = (close: () => void) =>
    h(SearchListTwo, {
      searchList: sources.bases,
      onSelectList(one: unknown) {
        const { i_id, c_name, c_fee, n_score } = one as PenaltyBasisNode
        Object.assign(form, { i_check_id: i_id, check_item: c_name, ...(basisFills && { check_amount: c_fee, check_core: n_score }) })
      },
      onCloseSearch: close,
    })

  return [
    picked('自编号', () => form.v_num ?? '', hint('点击选择自编号'), vehicle(1), { title: titles.vehicle, required: 'star' }),
    picked('车牌号', () => form.lp_num ?? '', hint('点击选择车牌号'), vehicle(2), { title: titles.vehicle, required: 'star' }),
    () => shown('所属组织', () => form.group_name ?? '', follows(), false)(),
    lineByHand
      ? () => picked('线路', () => form.line_name ?? '', follows('请选择线路'), chooseLine, { title: '选择线路', required: star('line') })()
      : () => shown('线路', () => form.line_name ?? '', follows(), false)(),
    picked(
      '驾驶员',
      () => form.driver_name ?? '',
      hint('点击选择驾驶员'),
      search(
        'driver',
        () => sources.persons,
        ({ id, name }: PersonRecord) => Object.assign(form, { i_driver_id: id, driver_name: name }),
        () => Object.assign(form, { i_driver_id: '', driver_name: '' }),
      ),
      { title: titles.driver, required: 'star' },
    ),
    minute('违规时间', refs.d_violation_date, hint('请选择时间'), {
      title: '选择日期与时间',
      required: 'star',
      seconds: 'shown',
      ...pastMoments(),
    }),
    sheet('驾驶员违规来源', refs.c_source, hint(origin), () => sources.origins, {
      title: '选择驾驶员违规来源',
      required: 'star',
      stored: record?.source_name ?? null,
    }),
    picked(
      '责任部门',
      () => form.department ?? '',
      hint('选择责任部门'),
      search(
        'duty',
        () => sources.departments,
        ({ i_id, c_name }: DeptTreeNode) => Object.assign(form, { i_department_id: i_id, department: c_name }),
        () => Object.assign(form, { i_department_id: '', department: '' }),
      ),
      { title: '责任部门', required: star('department') },
    ),
    sheet('违规项目', refs.c_violation_item, readOnly ? noItem : '选择违规项目', () => sources.items, {
      title: '选择违规项目',
      required: star('item'),
      stored: record?.violation_item_name ?? null,
    }),
    picked('处罚依据', () => form.check_item ?? '', hint('选择处罚依据'), basis, { title: '处罚依据', required: star('basis') }),
    line('奖罚金额', refs.check_amount, hint('请输入数字'), { type: 'number', signed: true, required: false }),
    line('加减分数', refs.check_core, hint('请输入数字'), { type: 'number', signed: true, required: false }),
    area('备注', refs.c_remark, hint('请输入'), { max: readOnly ? 0 : remark, required: false }),
  ]
}
