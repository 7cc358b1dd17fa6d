/*
 * Keeps filed forms and drafts in memory and serves the submit, draft, look and change endpoints
 * of each form kind. Submitting starts a flow and stores the form with that flow's id; reading
 * joins the two again, so state and deciders come from the flow and are not stored here. An
 * approver's change goes through submit or an endpoint of its own and edits the stored form in
 * place. At load the endpoints are registered first, then sample records are filed through the
 * same submit and check that requests use.
 */
import { type Answers, type Ask, Refusal } from '../answers.ts'
import { departmentName } from '../company/departments.ts'
import { check, clock, deciders, flowById, nextId, preview, type Step, startFlow, stateName } from '../company/flows.ts'
import { changeEndpoints, decisiveAmounts, type FormKind, fieldRights, formKinds } from '../company/form-kinds.ts'
import { type Colleague, type Person, people, staff } from '../company/people.ts'

// biome-ignore lint/suspicious/noExplicitAny: forms have their own fields
export type Form = Record<string, any>

/**
 * Ties a filled-in form to its flow. The state is left out on purpose of this shape: it has to be
 * read from the flow.
 */
interface Stored {
  id: number
  object_id: number
  flow_id: number
  /**
   * Whom the form is for; whoever filed it is the flow's creator, and the two differ when somebody
   * stands in.
   */
  applicant: number
  form: Form
}
/**
 * New records go to the end, which submit relies on when it reads back the last one.
 */
const stored: Stored[] = []
/** What was filled in, by the record's id. */
export const storedForm = (id: number): Form => stored.find((one) => one.id === id)?.form ?? {}
/** What somebody has asked for with one kind of form, or others for them; everybody unless named. */
export const recordsOf = (object_id: number, applicant?: number): Form[] =>
  stored.filter((one) => one.object_id === object_id && (applicant === undefined || one.applicant === Number(applicant))).map(record)

/** One for each person and form; for a car that is borrowed, returned or reserved: and car. */
const drafts = new Map<string, Form>()

/**
 * For kind 20, person 1001 and car 7 the key is '20,1001,7', so each car has its own draft. Other
 * kinds end in 'false', as in '1070,1001,false', which leaves one draft for each person.
 */
const draftKey = (kind: FormKind, person: Person, form: Form) =>
  [kind.object_id, person.id, [20, 21, 1340].includes(kind.object_id) && form.bus_id].join()

/** Those who may hand in a form for somebody else. */
export const mayStandIn = (person: Person | undefined): boolean => ['li', 'chen'].includes(person?.account ?? '')

/** Forms in which anybody may name anybody: their flow begins with whoever files them. */
const OPEN = [1050]

/** Who wants something, in the words of any form. */
function applicantOf({ object_id }: FormKind, form: Form, person: Person): Colleague {
  // The first field that is neither null nor undefined wins, and the filer is the last resort. A
  // value that matches no one on the staff is refused and not replaced by the filer.
  const id = form.back_id ?? form.borrow_id ?? form.person_id ?? form.user_id ?? person.id
  const found = staff.find((one) => String(one.id) === String(id))
  if (!found) throw new Refusal('请选择申请人')
  // Filing for oneself always passes; for others it takes the right to stand in or an open kind.
  if (found.id !== person.id && !mayStandIn(person) && !OPEN.includes(object_id)) throw new Refusal('您不能代他人提交')
  return found
}

/**
 * Looks up which field decides for this kind and reads it as a number: a fee of '1268' gives 1268.
 * A missing form, a kind without such a field or a text that is no number gives 0.
 */
export const amountOf = (object_id: unknown, form: Form | null): number => Number(form?.[decisiveAmounts[Number(object_id)] ?? '']) || 0

/**
 * The order is the precedence: the first filled field becomes the reason shown in the flow. The
 * spellings are the forms' own keys, as 'resaon' in kind 1100, so correcting one here would lose
 * that form's reason.
 */
const REASONS = [
  'reason',
  'resaon',
  'req_reason',
  'apply_reason',
  'trip_reason',
  'party_resaon',
  'purpose',
  'describe',
  'back_remark',
  'remark',
]
const reasonOf = (form: Form) => REASONS.map((key) => form[key]).find(Boolean) ?? ''

/** Files under both names that the screens know, whichever came. */
function files({ file_list, files_list }: Form): Form {
  // An empty file_list doesn't hide a filled files_list, hence the test of its length.
  const all = (file_list?.length ? file_list : (files_list ?? [])).map((file: Form) => {
    const name = file.name ?? file.file_name
    return { ...file, name, file_name: name }
  })
  return { file_list: all, files_list: all }
}

/** An approver's change: only what the open step lets this person change. */
function change(object_id: number, { data, person }: Ask): void {
  const { form_data } = data.context
  const found = stored.find((one) => one.object_id === object_id && String(one.id) === String(form_data.id))
  // Being concerned isn't enough: the person must be among those deciding now, so the right to
  // change ends when the flow moves on.
  if (!found || !deciders(flowById(found.flow_id)).some(({ id }) => id === person?.id)) throw new Refusal('您不能修改该单据')
  // Right 2 marks a field as open to change. Each such field is copied even when form_data lacks
  // it, so callers have to send all of them.
  for (const [code, right] of Object.entries(fieldRights[object_id] ?? {})) if (right === 2) found.form[code] = form_data[code]
  // Names are derived from other fields, so they are worked out again after the copying and not
  // before.
  Object.assign(found.form, formKinds.find((kind) => kind.object_id === object_id)?.names?.(found.form))
}

function submit(kind: FormKind, ask: Ask) {
  const { data, person } = ask
  const { form_data, step_data } = data.context
  // A known id without step_data means an approver's change and not a new form. The id is looked
  // up among all kinds here; change then insists on the right one.
  if (!step_data && stored.some(({ id }) => String(id) === String(form_data.id))) return change(kind.object_id, ask)
  const by = person as Person
  const applicant = applicantOf(kind, form_data, by)
  // Drawn before the flow starts, because the flow's detail_id and code contain it.
  const id = nextId()
  const created_date = clock()
  const names = kind.names?.(form_data)
  // The manager edition's forms have no type, and begin with whoever files them.
  const initiator = data.context.type && !OPEN.includes(kind.object_id) ? applicant : by
  // The code joins kind, day and id: record 57 of kind 1070 filed on 2024-05-20 gets
  // 1070-20240520-57. Steps sent along come from the filer's screen, while the last argument is
  // the route worked out here; a form that is free gets an empty one.
  const flow = startFlow(
    {
      object_id: kind.object_id,
      object_name: kind.name,
      detail_id: id,
      code: `${kind.object_id}-${created_date.slice(0, 10).replace(/-/g, '')}-${id}`,
      title: `${applicant.name}提交的${kind.name}`,
      content_dic: { 所在部门: departmentName(applicant.deptId), 申请事由: reasonOf(form_data) },
      creator: { id: by.id, name: by.name },
      created_date,
    },
    step_data as Step[],
    kind.isFree?.(form_data) ? [] : preview(kind.way, initiator.id, amountOf(kind.object_id, form_data)),
  )
  const department = departmentName(applicant.deptId)
  // Later entries win, so names, files and people worked out here replace whatever the request
  // carried under the same keys.
  const form = {
    ...form_data,
    ...names,
    ...files(form_data),
    user_name: applicant.name,
    person_name: applicant.name,
    created_name: by.name,
    department,
    dept_name: department,
    app_dept_name: department,
    replace_name: applicant.id === by.id ? null : `（${by.name}代提交）`,
  }
  // Comes after startFlow, as the record needs the flow's id, and before record(), which reads it
  // back.
  stored.push({ id, object_id: kind.object_id, flow_id: flow.id, applicant: applicant.id, form })
  // A draft that the form doesn't name is another one, kept for later.
  const key = draftKey(kind, by, form_data)
  // Draft and form must agree on the id. If neither has one, the texts match as well, but then
  // there is no draft to delete.
  if (String(drafts.get(key)?.id) === String(form_data.id)) drafts.delete(key)
  return record(stored.at(-1) as Stored)
}

function record({ id, object_id, flow_id, form }: Stored): Form {
  const flow = flowById(flow_id)
  // With state 2 the kind may add fields of its own. Otherwise this is false or undefined, and
  // spreading that adds nothing.
  const agreed = flow.state === 2 && formKinds.find((kind) => kind.object_id === object_id)?.agreed?.(id)
  // The flow's values come last, so a form field called state or title can't cover them.
  return {
    ...form,
    ...agreed,
    id,
    flow_id,
    flow_code: flow.code,
    title: flow.title,
    state: flow.state,
    state_name: stateName(flow),
    created_id: flow.creator.id,
    created_date: flow.created_date,
    user_ids: deciders(flow).map((one) => one.id),
  }
}

function look(kind: FormKind, { data, person }: Ask) {
  const found = stored.find((one) => one.object_id === kind.object_id && String(one.id) === String(data.id))
  const steps = found && flowById(found.flow_id)
  // Concerned are the flow's creator and everybody named in any step, whether their turn is past,
  // present or still to come.
  const concerned = steps && [steps.creator, ...steps.steps.flatMap(({ users }) => users)].some(({ id }) => id === person?.id)
  // Both cases get the same words, so the answer doesn't tell whether the record exists.
  if (!found || !concerned) throw new Refusal('单据不存在或无权查看')
  // An endpoint whose name ends in GetByPage promises a list, so the one record is wrapped.
  return kind.look.endsWith('GetByPage') ? [record(found)] : record(found)
}

function saveDraft(kind: FormKind, { data, person }: Ask): void {
  const { form_data } = data.context
  const by = person as Person
  const applicant = applicantOf(kind, form_data, by)
  const key = draftKey(kind, by, form_data)
  // Saving again replaces the fields but keeps the draft's id, by which submit later recognises
  // and removes it.
  drafts.set(key, {
    ...form_data,
    ...kind.names?.(form_data),
    ...files(form_data),
    id: drafts.get(key)?.id ?? nextId(),
    user_name: applicant.name,
    person_name: applicant.id === by.id ? null : applicant.name,
    app_dept_name: departmentName(applicant.deptId),
  })
}

/** Everybody reads only drafts of their own, whoever is asked for. */
const readDraft = (kind: FormKind, { data, person }: Ask) => drafts.get(draftKey(kind, person as Person, data)) ?? null

/** The same few endpoints for every form. */
export const forms: Answers = {}
// Each handler closes over its own kind, so one set of functions serves all of them.
for (const kind of formKinds)
  Object.assign(forms, {
    [kind.submit]: (ask: Ask) => submit(kind, ask),
    [kind.draft]: (ask: Ask) => saveDraft(kind, ask),
    [kind.readDraft]: (ask: Ask) => readDraft(kind, ask),
    [kind.look]: (ask: Ask) => look(kind, ask),
  })
// Runs after the loop, so a name found in both places ends up with change.
for (const [name, object_id] of Object.entries(changeEndpoints)) forms[name] = (ask) => change(object_id, ask)

/** What was going on before the first visit: filed by somebody, then decided by others. */
function begin(object_id: number, by: string, form: Form, decisions: [account: string, state: number][] = []): void {
  const kind = formKinds.find((one) => one.object_id === object_id) as FormKind
  const as = (account: string) => people.find((one) => one.account === account) as Person
  // The route is previewed for the filer, with the amount of this very form.
  const step_data = preview(kind.way, as(by).id, amountOf(object_id, form))
  // A step of oper_type 1 that has nobody and isn't marked empty gets person 1005 before filing.
  for (const step of step_data) if (step.oper_type === 1 && !step.is_empty && !step.users.length) step.users = [{ id: 1005, name: '' }]
  // Passing step_data keeps submit from taking this for a change.
  const { flow_id } = submit(kind, { data: { context: { form_data: form, step_data } }, person: as(by) } as Ask) as Form
  // The decisions are replayed in order, so each account must be the one whose turn it is. No step
  // is named.
  for (const [account, state] of decisions) check({ flow_id, step_id: null, state }, as(account))
}
const AGREED: [string, number][] = [
  ['li', 1],
  ['chen', 1],
]
for (const [apply_date, apply_reason, apply_content] of [
  ['2024-05-20', '更换候车亭广告灯箱', '18路沿线3处灯箱不亮,需更换灯管'],
  ['2024-05-27', '添置调度室空调', '调度室现有空调已无法制冷'],
])
  begin(1070, 'wang', { apply_date, apply_reason, apply_content }, AGREED)
/**
 * One entry is one decision: chen stands here twice because two decisions in a row are made from
 * that account.
 */
const SIGNED = ['li', 'zhang', 'chen', 'chen', 'li'].map((account): [string, number] => [account, 1])
for (const [apply_date, apply_reason, apply_content] of [
  ['2024-05-06', '职工篮球赛', '场地、裁判和奖品'],
  ['2024-05-13', '高温慰问', '为一线驾驶员购买防暑用品'],
])
  begin(1200, 'wang', { apply_date, apply_reason, apply_content }, SIGNED)
/**
 * From the first half of the 11th to the second half of the 12th: 1 day between the dates plus (2
 * - 1 + 1) / 2 makes the 2 in day. It is written out because begin bypasses the code that reckons
 * lengths.
 */
const days = { start_date: '2024-06-11', end_date: '2024-06-12', start_time: 1, end_time: 2, day: 2 }
begin(1080, 'wang', { type: '1', use_date: '2024-06-03', use_count: 2, req_reason: '报送年检材料' }, AGREED)
begin(1100, 'wang', { fee: 1268, resaon: '驾驶员安全培训资料印刷费' }, [['li', 2]])
// 08:30 to 12:00 is 3.5 hours; at 40 an hour for a rest day that makes the fee of 140.
begin(
  1010,
  'wang',
  { type: 2, start_time: '2024-06-01 08:30:00', end_time: '2024-06-01 12:00:00', hour: 3.5, fee: 140, reason: '端午加班车线路踏勘' },
  AGREED,
)
// 2.5 hours at 30 for a working day give 75. Without decisions the form stays as filed.
begin(1010, 'wang', {
  type: 3,
  start_time: '2024-06-05 18:00:00',
  end_time: '2024-06-05 20:30:00',
  hour: 2.5,
  fee: 75,
  reason: '整理年检资料',
})
begin(
  1190,
  'wang',
  { address: '市交通运输局', start_time: '2024-05-28 08:30:00', end_time: '2024-05-28 11:30:00', hours: 3, reason: '报送季度报表' },
  AGREED,
)
begin(1060, 'wang', { ...days, address: '南昌市', way_ids: [2], duration: 2, trip_reason: '参加全省公交信息化培训' })
begin(1000, 'liu', { ...days, type: 3, reason: '参加亲属葬礼' })
begin(1000, 'wang', { ...days, type: 5, reason: '回老家探望父母' })
