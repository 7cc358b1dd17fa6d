import { h, reactive, shallowRef, toRefs, watch } from 'vue'
import type { Id, StationRecord } from '@/clients/dispatch/records'
import { StationCommandClient } from '@/clients/dispatch/station'
import { answered } from '@/clients/erp/request'
import { describle, isOk, sameId } from '@/clients/reply'
import { askForMissing, untilItComes } from '@/shell/missing'
import { listOf } from '@/utils/list-of'
import { SelectDate } from '@/widgets/dates'
import { area, type Field, line, picked } from '@/widgets/fields'
import type { Required } from '@/widgets/fields/required'
import { type HostLists, useHostLists } from '@/widgets/search/host-lists'
import VehicleSearchList from '@/widgets/search/VehicleSearchList.vue'
import { emptyTrip, type TripForm } from './trip-form'

interface TripFormRules {
  /** A new trip marks what it needs; of a stored one anything may be changed. */
  isNew: boolean
  /** Who can be chosen to drive: the phone app's drivers unless others are given. */
  drivers?: () => HostLists['drivers']
}

/** The stations of the form's line in its up direction. */
function useStations(form: TripForm) {
  const stations = shallowRef<readonly StationRecord[]>([])
  /** Waits no longer for those of the line before. */
  let forget = () => {}
  async function load(): Promise<false | string> {
    const { line_id } = form
    // Asked for no line, the service might send the stations of all.
    if (!line_id || stations.value.length) return false
    const asked = StationCommandClient.get_station_info_for_app({ line_id, up_down_type: '1', i_type: '0', collect_type: '2' })
    const forgotten = new Promise<undefined>((resolve) => void (forget = () => resolve(undefined)))
    const reply = await Promise.race([answered(asked), forgotten])
    if (line_id !== form.line_id) return load()
    if (isOk(reply)) stations.value = listOf(reply.content.items)
    // They never come for good: the next line has others.
    return !isOk(reply) && describle(reply)
  }
  untilItComes(load)
  watch(
    () => form.line_id,
    () => {
      stations.value = []
      forget()
      askForMissing()
    },
  )
  return stations
}

/** A trip's fields in their two groups and its remark, for `FieldCard`; what is entered stands in `form`. */
export function useTripForm({ isNew, drivers }: TripFormRules) {
  const form = reactive(emptyTrip())
  const host = useHostLists()
  const stations = useStations(form)
  const star: Required = isNew && 'star'
  const { task_id, dispatch_odometer, bz_text } = toRefs(form)

  let lineBefore: Id = ''
  function chooseLine({ ID, Name }: HostLists['lines'][number]) {
    form.line_id = ID
    form.names.line = Name
    if (ID && !sameId(ID, lineBefore)) {
      Object.assign(form, { start_station_id: 0, end_station_id: 0 })
      Object.assign(form.names, { start: '', end: '' })
    }
    lineBefore = ID
  }

  /** `types` as the search list counts them: 0 vehicles, 1 drivers, 2 lines, 3 stations. */
  const search = <T>(
    label: string,
    name: keyof TripForm['names'],
    types: 0 | 1 | 2 | 3,
    entries: () => readonly T[],
    onSelectList: (entry: T) => void,
  ): Field =>
    picked(
      label,
      () => form.names[name],
      `请选择${types === 3 ? '站点' : label}`,
      (onCloseSearch) => h(VehicleSearchList<T>, { searchList: entries(), types, onSelectList, onCloseSearch }),
      { required: star },
    )
  const station = (label: string, end: 'start' | 'end') =>
    search(
      label,
      end,
      3,
      () => stations.value,
      ({ station_id, station_name }) => {
        form[`${end}_station_id`] = station_id
        form.names[end] = station_name
      },
    )
  type Time = 'dispatch_start_time' | 'dispatch_end_time' | 'true_start_time' | 'true_end_time'
  const time = (label: string, field: Time, required: Required = star) =>
    picked(
      label,
      () => form[field],
      '请选择时间',
      (onCloceSelect) =>
        h(SelectDate, { titleName: `选择${label}`, onCloceSelect, onDates: (moment: string) => void (form[field] = moment) }),
      { required },
    )

  const figures = isNew ? 'text' : 'number'
  const driverList: Field[] = [
    search('线路', 'line', 2, () => host.lines, chooseLine),
    search(
      '车辆',
      'vehicle',
      0,
      () => host.vehicles,
      ({ id, vehicle_code }) => {
        form.vehicle_id = id
        form.names.vehicle = vehicle_code
      },
    ),
    search(
      '司机',
      'driver',
      1,
      () => drivers?.() ?? host.drivers,
      ({ driver_id, driver_name }) => {
        form.driver_id = driver_id
        form.names.driver = driver_name
      },
    ),
    line('任务号', task_id, '输入任务号', { required: star, type: figures }),
  ]
  const shiftList: Field[] = [
    station('起始站点', 'start'),
    station('终点站点', 'end'),
    time('规定发车时间', 'dispatch_start_time'),
    time('规定到达时间', 'dispatch_end_time'),
    time('实际发车时间', 'true_start_time', false),
    time('实际到达时间', 'true_end_time', false),
    line('理论里程(KM)', dispatch_odometer, '输入里程', { required: false, type: figures }),
  ]

  return {
    form,
    driverList,
    shiftList,
    remark: [area('备注:', bz_text, '', { required: false, max: 100 })] as Field[],
    /** Shows other values, as after a load: a line that was picked before is forgotten. */
    fill(values: Partial<TripForm>) {
      Object.assign(form, values, { names: { ...form.names, ...values.names } })
      lineBefore = ''
    },
  }
}
