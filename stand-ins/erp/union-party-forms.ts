import type { Answers } from '../answers.ts'

/** By person: who has a post in the union. */
const POSTS: Record<string, string> = { 1001: '工会小组长', 1002: '工会副主席' }

/** What the forms of union and party ask besides the form itself. */
export const unionPartyForms: Answers = {
  'ErpTradeMainManage/GetCode': ({ data }) => POSTS[data.user_id] ?? null,
}
