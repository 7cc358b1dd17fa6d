/*
 * Answers requests about approval flows: it previews the route of a form, lists flows in boxes and
 * hands decisions, withdrawals, reminders and comments on to the company's flow module, which
 * holds the flows. The four boxes share one set of filters and differ in the test that says
 * whether a flow belongs to the person. What passes is flattened into a summary and then paged.
 * Handlers that need a person cast instead of checking, so they rely on somebody being signed in.
 */
import { type Answers, type Ask, page, Refusal } from '../answers.ts'
import * as flows from '../company/flows.ts'
import { fieldRights, formKinds } from '../company/form-kinds.ts'
import type { Person } from '../company/people.ts'
import { amountOf, mayStandIn } from './forms.ts'

/**
 * Takes a single value or a list, as flat() opens one level; comparing as text lets 1050 match
 * '1050' from a query.
 */
const isIn = (list: unknown, value: unknown) => [list].flat().some((one) => String(one) === String(value))
/**
 * Zero and false count as given; null, undefined, a blank text and an empty array mean that the
 * filter was left out.
 */
const given = (value: unknown) => value != null && value !== '' && !(Array.isArray(value) && !value.length)

/** Rows of a box: what belongs there for this person, by everything that lists filter by. */
const box =
  (belongs: (flow: flows.Flow, person: Person) => boolean) =>
  ({ data, person }: Ask) => {
    const by = person as Person
    // Times are compared as text, which is right as long as both sides start with the year and
    // share one format. A flow without a time drops out once a start is set.
    const within = (time: string | null, from: string, to: string) => (!from || (time ?? '') >= from) && (!to || (time ?? '') <= to)
    // All conditions must hold, but the searched text may stand in the title, the code or any
    // value of content_dic. A search left out becomes '', which every text includes.
    const found = flows.flows.filter(
      (flow) =>
        belongs(flow, by) &&
        (!given(data.object_ids) || isIn(data.object_ids, flow.object_id)) &&
        !(given(data.no_object_ids) && isIn(data.no_object_ids, flow.object_id)) &&
        (!given(data.form_id) || isIn(data.form_id, flow.object_id)) &&
        (!given(data.submit_id) || isIn(data.submit_id, flow.creator.id)) &&
        within(flow.created_date, data.submit_time_start, data.submit_time_end) &&
        within(flow.finish_date, data.complete_time_start, data.complete_time_end) &&
        [flow.title, flow.code, ...Object.values(flow.content_dic)].some((text) => text.includes(data.content ?? '')),
    )
    return page(found.map(summary), data)
  }

/**
 * Two ids go out: flow_id is the flow's own, detail_id that of the filed record. The message id is
 * made from the flow's, so flow 12 gives m12.
 */
const summary = (flow: flows.Flow) => ({
  object_id: flow.object_id,
  object_name: flow.object_name,
  title: flow.title,
  code: flow.code,
  content_dic: flow.content_dic,
  detail_id: flow.detail_id,
  flow_id: flow.id,
  state: flow.state,
  state_name: flows.stateName(flow),
  state_child_name: flows.waitingName(flow),
  state_child_name_one: flows.waitingName(flow),
  created_date: flow.created_date,
  finish_date: flow.finish_date,
  message_id: `m${flow.id}`,
})

export const flow: Answers = {
  'FlowManage/GetBehalfById': ({ person }) => (mayStandIn(person) ? 1 : 0),
  'FlowManage/GetByFormData': ({ data, person }) => {
    const kind = formKinds.find(({ object_id }) => String(object_id) === String(data.object_id))
    if (!kind) throw new Refusal('未配置审批流程')
    // A blank user_id falls back to the caller. The amount goes in too, because the route may
    // depend on it.
    return flows.preview(kind.way, data.user_id || person?.id, amountOf(data.object_id, data.form_data))
  },
  'FlowManage/GetFormType': () => Object.fromEntries(formKinds.map(({ object_id, name }) => [object_id, name])),
  'FlowManage/GetFlowType': () => ({ 1: '考勤', 2: '行政', 3: '财务', 4: '工会', 5: '车辆' }),

  'FlowRecord/GetWait': box((one, { id }) => flows.waitsFor(one, id)),
  'FlowRecord/GetFinish': box((one, { id }) => one.deciders.includes(id)),
  'FlowRecord/GetSubmit': box((one, { id }) => one.creator.id === id),
  'FlowRecord/GetCopy': box(flows.gotCopy),
  'FlowRecord/GetList': ({ data, person }) =>
    page(
      data.flow_ids.map((id: unknown) => summary(flows.readFlow(id, person as Person))),
      data,
    ),

  'FlowRecord/GetFlowStep': ({ data, person }) => flows.readFlow(data.flow_id, person as Person).steps,
  'FlowRecord/GetBackStep': ({ data, person }) => flows.backSteps(flows.readFlow(data.flow_id, person as Person), data.step_id),
  'FlowRecord/Check': ({ data, person }) => flows.check(data.context, person as Person),
  'FlowRecord/Cancel': ({ data, person }) => flows.revoke(data.context, person as Person),
  'FlowRecord/Rush': ({ data, person }) => flows.urge(data.flow_id, person as Person),
  'FlowRecord/ReadCopy': ({ data, person }) => flows.openCopy(data.context, person as Person),
  'FlowRecord/GetCopySumByFlow': ({ data, person }) => {
    // Steps with oper_type 3 are the copies; the others don't count here.
    const copies = flows.readFlow(data.flow_id, person as Person).steps.filter(({ oper_type }) => oper_type === 3)
    // The order [1, 0] has to match the two names on the left: read first, then unread. Somebody
    // named in two copy steps is listed and counted twice.
    const [read_users, un_read_users] = [1, 0].map((read) =>
      copies.flatMap(({ users }) => users.filter((one) => Number(one.read) === read).map(({ name }) => ({ c_name: name }))),
    )
    return { read_count: read_users?.length, read_users, un_read_count: un_read_users?.length, un_read_users }
  },
  'FlowComment/Add': ({ data, person }) => {
    const { flow_id, content, img_urls } = data.context
    flows.comment(flow_id, content, img_urls, person as Person)
  },
  'FlowComment/Delete': ({ data, person }) => flows.deleteComment(data.id, person as Person),
  'FlowFieid/GetFlowFieid': ({ data, person }) => {
    // The request names just a step, so the flow is searched by its steps to learn the kind of
    // form. Without a match, or for a kind without rights of its own, the list falls back to an
    // empty one.
    const found = flows.flows.find(({ steps }) => steps.some(({ id }) => String(id) === String(data.flow_step_id)))
    return Object.entries(fieldRights[found?.object_id ?? 0] ?? {}).map(([fieid_code, right]) => ({
      fieid_code,
      // The dispatcher signs without seeing what is hidden; who asked for it and who pays do.
      type: right === 3 && person?.account !== 'zhang' ? 1 : right,
    }))
  },
}
