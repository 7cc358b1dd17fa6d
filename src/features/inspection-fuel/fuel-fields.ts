import { h, reactive, toRefs } from 'vue'
import type { FuelRecord } from '@/clients/erp/forms/inspection'
import type { Amount, Id, LineRecord, VehicleRecord } from '@/clients/erp/types'
import { formatDate } from '@/utils/date-format'
import { type Field, line, picked, shown } from '@/widgets/fields'
import { figure } from '@/widgets/fields/amounts'
import { type Cleared, isClearEntry } from '@/widgets/search/clear-entry'
import DepartmentList from '@/widgets/search/departmentList.vue'
import MonthField from './MonthField.vue'
import { fuelledVehicles, knownLines, useMasterList } from './master-lists'

const noVehicle = () => ({ vehicle_id: '' as Id, selfNumber: '', plate: '', company: '', fuel: '', model: '' })
const noLine = () => ({ line_id: '' as Id, lineName: '' })

/** "2024-03-01" goes out, "2024-3" is read. */
const monthOf = (day: string) => ({ oil_date: day, month: day.slice(0, 7).replace('-0', '-') })

function formFrom(record: Partial<FuelRecord>) {
  const { vehicle_id = '', line_id = '', value = '', remark = '', oil_date = '' } = record
  return {
    vehicle_id,
    selfNumber: record.ex_vehicle_number ?? '',
    plate: record.ex_lincense_plate_number ?? '',
    company: record.ex_department_name ?? '',
    fuel: record.ex_type ?? '',
    model: record.ex_type_name ?? '',
    line_id,
    lineName: record.ex_line_name ?? '',
    oil_date,
    month: record.year_month ?? '',
    value: value as Amount | null,
    remark,
  }
}
const newForm = () => ({ ...formFrom({}), ...monthOf(`${formatDate(new Date()).slice(0, 7)}-01`) })

const FROM_VEHICLE = '选择车辆后自动带出'

/** What one vehicle used in one month: a new record, or one that is read or corrected. */
export function useFuelFields(record?: Partial<FuelRecord>, isRead = false) {
  /** Nothing is asked for where nothing can be changed. */
  const hint = (text: string) => (isRead ? '' : text)
  const form = reactive(record ? formFrom(record) : newForm())
  const { value, remark } = toRefs(form)
  const vehicles = useMasterList(() => fuelledVehicles(!!record))
  const lines = useMasterList(knownLines)

  /** A vehicle brings its line, in place of one that was chosen before. */
  function takeVehicle(chosen: VehicleRecord | Cleared) {
    if (isClearEntry(chosen)) return void Object.assign(form, noVehicle(), noLine())
    const { id: vehicle_id, v_num: selfNumber, lp_num: plate, group_name: company, fuel_name: fuel, name: model } = chosen
    Object.assign(form, { vehicle_id, selfNumber, plate, company, fuel, model, line_id: chosen.line_id, lineName: chosen.line_name })
  }
  const takeLine = (chosen: LineRecord | Cleared) =>
    void Object.assign(form, isClearEntry(chosen) ? noLine() : { line_id: chosen.id, lineName: chosen.name })

  const vehicleField = (label: string, part: 'selfNumber' | 'plate', types: 1 | 2) =>
    picked(
      label,
      () => form[part],
      hint(`点击选择${label}`),
      (onCloseSearch) => h(DepartmentList<VehicleRecord>, { searchList: vehicles.value, types, onSelectList: takeVehicle, onCloseSearch }),
      { title: '请选择' },
    )
  /** Emptied on a new record, it waits for the next vehicle. */
  const lineField: Field = () =>
    picked(
      '线路',
      () => form.lineName,
      hint(form.vehicle_id && (record || form.line_id !== '') ? '点击选择线路' : FROM_VEHICLE),
      (onCloseSearch) => h(DepartmentList<LineRecord>, { searchList: lines.value, mode: 'allLine', onSelectList: takeLine, onCloseSearch }),
      { title: '请选择', required: false },
    )()
  /** A vehicle without one brings none. */
  const fromVehicle =
    (label: string, part: 'company' | 'fuel' | 'model'): Field =>
    () =>
      shown(label, () => form[part], form.vehicle_id ? '' : hint(FROM_VEHICLE), false)()

  const fields: Field[] = [
    vehicleField('自编号', 'selfNumber', 1),
    vehicleField('车牌号', 'plate', 2),
    fromVehicle('所属组织', 'company'),
    lineField,
    fromVehicle('车辆类型', 'fuel'),
    fromVehicle('车辆型号', 'model'),
    () => h(MonthField, { label: '油耗月份', text: form.month, onChoose: (month) => void Object.assign(form, monthOf(`${month}-01`)) }),
    line('油耗（L）', value, hint('请输入'), { type: 'number', onChanged: () => void (value.value = figure(value.value)) }),
    line('备注', remark, hint('请输入'), { required: false }),
  ]
  if (record) fields.push(shown('录入人', () => record.ex_created_name ?? '', '', false))

  return {
    fields,
    /** The form as it goes out; nothing while something required is missing, or the record that it corrects. */
    toSend() {
      const { line_id, value, vehicle_id, remark, oil_date } = form
      if ((record && !record.id) || !vehicle_id || value === '' || value === null || !oil_date) return undefined
      return { ...(record && { id: record.id }), line_id, value, vehicle_id, remark, oil_date }
    },
  }
}
