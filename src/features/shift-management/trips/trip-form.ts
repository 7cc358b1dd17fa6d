import type { TripWriteParams } from '@/clients/dispatch/dispatch'
import type { DispatchTripRecord, Id } from '@/clients/dispatch/records'

/** A trip as it is typed and chosen: what the service stores, and the names that the form shows for its ids. */
export const emptyTrip = () => ({
  ...{ line_id: '' as Id, vehicle_id: '' as Id, driver_id: '' as Id, task_id: '' },
  ...{ dispatch_start_time: '', dispatch_end_time: '', true_start_time: '', true_end_time: '' },
  ...{ start_station_id: 0 as Id, end_station_id: 0 as Id },
  ...{ dispatch_odometer: '', bz_text: '' },
  names: { line: '', vehicle: '', driver: '', start: '', end: '' },
})
export type TripForm = ReturnType<typeof emptyTrip>

/** The form of a stored trip. It names its stations without their ids: 0 leaves them as they are. */
export const formOf = (trip: DispatchTripRecord): Omit<TripForm, 'bz_text'> => ({
  ...{ line_id: trip.LineId, vehicle_id: trip.VehicleId, driver_id: trip.DriverId, task_id: String(trip.i_Taskid ?? '') },
  ...{ dispatch_start_time: trip.ATimeSD ?? '', dispatch_end_time: trip.ATimeAD ?? '' },
  ...{ true_start_time: trip.ATimeST ?? '', true_end_time: trip.ATimeAT ?? '' },
  ...{ start_station_id: 0, end_station_id: 0 },
  dispatch_odometer: String(trip.AOdometer ?? ''),
  names: {
    ...{ line: trip.Linename ?? '', vehicle: trip.VehicleCode ?? '', driver: trip.DriverName ?? '' },
    ...{ start: trip.DName ?? '', end: trip.EName ?? '' },
  },
})

export const tripWriteParams = (form: TripForm): TripWriteParams => ({
  line_id: form.line_id,
  vehicle_id: form.vehicle_id,
  driver_id: form.driver_id,
  task_id: form.task_id,
  dispatch_start_time: form.dispatch_start_time,
  dispatch_end_time: form.dispatch_end_time,
  true_start_time: form.true_start_time,
  true_end_time: form.true_end_time,
  start_station_id: form.start_station_id,
  end_station_id: form.end_station_id,
  dispatch_odometer: form.dispatch_odometer,
  bz_type: 0,
  bz_text: form.bz_text,
})

const NEEDED = [
  ...(['line_id', 'vehicle_id', 'driver_id', 'task_id', 'start_station_id', 'end_station_id'] as const),
  ...(['dispatch_start_time', 'dispatch_end_time'] as const),
]
/** Whether a new trip holds all that it needs. */
export const isComplete = (form: TripForm): boolean => NEEDED.every((field) => form[field])
