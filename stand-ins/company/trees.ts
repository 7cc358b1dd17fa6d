/*
 * Builds nested trees from the flat lists of companies, lines, vehicles, departments and staff, in
 * the shapes that several services expect. The dispatch trees share one skeleton, which asks a
 * callback for what hangs below each line, and the ERP form is made by walking the finished
 * vehicle tree. The department trees recurse over parent ids instead, from 0 downwards.
 */
import { departmentName, departments } from './departments.ts'
import { companies, lines } from './lines.ts'
import { staff } from './people.ts'
import { vehicles } from './vehicles.ts'

/** The dispatch service's form: company > line > vehicle. */
export interface VehicleTreeNode {
  id: number
  name: string
  parent_id: number
  children: VehicleTreeNode[]
}

/**
 * The first company becomes the root and the others its direct children. Lines are looked up for
 * those others only, so a line whose companyId is the root's appears nowhere.
 */
function dispatchTree(leaves: (lineId: number) => VehicleTreeNode[]): VehicleTreeNode {
  const [root, ...branches] = companies as [(typeof companies)[0], ...typeof companies]
  return {
    ...root,
    parent_id: 0,
    children: branches.map((company) => ({
      ...company,
      parent_id: root.id,
      children: lines
        .filter((line) => line.companyId === company.id)
        .map(({ id, name }) => ({ id, name, parent_id: company.id, children: leaves(id) })),
    })),
  }
}

export const lineTree = (): VehicleTreeNode => dispatchTree(() => [])

export const vehicleTree = (): VehicleTreeNode =>
  dispatchTree((line) =>
    vehicles.filter(({ lineId }) => lineId === line).map(({ id, plate }) => ({ id, name: plate, parent_id: line, children: [] })),
  )

/** The ERP service's form of the vehicle tree: `type` 1 and 2 are groups, 3 a vehicle. */
export interface ErpVehicleNode {
  i_id: number
  c_name: string
  type: number
  children: ErpVehicleNode[]
}

/**
 * The type follows from the depth alone: root and companies (0 and 1) give 1, lines (2) give 2,
 * vehicles (3) give 3. A subtree passed without its depth is counted as if it were the root.
 */
export function erpVehicleTree(node = vehicleTree(), depth = 0): ErpVehicleNode {
  const children = node.children.map((child) => erpVehicleTree(child, depth + 1))
  return { i_id: node.id, c_name: node.name, type: [1, 1, 2, 3][depth] ?? 3, children }
}

export interface DeptTreeNode {
  /**
   * Not unique within the tree: a person with a second department occurs under both with the same
   * id, while `index` differs, such as 4_17 and 7_17.
   */
  i_id: number
  /** Of a person: department id, "_", person id. */
  index: string
  c_name: string
  /** 1 a department, 0 a person. */
  type: number
  parent_id: number
  children: DeptTreeNode[]
}

/**
 * Each level picks the departments whose parentId is `parent` and calls itself with their ids, so
 * the parent ids must not form a circle. Persons come before the departments below.
 */
export function departmentTree(withPersons: boolean, parent = 0): DeptTreeNode[] {
  return departments
    .filter(({ parentId }) => parentId === parent)
    .map(({ id, name }) => {
      const persons = staff.filter(({ deptId, alsoDeptId }) => withPersons && (deptId === id || alsoDeptId === id))
      return {
        i_id: id,
        index: String(id),
        c_name: name,
        type: 1,
        parent_id: parent,
        children: [
          ...persons.map((person) => ({
            i_id: person.id,
            index: `${id}_${person.id}`,
            c_name: person.name,
            type: 0,
            parent_id: id,
            children: [],
          })),
          ...departmentTree(withPersons, id),
        ],
      }
    })
}

/** The organisation service's form, which counts the persons of each department. */
export interface OrgDeptNode {
  dept_id: string
  dept_name: string
  parent_id: string
  parent_name: string
  /**
   * Those directly in the department, by first or second membership; departments below it aren't
   * added in, and someone in two departments counts in both.
   */
  count: number
  isleaf: boolean
  /**
   * Position among the departments under the same parent, from 0.
   */
  sort: number
  children: OrgDeptNode[]
}

export function organisation(parent = 0): OrgDeptNode[] {
  return departments
    .filter(({ parentId }) => parentId === parent)
    .map(({ id, name }, sort) => {
      const children = organisation(id)
      return {
        dept_id: String(id),
        dept_name: name,
        parent_id: String(parent),
        parent_name: departmentName(parent),
        count: staff.filter(({ deptId, alsoDeptId }) => deptId === id || alsoDeptId === id).length,
        isleaf: children.length === 0,
        sort,
        children,
      }
    })
}
