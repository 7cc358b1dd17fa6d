import type { Answers } from '../answers.ts'
import { account } from './account.ts'
import { approvalCentre } from './approval-centre.ts'
import { flow } from './flow.ts'
import { forms } from './forms.ts'
import { home } from './home.ts'
import { leave } from './leave.ts'
import { masterData } from './master-data.ts'
import { menu } from './menu.ts'

/** The ERP service: one file for each business area. */
export const erpAnswers: Answers = { ...account, ...approvalCentre, ...flow, ...forms, ...home, ...leave, ...masterData, ...menu }
