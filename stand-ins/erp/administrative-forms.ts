import type { Answers } from '../answers.ts'

let contracts = 0

/** What the administrative forms ask besides the form itself. */
export const administrativeForms: Answers = {
  'OaFormContract/GetContractCode': () => `HT-${new Date().getFullYear()}-${String(++contracts).padStart(3, '0')}`,
}
