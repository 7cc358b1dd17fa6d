import { hub, Refusal } from '../answers.ts'
import { type Person, staff } from './people.ts'

interface Member {
  id: number
  name: string
  /** Copies: whether it was opened. */
  read?: 0 | 1
}

export interface Step {
  id: number
  title: string
  /** 1 approval, 3 copy, 4 initiator, 5 comment, 6 note on added signers. */
  oper_type: number
  /** 0 to come, 1 open, 2 open and partly agreed, 3 agreed, 4 refused, 5 returned, 6 transferred, 8 revoked. */
  state: number
  users: Member[]
  /** 1 all must agree, 2 one suffices. */
  confirm_type: number
  is_seq: number
  is_empty: number
  user_type: number
  date: string | null
  remark?: string
  img_urls?: string[]
  comment_user_id?: number
  add_check_name?: string
  is_add_check?: number
}

export interface Flow {
  id: number
  /** Code of the form, and the stored form's id. */
  object_id: number
  object_name: string
  detail_id: number
  code: string
  title: string
  content_dic: Record<string, string>
  state: 1 | 2 | 3 | 4
  creator: Member
  created_date: string
  finish_date: string | null
  steps: Step[]
  /** Who has decided something here. */
  deciders: number[]
  urged?: number
}

export const flows: Flow[] = []
const STATES = { 1: '审核中', 2: '审核完成', 3: '审核拒绝', 4: '已撤销' }
const MOST_SIGNERS = 3
const HOUR = 3_600_000

let ids = 100
export const nextId = (): number => ++ids
/** "2024-03-05 14:05:09" */
export const clock = (at = new Date()): string => at.toLocaleString('sv-SE')

const same = (a: unknown, b: unknown) => String(a) === String(b)
const person = (id: unknown): Member => {
  const found = staff.find((one) => same(one.id, id))
  if (!found) throw new Refusal('查无此人')
  return { id: found.id, name: found.name }
}

const newStep = (own: Partial<Step>): Step => ({
  id: nextId(),
  title: '审批人',
  oper_type: 1,
  state: 0,
  users: [],
  confirm_type: 1,
  is_seq: 0,
  is_empty: 0,
  user_type: 1,
  date: null,
  ...own,
})

/** Ways that forms go. Between them they have every kind of step. */
const WAYS = {
  leave: [
    { title: '部门主管审批', users: [1002] },
    { title: '分管领导审批', user_type: 6 },
    { title: '抄送人', oper_type: 3, user_type: 6 },
  ],
  office: [
    { title: '综合办公室审批', users: [1002] },
    { title: '分管领导审批', user_type: 6 },
    { title: '会签', is_empty: 1, users: [] },
    { title: '抄送人', oper_type: 3, user_type: 6 },
  ],
  finance: [
    { title: '财务审批', users: [1002, 1005], confirm_type: 2 },
    { title: '总经理审批', is_empty: 1, users: [1005, 1002, 1003] },
    { title: '抄送财务部', oper_type: 3, users: [1104, 1105] },
  ],
  union: [
    { title: '工会委员会签', users: [1002, 1003, 1005] },
    { title: '工会主席审批', users: [1005, 1002], is_seq: 1 },
    { title: '抄送人', oper_type: 3, user_type: 6 },
  ],
} satisfies Record<string, (Omit<Partial<Step>, 'users'> & { users?: number[] })[]>
export type Way = keyof typeof WAYS

/** Above this, in yuan, the manager decides as well. */
const LARGE = 5000

/** The way that a form would go, by who hands it in and what it says. */
export function preview(way: Way, applicant: unknown, amount: number): Step[] {
  const steps: Step[] = WAYS[way].map((step) => newStep({ ...step, users: (step.users ?? []).map(person) }))
  const copies = steps.findIndex(({ oper_type }) => oper_type === 3)
  if (amount > LARGE) steps.splice(copies, 0, newStep({ title: '大额审批', users: [person(1005)] }))
  return [newStep({ title: '发起人', oper_type: 4, users: [person(applicant)] }), ...steps]
}

/** Files a flow along the steps that came with the form. Whom the way names stays on it, whatever came. */
export function startFlow(flow: Omit<Flow, 'id' | 'steps' | 'state' | 'deciders' | 'finish_date'>, sent: Step[], expected: Step[]): Flow {
  const missing = expected.some((step, at) => step.users.some(({ id }) => !sent[at]?.users.some((user) => same(user.id, id))))
  if (sent.length !== expected.length || missing) throw new Refusal('审批流程已变更,请重新加载')
  const steps = sent.map((step, at) => {
    const { title, oper_type, confirm_type, is_seq, is_empty, user_type } = expected[at] as Step
    const users = step.users.map(({ id }) => ({ ...person(id), ...(oper_type === 3 && { read: 0 as const }) }))
    if (oper_type === 1 && !users.length && !is_empty) throw new Refusal(`${title}缺少审批人`)
    return newStep({ title, oper_type, confirm_type, is_seq, is_empty, user_type, users })
  })
  Object.assign(steps[0] ?? {}, { state: 3, date: flow.created_date, is_add_check: 1 })
  const started: Flow = { ...flow, id: nextId(), steps, state: 1, deciders: [], finish_date: null }
  flows.unshift(started)
  goOn(started)
  tellWaiting()
  return started
}

const agreed = new WeakMap<Step, Set<number>>()
const hasAgreed = (step: Step, id: number) => agreed.get(step)?.has(id) ?? false
const isOpen = ({ oper_type, state }: Step) => oper_type === 1 && (state === 1 || state === 2)

/** Who has yet to decide the open step: everybody left, or the next in turn. */
export function deciders({ steps, state }: Flow): Member[] {
  const step = steps.find(isOpen)
  if (!step || state !== 1) return []
  const left = step.users.filter(({ id }) => !hasAgreed(step, id))
  return step.is_seq ? left.slice(0, 1) : left
}

export const waitsFor = (flow: Flow, userId: unknown): boolean => deciders(flow).some(({ id }) => same(id, userId))
export const waitingCount = (userId: unknown): number => flows.filter((flow) => waitsFor(flow, userId)).length
/** Every open page hears how much waits for its own person. */
const tellWaiting = () => hub.send('AppWaitCount', waitingCount)

/** Opens the next approval; one without approvers is agreed by itself. After the last the record has passed. */
function goOn(flow: Flow): void {
  const next = flow.steps.find(({ oper_type, state }) => oper_type === 1 && ![3, 6].includes(state))
  if (next?.users.length) {
    Object.assign(next, { state: 1, date: null })
    agreed.delete(next)
  } else if (next) {
    Object.assign(next, { state: 3, date: clock() })
    goOn(flow)
  } else end(flow, 2)
}

function end(flow: Flow, state: 2 | 3 | 4): void {
  Object.assign(flow, { state, finish_date: clock() })
  if (state === 2) for (const step of flow.steps) if (step.oper_type === 3) Object.assign(step, { state: 3, date: clock() })
}

export const stateName = ({ state }: Flow): string => STATES[state]
/** The step now waiting, as lists show it. */
export const waitingName = (flow: Flow): string =>
  flow.state === 1 ? `${flow.steps.find(isOpen)?.title.replace(/审批$/, '') ?? ''}审批中` : STATES[flow.state]

export function flowById(id: unknown): Flow {
  const flow = flows.find((one) => same(one.id, id))
  if (!flow) throw new Refusal('审批流程不存在')
  return flow
}

export const gotCopy = ({ steps }: Flow, { id }: Person): boolean =>
  steps.some(({ oper_type, users }) => oper_type === 3 && users.some((one) => one.id === id))

const mayRead = ({ creator, steps }: Flow, reader: Person) =>
  creator.id === reader.id || steps.some(({ users }) => users.some(({ id }) => id === reader.id))
export function readFlow(id: unknown, reader: Person): Flow {
  const flow = flowById(id)
  if (!mayRead(flow, reader)) throw new Refusal('无权查看该审批')
  return flow
}

/** The step on which somebody may act now. The screens name none while several persons sign. */
function ownStep(flow: Flow, by: Person, step_id: unknown): Step {
  const step = flow.steps.find(isOpen)
  if (!step || !deciders(flow).some(({ id }) => id === by.id)) throw new Refusal('您不是当前审批人')
  if (step_id && !same(step_id, step.id) && step.state === 1) throw new Refusal('该节点已处理,请刷新')
  return step
}

export interface Check {
  flow_id: unknown
  step_id: unknown
  state: number
  remark?: string
  object_id?: unknown
  add_user_ids?: unknown[]
  add_type?: unknown
}

export function check({ flow_id, step_id, state, remark = '', object_id, add_user_ids = [], add_type }: Check, by: Person): void {
  const flow = flowById(flow_id)
  const step = ownStep(flow, by, step_id)
  const at = flow.steps.indexOf(step)
  const date = clock()

  if (state === 1) {
    agreed.set(step, new Set([...(agreed.get(step) ?? []), by.id]))
    const enough = step.confirm_type === 2 || step.users.every(({ id }) => hasAgreed(step, id))
    Object.assign(step, enough ? { state: 3, date, remark } : { state: 2 })
    if (enough) goOn(flow)
  } else if (state === 2) {
    Object.assign(step, { state: 4, date, remark })
    end(flow, 3)
  } else if (state === 3) {
    const back = flow.steps.findIndex(({ id, oper_type }) => same(id, object_id) && oper_type === 1)
    if (back < 0 || back >= at) throw new Refusal('请选择退回节点')
    for (const passed of flow.steps.slice(back, at)) if (passed.oper_type === 1) Object.assign(passed, { state: 0, date: null })
    Object.assign(step, { state: 5, date, remark })
    goOn(flow)
  } else if (state === 4) {
    const next = person(object_id)
    if (step.users.some(({ id }) => id === next.id)) throw new Refusal('该人员已是当前审批人')
    flow.steps.splice(at, 0, newStep({ title: step.title, state: 6, date, remark, users: [person(by.id)] }))
    step.users = step.users.map((user) => (user.id === by.id ? next : user))
  } else if (state === 7) {
    if (![1, 2].includes(Number(add_type)) || typeof add_type === 'object') throw new Refusal('请选择加签方式')
    if (!add_user_ids.length || add_user_ids.length > MOST_SIGNERS) throw new Refusal('请选择1到3名加签人')
    const users = add_user_ids.map(person)
    const note = newStep({ title: '加签', oper_type: 6, state: 3, date, remark, add_check_name: users.map(({ name }) => name).join('、') })
    const signers = newStep({ title: `${by.name}加签`, users })
    if (Number(add_type) === 1) {
      step.state = 0
      flow.steps.splice(at, 0, note, signers)
    } else flow.steps.splice(at, 1, note, step, signers)
    goOn(flow)
  } else throw new Refusal('未知操作')
  flow.deciders.push(by.id)
  tellWaiting()
}

export function backSteps(flow: Flow, step_id: unknown): { id: number; title: string }[] {
  const at = flow.steps.findIndex(({ id }) => same(id, step_id))
  const passed = flow.steps.slice(0, Math.max(at, 0)).filter(({ oper_type, state }) => oper_type === 1 && state === 3)
  return passed.map(({ id, title }) => ({ id, title }))
}

export function revoke(id: unknown, by: Person): void {
  const flow = flowById(id)
  if (flow.creator.id !== by.id) throw new Refusal('只有发起人可以撤销')
  if (flow.state !== 1) throw new Refusal('审批已结束,无法撤销')
  for (const step of flow.steps) if (isOpen(step)) step.state = 0
  Object.assign(flow.steps[0] ?? {}, { state: 8 })
  end(flow, 4)
  tellWaiting()
}

export function urge(id: unknown, by: Person): void {
  const flow = flowById(id)
  if (flow.creator.id !== by.id || flow.state !== 1) throw new Refusal('无法催办该审批')
  if (flow.urged && Date.now() - flow.urged < HOUR) throw new Refusal('1小时内无法再次催办')
  flow.urged = Date.now()
}

export function comment(id: unknown, remark: string, img_urls: string[], by: Person): void {
  const { steps } = readFlow(id, by)
  const open = steps.findIndex((step) => isOpen(step) || step.oper_type === 3)
  const own = newStep({ title: by.name, oper_type: 5, state: 3, date: clock(), remark, img_urls, comment_user_id: by.id })
  steps.splice(open < 0 ? steps.length : open, 0, own)
}

export function deleteComment(id: unknown, by: Person): void {
  const found = flows.flatMap(({ steps }) => steps).find((step) => step.oper_type === 5 && same(step.id, id))
  if (found?.comment_user_id !== by.id) throw new Refusal('只能删除自己的评论')
  if (Date.now() - Date.parse(found.date ?? '') > 5 * 60_000) throw new Refusal('评论已超过5分钟,无法删除')
  Object.assign(found, { remark: '原评论已删除', img_urls: [] })
}

/** Takes a flow's id or the message's that brought it. */
export function openCopy(id: unknown, reader: Person): void {
  const flow = flowById(String(id).replace(/^m/, ''))
  for (const step of flow.steps) for (const member of step.users) if (step.oper_type === 3 && member.id === reader.id) member.read = 1
}
