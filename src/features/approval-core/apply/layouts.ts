import type { ApplyLayout, Department } from './apply-form'

const mainDepartments = (departments: readonly Department[]) => departments.filter(({ sign }) => Number(sign) === 1)

const first: ApplyLayout = {
  keys: { id: 'user_id', name: 'user_name', department: 'department', dept_id: 'dept_id' },
  labels: { applicant: '申请人', department: '所在部门' },
  applicantRequired: false,
  departmentOf: (departments) => mainDepartments(departments).pop(),
  attachments: { size: 'KB' },
}
const second: ApplyLayout = {
  ...first,
  applicantRequired: true,
  profile: { is_driver: 1 },
  departmentOf: (departments) => mainDepartments(departments)[0],
  attachments: { kitLimit: 5 },
  draftNeeds: ['id'],
}

/** The families of apply screens. A form spreads its own over one and changes what is particular to it. */
export const layouts = {
  first,
  second,
  absence: {
    ...first,
    keys: { ...first.keys, id: 'person_id' },
    labels: { applicant: '申请人', department: '' },
    applicantRequired: true,
  },
  union: { ...second, attachments: { addTile: true }, draftNeeds: ['id', 'department'] },
  carPool: { ...second, longLabels: true, attachments: {}, leavesAfterSubmit: true },
  inspection: {
    ...first,
    labels: { applicant: '例检人员', department: '', waiting: '请选择例检人员' },
    applicantRequired: true,
    attachments: { together: 'DataBase/UploadPicture' },
    bareFlow: true,
    keepsFlow: true,
    mayLackFlow: true,
    forAnybody: true,
    nextApplicant: 'nobody',
  },
} satisfies Record<string, ApplyLayout>
