import { type Answers, joined } from '../answers.ts'
import { accidents } from './accidents.ts'
import { account } from './account.ts'
import { administrativeForms } from './administrative-forms.ts'
import { alarmsMessages } from './alarms-messages.ts'
import { announcements } from './announcements.ts'
import { approvalCentre } from './approval-centre.ts'
import { attendance } from './attendance.ts'
import { audits } from './audits.ts'
import { carPool, withCars } from './car-pool.ts'
import { documents } from './documents.ts'
import { financeForms } from './finance-forms.ts'
import { flow } from './flow.ts'
import { forms } from './forms.ts'
import { home } from './home.ts'
import { inspectionFuel } from './inspection-fuel.ts'
import { leave, withLengths } from './leave.ts'
import { masterData } from './master-data.ts'
import { menu } from './menu.ts'
import { repairs } from './repairs.ts'
import { revenue } from './revenue.ts'
import { unionPartyForms } from './union-party-forms.ts'

/** The ERP service: one file for each business area. */
export const erpAnswers: Answers = {
  ...joined(
    accidents,
    account,
    administrativeForms,
    alarmsMessages,
    announcements,
    approvalCentre,
    attendance,
    audits,
    carPool,
    documents,
    financeForms,
    flow,
    forms,
    home,
    inspectionFuel,
    leave,
    masterData,
    menu,
    repairs,
    revenue,
    unionPartyForms,
  ),
  ...withLengths,
  ...withCars,
}
