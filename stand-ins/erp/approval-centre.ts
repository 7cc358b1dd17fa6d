/*
 * Lists approval flows of one object kind in three views: those the asker decides, created or got
 * a copy of. One factory builds each view from the kind and a test of belonging, and the loop at
 * the end registers the three for both services. The flow supplies code, title and state; its
 * stored form supplies date, reason and content.
 */
import { type Answers, type Ask, page } from '../answers.ts'
import { type Flow, flows, gotCopy } from '../company/flows.ts'
import { formGroups } from '../company/form-groups.ts'
import type { Person } from '../company/people.ts'
import { storedForm } from './forms.ts'

/** Forms of one kind that others may link to. */
const links =
  (object_id: number, belongs: (flow: Flow, person: Person) => boolean) =>
  ({ data, person }: Ask) => {
    const { state, content = '' } = data
    // A state that is missing, empty or 0 turns the state filter off, since Number makes it NaN or
    // 0.
    const found = flows
      .filter((flow) => flow.object_id === object_id && belongs(flow, person as Person) && (!Number(state) || flow.state === Number(state)))
      .map((flow) => {
        const { apply_date, apply_reason, apply_content } = storedForm(flow.detail_id)
        return { id: flow.detail_id, flow_code: flow.code, title: flow.title, apply_date, apply_reason, apply_content }
      })
    // The id is left out of the search, so "12" doesn't hit a form merely because its id contains
    // 12. An empty content matches every row.
    const searched = found.filter(({ id: _, ...texts }) => Object.values(texts).some((text) => String(text).includes(content)))
    return page(searched, data)
  }

export const approvalCentre: Answers = { 'FormManagerNew/GetGroupList': () => formGroups }
for (const [service, object_id] of [
  ['WorkDeal', 1070],
  ['OaTradeWork', 1200],
] as const)
  Object.assign(approvalCentre, {
    [`${service}/GetMyDealByPage`]: links(object_id, ({ deciders }, { id }) => deciders.includes(id)),
    [`${service}/GetMyCreateByPage`]: links(object_id, ({ creator }, { id }) => creator.id === id),
    [`${service}/GetMyCopyByPage`]: links(object_id, gotCopy),
  })
