export interface Person {
  id: number
  name: string
  account: string
  password: string
  phone: string
  /** What the phone page calls this person. */
  role: string
  driverId?: number
  deptId: number
}

/** Those who can sign in; the others of the company stand in the department tree. */
export const people: Person[] = [
  { id: 1001, name: '王建国', account: 'wang', password: '123456', phone: '13800000001', role: '办公室职员', deptId: 11 },
  { id: 1002, name: '李秀英', account: 'li', password: '123456', phone: '13800000002', role: '审批人', deptId: 11 },
  { id: 1003, name: '张伟', account: 'zhang', password: '123456', phone: '13800000003', role: '调度员', deptId: 12 },
  { id: 1004, name: '刘洋', account: 'liu', password: '123456', phone: '13800000004', role: '司机', driverId: 10000004, deptId: 13 },
  { id: 1005, name: '陈静', account: 'chen', password: '123456', phone: '13800000005', role: '经理', deptId: 10 },
]

export const byId = (id: unknown): Person | undefined => people.find((person) => String(person.id) === String(id))
