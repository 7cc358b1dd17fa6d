import { type Answers, type Ask, page, Refusal } from '../answers.ts'
import { departmentName } from '../company/departments.ts'
import { dictionary } from '../company/dictionary.ts'
import { companies, lineById, lines } from '../company/lines.ts'
import { type Person, staff } from '../company/people.ts'
import { departmentTree, erpVehicleTree, organisation } from '../company/trees.ts'
import { vehicles } from '../company/vehicles.ts'
import { keepFile } from '../uploads.ts'

/** Numbers and flags come as texts in a query. */
const isSet = (value: unknown) => ['1', 'true'].includes(String(value))

const persons = (onlyDrivers: unknown) =>
  staff
    .filter(({ driverId }) => !isSet(onlyDrivers) || driverId)
    .map(({ id, name, driverId }) => ({ id, name, is_driver: driverId ? 1 : 0 }))

const vehicleRecords = () => [
  ...vehicles.map((vehicle) => {
    const line = lineById(vehicle.lineId)
    const group = companies.find(({ id }) => id === line?.companyId)
    return {
      id: vehicle.id,
      v_num: vehicle.selfNumber,
      lp_num: vehicle.plate,
      group: group?.id,
      group_name: group?.name,
      line_id: line?.id as number | null,
      line_name: line?.name ?? '',
      fuel_name: vehicle.fuel,
      name: vehicle.model,
      group_info: { c_name: group?.name },
      vehicle_kind_info: { c_name: vehicle.model },
    }
  }),
  // In reserve: it belongs to no line.
  {
    id: (vehicles.at(-1)?.id ?? 0) + 1,
    v_num: '1901',
    lp_num: '赣C·01901D',
    group: companies[1]?.id,
    group_name: companies[1]?.name,
    line_id: null,
    line_name: '',
    fuel_name: '柴油',
    name: '混合动力 12 米',
    group_info: { c_name: companies[1]?.name },
    vehicle_kind_info: { c_name: '混合动力 12 米' },
  },
]

function profile({ id, name, position, deptId, alsoDeptId, driverId }: Person) {
  const departments = [deptId, ...(alsoDeptId ? [alsoDeptId] : [])].map((dept, i) => ({
    c_pname: departmentName(dept),
    i_group_id: dept,
    sign: i ? 0 : 1,
  }))
  return { id, name, position_name: position, is_driver: driverId ? 1 : 0, departments }
}

function upload({ form, request }: Ask): string {
  const address = keepFile(form?.get('file'), request)
  if (!address) throw new Refusal('文件保存失败')
  return address
}

export const masterData: Answers = {
  'SysPerson/GetByApp': ({ person }) => profile(person as Person),
  'SysPerson/GetListByApp': ({ data }) => ({ list: persons(data.i_is_driver) }),
  'EmployeeManage/List': ({ data }) => ({ list: persons(data.i_is_driver) }),
  'SysPerson/Enabled': ({ data, person }) => {
    const ids: unknown[] = data.context
    if (ids.some((id) => String(id) !== String(person?.id))) throw new Refusal('只能注销本人账号')
    ;(person as Person).closed = true
  },
  'DataBase/GetDeptEmpTree': ({ data }) => departmentTree(isSet(data.is_contain_emp)),
  'OrganizationManager/GetDeptTree': () => organisation(),
  'DataBase/GetVehicleTree': () => [erpVehicleTree()],
  'DataBase/GetNewVehicleTree': () => ({ Item2: [erpVehicleTree()] }),
  'DataBase/GetDictionary': ({ data }) => dictionary(data.context),
  'DataBase/UploadPicture': upload,
  'DataBase/UploadFile': upload,
  'VehicleManager/GetCarInfo': ({ data }) => page(vehicleRecords(), data),
  'VehicleManager/GetVehicleInfo': vehicleRecords,
  'LineManage/List': ({ data }) =>
    page(
      lines.filter(({ name }) => name.includes(data.name ?? '')).map(({ id, name }) => ({ id, name })),
      data,
    ),
}
