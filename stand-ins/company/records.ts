/*
 * Turns staff, lines and vehicles into the flat rows that lists and lookups use, computed anew at
 * each call.
 */
import { companies, lineById, lines } from './lines.ts'
import { staff } from './people.ts'
import { type Vehicle, vehicles } from './vehicles.ts'

export const personRecords = (onlyDrivers = false): { id: number; name: string; is_driver: number }[] =>
  staff.filter(({ driverId }) => !onlyDrivers || driverId).map(({ id, name, driverId }) => ({ id, name, is_driver: driverId ? 1 : 0 }))

export const lineRecords = (): { id: number; name: string }[] => lines.map(({ id, name }) => ({ id, name }))

/** A vehicle in reserve: it belongs to no line. */
const reserve = { ...(vehicles.at(-1) as Vehicle), selfNumber: '1901', plate: '赣C·01901D', lineId: 0 }
// Raises the id of the copy only; the last vehicle in `vehicles` keeps its own.
reserve.id++

/**
 * The reserve comes last. Where no company is found through the line, the second company stands
 * in, so a vehicle without a line still has a group.
 */
export const vehicleRecords = () =>
  [...vehicles, reserve].map(({ id, selfNumber, plate, lineId, fuel, model }) => {
    const line = lineById(lineId)
    const group = companies.find((company) => company.id === line?.companyId) ?? companies[1]
    return {
      id,
      v_num: selfNumber,
      lp_num: plate,
      group: group?.id,
      group_name: group?.name,
      line_id: line?.id ?? null,
      line_name: line?.name ?? '',
      fuel_name: fuel,
      name: model,
      group_info: { c_name: group?.name },
      vehicle_kind_info: { c_name: model },
    }
  })
