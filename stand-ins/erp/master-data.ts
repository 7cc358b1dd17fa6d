/*
 * Answers lookups of people, departments, vehicles, lines and dictionaries, and takes in uploaded
 * files. The data comes from the company modules; the handlers here mainly choose, wrap or page it
 * into the shape that each endpoint's screens expect. Closing one's own account is the one change
 * made to a person.
 */
import { type Answers, type Ask, page, Refusal } from '../answers.ts'
import { departmentName } from '../company/departments.ts'
import { dictionary, projectGroups } from '../company/dictionary.ts'
import type { Person } from '../company/people.ts'
import { lineRecords, personRecords, vehicleRecords } from '../company/records.ts'
import { departmentTree, erpVehicleTree, organisation } from '../company/trees.ts'
import { keepFile } from '../uploads.ts'

/** Numbers and flags come as texts in a query. */
const isSet = (value: unknown) => ['1', 'true'].includes(String(value))

function profile({ id, name, position, deptId, alsoDeptId, driverId }: Person) {
  // The main department comes first with sign 1, a second one follows with 0. Somebody without a
  // second gets a list of one.
  const departments = [deptId, ...(alsoDeptId ? [alsoDeptId] : [])].map((dept, i) => ({
    c_pname: departmentName(dept),
    i_group_id: dept,
    sign: i ? 0 : 1,
  }))
  return { id, name, position_name: position, is_driver: driverId ? 1 : 0, departments }
}

function upload({ form, request }: Ask): string {
  // A request without a form passes no file on; whenever no address comes back, the upload is
  // refused.
  const address = keepFile(form?.get('file'), request)
  if (!address) throw new Refusal('文件保存失败')
  return address
}

/**
 * The same tree comes bare in one endpoint and under Item2 in another, so the wrapping matters.
 * For GetPdf, the last part of the path is decoded and keeps its ending: 'x/a%20b.docx' leads to
 * 'a b.docx.pdf'.
 */
export const masterData: Answers = {
  'SysPerson/GetByApp': ({ person }) => profile(person as Person),
  'SysPerson/GetListByApp': ({ data }) => ({ list: personRecords(isSet(data.i_is_driver)) }),
  'EmployeeManage/List': ({ data }) => ({ list: personRecords(isSet(data.i_is_driver)) }),
  'SysPerson/Enabled': ({ data, person }) => {
    const ids: unknown[] = data.context
    // One foreign id refuses the whole request before the account is touched.
    if (ids.some((id) => String(id) !== String(person?.id))) throw new Refusal('只能注销本人账号')
    ;(person as Person).closed = true
  },
  'DataBase/GetDeptEmpTree': ({ data }) => departmentTree(isSet(data.is_contain_emp)),
  'OrganizationManager/GetDeptTree': () => organisation(),
  'DataBase/GetVehicleTree': () => [erpVehicleTree()],
  'DataBase/GetNewVehicleTree': () => ({ Item2: [erpVehicleTree()] }),
  'DataBase/GetMaintainProjectTree': () => [{ i_id: 0, c_name: '维修项目', children: projectGroups }],
  'DataBase/GetDictionary': ({ data }) => dictionary(data.context),
  'DataBase/UploadPicture': upload,
  'DataBase/UploadFile': upload,
  // Where the converted file lies on the server's disk.
  'DocumentHead/GetPdf': ({ data }) => `D:\\Erp/Document/${decodeURIComponent(data.doc_path.split('/').pop())}.pdf`,
  'VehicleManager/GetCarInfo': ({ data }) => page(vehicleRecords(), data),
  'VehicleManager/GetVehicleInfo': vehicleRecords,
  'LineManage/List': ({ data }) =>
    page(
      lineRecords().filter(({ name }) => name.includes(data.name ?? '')),
      data,
    ),
}
