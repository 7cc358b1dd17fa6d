export interface Department {
  id: number
  name: string
  /** 0 for the company itself. */
  parentId: number
}

const department = (id: number, name: string, parentId = 10): Department => ({ id, name, parentId })

export const departments: Department[] = [
  department(10, '清江公交公司', 0),
  department(11, '综合办公室'),
  department(12, '调度中心'),
  // The number of a person too: whoever mixes the two up shows the wrong one.
  department(1003, '应急调度组', 12),
  department(14, '财务部'),
  department(15, '人力资源部'),
  department(16, '维修车间'),
  department(17, '安全保卫部'),
  department(18, '工会'),
  department(20, '第一分公司'),
  department(13, '1路车队', 20),
  department(21, '2路车队', 20),
  department(30, '第二分公司'),
  department(31, '5路车队', 30),
  department(32, '18路车队', 30),
]

export const departmentName = (id: number): string => departments.find((one) => one.id === id)?.name ?? ''
