/*
 * Serves official documents of two kinds, 发文 (1) and 收文 (2), each tied to an approval flow that
 * starts when the document is circulated. The document holds title, files and departments, while
 * its progress lives in the flow, from which a state is worked out for each reader. All lists
 * share one filter, and decisions are handed to the flow after a check that it still belongs to
 * the document. The first documents are circulated as the module loads.
 */
import { type Answers, type Ask, page, Refusal } from '../answers.ts'
import { departmentName } from '../company/departments.ts'
import * as flows from '../company/flows.ts'
import { type Person, staff } from '../company/people.ts'

interface Document {
  id: number
  kind: 1 | 2
  name: string
  title: string
  type: string
  departments: number[]
  flow: flows.Flow
  files: string[]
}

const all: Document[] = []

function circulate(kind: 1 | 2, name: string, type: string, title: string, ago: number, by: number, files: string[] = []): void {
  const creator = staff.find(({ id }) => id === by)
  // Ids run across both kinds, so the third document gets id 3 and code GW2403 although it is the
  // first 收文. They stay unique as long as nothing is removed from all.
  const id = all.length + 1
  const way = flows.preview('office', by, 0)
  const manager = { id: 1005, name: '陈静' }
  // A step without users that isn't marked is_empty gets the manager, so that there is someone to
  // decide it. map builds a new list, which leaves way unfilled for the last argument of
  // startFlow.
  const chosen = way.map((step) => (step.users.length || step.is_empty ? step : { ...step, users: [manager] }))
  const created_date = flows.clock(new Date(Date.now() - ago * 86_400_000))
  const flow = flows.startFlow(
    {
      ...{ object_id: kind === 1 ? 30 : 40, object_name: kind === 1 ? '发文' : '收文', detail_id: id, title },
      ...{ code: `GW${2400 + id}`, content_dic: { 标题: title, 类型: name }, creator: { id: by, name: creator?.name ?? '' }, created_date },
    },
    chosen,
    way,
  )
  all.push({ id, kind, name, title, type, departments: [11, 12, 13], flow, files })
}
circulate(1, '通知', '204', '关于节日期间值班安排的通知', 1, 1001, ['值班表.pdf'])
circulate(1, '请示', '100', '关于增配充电桩的请示', 6, 1001)
circulate(2, '函', '16', '关于体育馆站临时改道的函', 2, 1001, ['改道示意图.pdf', '说明.pdf'])

const NAMES = { 0: '草稿', 1: '待处理', 2: '已处理', 3: '已驳回', 4: '已归档', 5: '已作废' } as const
function stateOf({ flow }: Document, person: Person): keyof typeof NAMES {
  // A flow that no longer runs has the same state for everybody: flow state 2 becomes 4, 3 stays 3
  // and 4 becomes 5.
  if (flow.state !== 1) return ({ 2: 4, 3: 3, 4: 5 } as const)[flow.state]
  // While the flow runs, the answer depends on the reader: the same document is 1 for the person
  // it waits for and 2 for all others, including those who haven't decided anything.
  return flows.waitsFor(flow, person.id) ? 1 : 2
}
const bodyOf = (title: string) => `/Document/${title}.pdf`

function listed(document: Document, person: Person) {
  const { flow } = document
  const state = stateOf(document, person)
  const day = flow.created_date.slice(0, 10)
  return {
    ...{ document_id: document.id, detail_id: document.id, id: document.id, doc_type: document.kind, doc_name: document.name },
    ...{ flow_id: 30 + document.kind, flow_record_id: flow.id, flow_title: flow.title, title: document.title },
    ...(document.kind === 1 ? { post_name: flow.creator.name, created_date: day } : { register_name: flow.creator.name, accept_date: day }),
    ...{ state, state_name: NAMES[state], wait_time: state === 1 ? '1天3小时' : '', document_date: day, posy_time: day },
  }
}

const list =
  (belongs: (document: Document, person: Person) => boolean) =>
  ({ data, person }: Ask) => {
    const by = person as Person
    // main_department_ids may be a list, a single id or missing; wrapping and flattening turns
    // each into a list of texts, empty when missing.
    const departments = [data.main_department_ids ?? []].flat().map(String)
    // A filter whose field is missing lets everything pass. type narrows to kind 1 and accept_type
    // to kind 2, so giving both finds nothing. A start_time is expected to come with an end_time,
    // because a comparison with undefined is false.
    const found = all.filter(
      (one) =>
        belongs(one, by) &&
        (data.state === undefined || String(stateOf(one, by)) === String(data.state)) &&
        [one.title, one.flow.code].some((text) => text.includes(data.keyword ?? '')) &&
        (!data.type || (one.kind === 1 && one.type === data.type)) &&
        (!data.accept_type || (one.kind === 2 && one.type === data.accept_type)) &&
        (!departments.length || one.departments.some((id) => departments.includes(String(id)))) &&
        (!data.start_time || (one.flow.created_date >= data.start_time && one.flow.created_date <= data.end_time)),
    )
    return page(
      found.map((one) => listed(one, by)),
      data,
    )
  }

const byId = (id: unknown, kind: unknown): Document => {
  // Ids are unique across kinds, yet the kind must agree too, so an answer for 收文 can't reach a
  // 发文.
  const found = all.find((one) => String(one.id) === String(id) && String(one.kind) === String(kind))
  if (!found) throw new Refusal('公文不存在')
  return found
}

function record(document: Document, person: Person) {
  const flow = flows.readFlow(document.flow.id, person)
  const deciders = flows.deciders(flow)
  // Takes the first step that has one of the people from flows.deciders among its users. When
  // there is nobody to decide, no step matches and step_id becomes 0.
  const step = flow.steps.find(({ users }) => users.some(({ id }) => deciders.some((one) => one.id === id)))
  return {
    ...{ id: document.id, code: flow.code, title: document.title, content: bodyOf(document.title) },
    files: document.files.map((name) => ({ name, url: bodyOf(name) })),
    ...{
      flow_id: 30 + document.kind,
      flow_record_id: flow.id,
      flow_name: `${document.name}流程`,
      step_id: step?.id ?? 0,
      step_name: step?.title,
    },
    ...{ state: flow.state, state_name: flows.stateName(flow), created_id: flow.creator.id, replace_name: null },
    ...{ user_ids: deciders.map(({ id }) => id), user_names: deciders.map(({ name }) => name).join('、') },
    ...{ register_name: flow.creator.name, post_name: flow.creator.name, department_name: departmentName(11), type_name: document.name },
    ...{ accept_date: flow.created_date.slice(0, 10), posy_time: flow.created_date.slice(0, 10), post_count: 12 },
    ...{ main_department_name: document.departments.map((id) => departmentName(id)).join('、'), copy_department_names: '' },
  }
}

const answer =
  (kind: 1 | 2) =>
  ({ data, person }: Ask) => {
    const { document_id, result, remark, flow_record_id, state } = data.context
    const { flow } = byId(document_id, kind)
    // The flow that the asker saw must still be the document's flow; otherwise the decision would
    // land on a flow they never looked at.
    if (String(flow.id) !== String(flow_record_id)) throw new Refusal('流程已变更,请刷新')
    // The request's state field carries the step id. result is one lower than the state that
    // flows.check takes, so 1 goes on as 2 and 2 as 3; it must be a number, since the text "1"
    // would become "11".
    flows.check({ flow_id: flow.id, step_id: state, state: result + 1, remark }, person as Person)
  }

/** Official documents and their way through the company. */
export const documents: Answers = {
  'DocumentMain/GetByPage': list(({ kind }) => kind === 1),
  'DocumentAccept/GetByPage': list(({ kind }) => kind === 2),
  'DocumentFlow/GetByPage': list(({ flow }, { id }) => flow.creator.id === id || flow.deciders.includes(id) || flows.waitsFor(flow, id)),
  'DocumentFlow/GetRead': list(({ flow }, person) => flow.state === 2 && flows.gotCopy(flow, person)),
  'DocumentMain/GetById': ({ data, person }) => {
    const found = record(byId(data.id, data.type), person as Person)
    // Both keys are present for either kind, with null for the one that doesn't apply.
    return String(data.type) === '1' ? { main: found, accept: null } : { main: null, accept: found }
  },
  'DocumentMain/UpdateState': answer(1),
  'DocumentAccept/UpdateState': answer(2),
  'DocumentFlow/GetReviewProcess': ({ data, person }) => flows.readFlow(data.flow_record_id, person as Person).steps,
}
