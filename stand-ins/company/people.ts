/** Somebody who works for the company. */
export interface Colleague {
  id: number
  name: string
  phone: string
  position: string
  deptId: number
  /** A second department, for those who work in two. */
  alsoDeptId?: number
  driverId?: number
}

/** Somebody who can sign in. */
export interface Person extends Colleague {
  account: string
  password: string
  /** What the phone page calls this person. */
  role: string
  /** Functions that this person doesn't have in the menus; the others may use all. */
  without?: readonly string[]
  /** Its owner has closed the account. */
  closed?: boolean
}

const signIn = (
  [id, name, account, role, position]: [number, string, string, string, string],
  rest: Pick<Person, 'deptId' | 'alsoDeptId' | 'driverId' | 'without'>,
): Person => ({ id, name, account, role, position, password: '123456', phone: `1380000000${id % 10}`, ...rest })

export const people: Person[] = [
  signIn([1001, '王建国', 'wang', '办公室职员', '文员'], { deptId: 11 }),
  signIn([1002, '李秀英', 'li', '审批人', '综合办公室主任'], { deptId: 11, alsoDeptId: 18, without: ['edit', 'del'] }),
  signIn([1003, '张伟', 'zhang', '调度员', '调度员'], { deptId: 12 }),
  signIn([1004, '刘洋', 'liu', '司机', '驾驶员'], { deptId: 13, driverId: 10000004 }),
  signIn([1005, '陈静', 'chen', '经理', '总经理'], { deptId: 10 }),
]

/** Teams: department, position, names. Drivers' teams are those whose position says so. */
const teams: [deptId: number, position: string, names: string][] = [
  [11, '文员', '赵敏'],
  [12, '调度员', '孙丽'],
  [1003, '调度员', '周强'],
  [14, '会计', '吴芳 郑浩'],
  [15, '人事专员', '冯雪'],
  [16, '维修工', '何军 马超'],
  [17, '安全员', '罗勇'],
  [18, '工会干事', '胡琴'],
  [20, '分公司经理', '高峰'],
  [30, '分公司经理', '梁伟'],
  [13, '驾驶员', '宋涛 唐明 许刚 韩磊 邓超'],
  [21, '驾驶员', '曹勇 彭辉 曾亮 萧玉兰 田丰 董平'],
  [31, '驾驶员', '袁斌 潘虹 于洋 蒋波 蔡文 余震'],
  [32, '驾驶员', '杜鹃 叶青 程鹏 苏洪 魏东 吕梅'],
]

/** Everybody, those who can sign in first. */
export const staff: Colleague[] = [...people]
for (const [deptId, position, names] of teams)
  for (const name of names.split(' ')) {
    const id = 1096 + staff.length
    const driver = position === '驾驶员' && { driverId: 10000000 + id - 1000 }
    staff.push({ id, name, phone: `1380000${id}`, position, deptId, ...driver })
  }

export const driverById = (driverId: unknown): Colleague | undefined =>
  staff.find((person) => person.driverId && String(person.driverId) === String(driverId))
