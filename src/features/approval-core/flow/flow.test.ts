import { describe, expect, test } from 'vitest'
import type { FlowStep, FlowStepUser } from '@/clients/erp/types'
import { FlowSubmitTable } from '../flow-submit-table'
import { type ActionInput, actionRequest } from './actions'
import {
  choose,
  draftFlow,
  isComplete,
  mayChoose,
  members,
  nodeOf,
  placeIn,
  renewedFlow,
  stepsToSend,
  withoutMember,
  wordsOf,
} from './draft-flow'
import { copiesToRead, currentStep, rightsOn, stepToDecide } from './rights'
import { submitBody } from './submit-body'
import { readWords, timeline } from './timeline'

const names = ['王建国', '李秀英', '张伟', '刘洋', '陈静', '赵敏']
const users = (count: number): FlowStepUser[] => names.slice(0, count).map((name, at) => ({ id: at + 1, name }))
const step = (own: Partial<FlowStep>): FlowStep => ({ id: 7, title: '主管审批', oper_type: 1, state: 0, users: [], ...own })
const node = (id: number, name = `${id}号`, type = 0) => ({ id: `11_${id}`, i_id: id, name, type })

describe('the way a new form will go', () => {
  test.each<[what: string, own: Partial<FlowStep>, words: (string | undefined)[], free: boolean]>([
    ['the initiator', { oper_type: 4, title: '发起人', users: users(1) }, ['发起人', '发起人'], false],
    ['a named approver', { users: users(1), is_empty: 0 }, ['主管审批', '1个指定成员审批'], false],
    ['named approvers', { users: users(2) }, ['主管审批', '多个指定成员审批'], false],
    ['named approvers who may get company', { users: users(2), user_type: 6 }, ['主管审批', '多个指定成员审批'], true],
    ['one copy', { oper_type: 3, users: users(1) }, ['1个抄送人', '抄送1人'], false],
    ['copies', { oper_type: 3, users: users(3) }, ['多个抄送人', '抄送多人'], false],
    ['copies to be chosen', { oper_type: 3, user_type: 6, title: '抄送' }, ['抄送人', '添加抄送人'], true],
    ['approvers to be chosen', { title: '' }, ['审批人', '请选择审批人'], true],
    ['approvers that don’t come as a list', { users: {} as never }, ['主管审批', '请选择审批人'], true],
    ['nobody by default', { is_empty: 1 }, ['主管审批', '请选择审批人', '未添加审批人，将自动通过'], true],
    ['two by default', { is_empty: 1, users: users(2) }, ['主管审批', '请选择审批人', '未添加审批人, 默认由王建国、李秀英审批'], true],
    [
      'three by default',
      { is_empty: 1, users: users(3) },
      ['主管审批', '请选择审批人', '未添加审批人, 默认由王建国、李秀英等3人审批'],
      true,
    ],
  ])('%s', (_what, own, [title, summary, note], free) => {
    const [one] = draftFlow([step(own)])
    expect(one && [wordsOf(one), mayChoose(one)]).toEqual([{ title, summary, note }, free])
  })

  const chosenFrom = (own: Partial<FlowStep>) =>
    choose(draftFlow([step(own)]), 0, [node(3), node(1), node(3), node(9), node(20, '办公室', 1)])
  const idsOf = (steps: FlowStep[]) => steps[0]?.users.map(({ id }) => id)

  test('chosen persons come once, behind those the server named, and departments not at all', () => {
    const flow = chosenFrom({ users: users(1), user_type: 6 })
    expect(flow[0] && members(flow[0]).map(({ id }) => id)).toEqual([1, 3, 9])
    expect(stepsToSend(flow, 'submit')[0]?.users[1]).toEqual({ id: 3, name: '3号', i_id: '11_3' })
    expect(flow[0]?.chosen?.map(nodeOf)[0]).toMatchObject(node(3))
    const less = withoutMember(flow, 0, flow[0]?.chosen?.[0] as FlowStepUser)
    expect(idsOf(stepsToSend(less, 'submit'))).toEqual([1, 9])
  })

  test('persons chosen while a newer way was asked for stay with their step', () => {
    const first = draftFlow([step({}), step({ oper_type: 3, user_type: 6 })])
    const newer = [step({ title: '大额审批', users: users(1) }), step({ id: 8 }), step({ id: 9, oper_type: 3, users: users(1) })]
    const flow = renewedFlow(newer, choose(choose(first, 0, [node(3)]), 1, [node(4)]), first)
    expect(flow.map(({ chosen }) => chosen?.map(({ id }) => id))).toEqual([undefined, [3], undefined])
    // By now the server names one of them itself.
    const named = renewedFlow([step({ user_type: 6, users: users(3) })], choose(first, 0, [node(3), node(4)]), first)
    expect(idsOf(stepsToSend(named, 'submit'))).toEqual([1, 2, 3, 4])
  })

  test('of two steps with one title each has its own persons', () => {
    const first = draftFlow([step({}), step({ id: 8 })])
    const flow = renewedFlow([step({ oper_type: 4, title: '发起人' }), step({}), step({})], choose(first, 1, [node(3)]), first)
    expect(flow.map(({ chosen }) => chosen?.map(({ id }) => id))).toEqual([undefined, undefined, [3]])
    expect([0, 1].map((at) => placeIn(flow, first, at))).toEqual([1, 2])
    // Their ids say so where they stay: a larger amount brings in one more before them.
    const larger = renewedFlow([step({ id: 9 }), step({}), step({ id: 8 })], choose(first, 1, [node(3)]), [])
    expect(larger.map(({ chosen }) => chosen?.map(({ id }) => id))).toEqual([undefined, undefined, [3]])
    // Or they only number the steps.
    const numbered = renewedFlow([step({ title: '大额审批' }), step({ id: 8 })], choose(draftFlow([step({})]), 0, [node(3)]), [])
    expect(numbered.map(({ chosen }) => chosen?.map(({ id }) => id))).toEqual([undefined, [3]])
  })

  test('default members go out with a submit, and with a draft until others are chosen', () => {
    const own = { is_empty: 1, users: users(2) }
    expect(idsOf(stepsToSend(draftFlow([step(own)]), 'draft'))).toEqual([1, 2])
    expect(idsOf(stepsToSend(chosenFrom(own), 'draft'))).toEqual([3, 9])
    expect(idsOf(stepsToSend(chosenFrom(own), 'submit'))).toEqual([1, 2, 3, 9])
  })

  test('a step that may stay empty doesn’t pass by itself once somebody is chosen', () => {
    const [filled] = chosenFrom({ is_empty: 1 })
    expect(filled && wordsOf(filled).note).toBeUndefined()
  })

  test.each([
    [{}, false],
    [{ is_empty: 1 }, true],
    [{ oper_type: 3 }, true],
    [{ users: users(1) }, true],
  ])('%o may go out: %s', (own, complete) => expect(isComplete(draftFlow([step(own)]))).toBe(complete))
})

test.each([
  ['报销单', { img_list: ['a'], file_list: [{ url: 'b' }], files: [] }],
  ['加班单', { img_list: [], file_list: [{ url: 'b' }], files: ['a'] }],
  ['工会报销单', { img_list: ['a'], files_list: [{ url: 'b' }], files: [] }],
] as const)('%s takes its attachments under its own names', (order, attached) => {
  const form = { id: '', reason: '出差' }
  const body = submitBody(FlowSubmitTable[order], form, [], { pictures: [{ url: 'a' }], files: [{ url: 'b' }] }, 5, 'submit')
  expect(body).toEqual({ context: { form_data: { id: 5, reason: '出差', ...attached }, step_data: [], type: 2 } })
  expect(form).toEqual({ id: '', reason: '出差' })
  expect(submitBody(FlowSubmitTable[order], form, [], { pictures: [] }, null, 'draft').context).not.toHaveProperty('type')
})

describe('the way a record goes', () => {
  const now = new Date(2024, 2, 5, 14, 5, 0)
  const stopOf = (own: Partial<FlowStep>) => timeline([step(own)], 1, now)[0]

  test.each<[what: string, own: Partial<FlowStep>, seen: object]>([
    [
      'in turn',
      { state: 2, users: users(3), confirm_type: 1, is_seq: 1 },
      { summary: '依次会签 (审核中)', mark: 'done', reached: true, passed: false },
    ],
    ['all of them', { state: '1', users: users(3), confirm_type: 1 }, { summary: '3人会签 (待审核)', mark: 'waiting', reached: true }],
    ['one of them', { state: 1, users: users(2), confirm_type: 2 }, { summary: '2或签 (待审核)', mark: 'waiting' }],
    ['not yet', { users: users(1) }, { summary: '王建国 (待审核)', mark: undefined, reached: false, passed: false }],
    ['refused', { state: 4, users: users(1) }, { summary: '王建国 (已拒绝)', mark: 'refused', reached: true }],
    ['returned', { state: 5, users: users(1) }, { summary: '王建国 (已退回)', mark: 'returned' }],
    ['transferred', { state: 6, users: users(1) }, { summary: '王建国 (已转交)', mark: 'transferred', passed: true }],
    ['nobody', {}, { summary: '未添加审批人，将自动通过', passed: false }],
    ['no list of persons', { users: {} as never }, { summary: '未添加审批人，将自动通过', members: [] }],
    ['somebody without a name', { users: [{ id: 1, name: null as never }] }, { summary: ' (待审核)' }],
    [
      'nobody, gone through',
      { date: '2024-03-05 10:00' },
      { summary: '未添加审批人，将自动通过', mark: 'done', reached: true, passed: true },
    ],
    ['the initiator', { oper_type: 4, state: 3, title: '发起人', users: users(1) }, { title: '发起人', summary: '王建国', mark: 'done' }],
    ['one copy', { oper_type: 3, users: users(1) }, { title: '抄送1人', summary: '王建国', kind: 'copy' }],
    ['copies', { oper_type: 3, users: users(4), state: 3 }, { title: '', summary: '抄送4人', reached: true, passed: false }],
    [
      'added signers',
      { oper_type: 6, add_check_name: '张伟', remark: '请复核' },
      { signers: '张伟', comment: '请复核', mark: 'transferred' },
    ],
  ])('%s', (_what, own, seen) => expect(stopOf(own)).toMatchObject(seen))

  test.each([
    [0, '全部未读'],
    [2, '2人已读'],
    [4, '全部已读'],
  ])('%i of 4 copies read: %s', (count, words) => {
    const stop = stopOf({ oper_type: 3, users: users(4).map((user, at) => ({ ...user, read: at < count ? 1 : 0 })) })
    expect(stop && readWords(stop)).toBe(words)
  })

  test.each([
    ['own, 290 s old', 1, '2024-03-05 14:00:10', '好', true],
    ['own, 310 s old', 1, '2024-03-05 13:59:50', '好', false],
    ['own, deleted', 1, '2024-03-05 14:05:00', '原评论已删除', false],
    ['somebody else’s', 2, '2024-03-05 14:05:00', '好', false],
  ])('a comment that is %s', (_what, comment_user_id, date, remark, revocable) =>
    expect(stopOf({ oper_type: 5, state: 3, comment_user_id, date, remark })).toMatchObject({ comment: remark, revocable }),
  )
})

describe('who may do what', () => {
  const running = { state: 1, state_name: '审核中', created_id: 1, user_ids: ['2'] }
  test.each([
    ['the initiator', running, 1, { decide: false, urge: true, revoke: true }],
    ['an approver', running, 2, { decide: true, urge: false, revoke: false }],
    ['both in one', { ...running, user_ids: [1] }, '1', { decide: true, urge: true, revoke: true }],
    ['nobody, without a list of approvers', { ...running, user_ids: {} as never }, 2, { decide: false, urge: false, revoke: false }],
    ['a reader', running, 3, { decide: false, urge: false, revoke: false }],
    ['somebody not yet known', { ...running, created_id: 0, user_ids: [0] }, 0, { decide: false, urge: false, revoke: false }],
    ['the initiator of a revoked record', { ...running, state: 4, state_name: '已撤销' }, 1, { decide: false, urge: false, revoke: false }],
  ])('%s', (_who, record, user, rights) => expect(rightsOn(record, user)).toEqual(rights))

  const initiator = step({ id: 1, oper_type: 4, state: 3 })
  const agreed = step({ id: 2, state: '3' })
  const comment = step({ id: 3, oper_type: 5, state: 3 })
  const signers = step({ id: 4, oper_type: 6, state: 3 })
  const open = step({ id: 5, state: 1, users: users(1) })
  const copy = step({ id: 6, oper_type: 3, users: [{ id: 1, name: '王建国', read: 0 }] })

  test.each<[what: string, steps: FlowStep[], state: number, current: number | undefined]>([
    ['under review', [initiator, agreed, comment, open, copy], 1, 5],
    ['behind added signers', [initiator, signers, agreed, open, copy], 1, 5],
    ['at its start', [initiator, open], 1, 5],
    ['behind a copy', [initiator, agreed, copy, open], 1, 5],
    ['passed', [initiator, agreed, copy], 2, undefined],
    ['at its end', [initiator, agreed], 1, undefined],
  ])('a record %s', (_what, steps, state, current) => expect(currentStep(steps, state)?.id).toBe(current))

  test('a decision is for the open approval', () => {
    expect(stepToDecide([initiator, agreed, open])).toBe(open)
    expect(stepToDecide([initiator, agreed])).toBeUndefined()
  })

  test.each<[what: string, steps: FlowStep[], user: number, own: object, ids: unknown[]]>([
    ['two', [open, copy, copy], 1, {}, [9, 9]],
    ['none of the user’s', [open, copy], 2, {}, []],
    ['none without a list of readers', [open, { ...copy, users: {} as never }], 1, {}, []],
    ['one that a message brought', [open, copy], 1, { message_id: 'm9' }, [9, 'm9']],
    ['one before the last agreement', [open, copy], 1, { onlyAfterAgreement: true }, []],
    ['one after it', [agreed, copy], 1, { onlyAfterAgreement: true }, [9]],
  ])('unread copies: %s', (_what, steps, user, own, ids) => expect(copiesToRead(steps, user, { flow_id: 9, ...own })).toEqual(ids))
})

describe('what an action sends', () => {
  const place = { flow_id: 9, step_id: 5, approvers: users(2) }
  const input: ActionInput = { text: '请尽快', sms: true, reminded: [], pictures: [], signers: [] }
  const check = { flow_id: 9, step_id: 5, remark: '请尽快' }

  test.each<[what: string, action: Parameters<typeof actionRequest>[0], own: Partial<ActionInput>, sent: string | object]>([
    ['urge', '催办', {}, { flow_id: 9, send_users: [1, 2], content: '请尽快', is_sms: 1 }],
    ['empty urge', '催办', { text: '' }, '催办内容不能为空'],
    [
      'comment',
      '评论',
      { reminded: users(2), pictures: [{ url: 'a' }], sms: false },
      { context: { flow_id: 9, user_ids: [1, 2], content: '"@王建国","@李秀英"请尽快', is_sms: 0, file_urls: [], img_urls: ['a'] } },
    ],
    [
      'signers',
      '加签',
      { text: '', signers: users(1), signMode: 2 },
      { context: { ...check, remark: '', state: 7, add_user_ids: [1], add_type: 2 } },
    ],
    ['return', '退回', { backStep: { id: 1, title: '发起人' } }, { context: { ...check, state: 3, object_id: 1 } }],
    ['return to nowhere', '退回', {}, '请选择退回节点'],
    ['transfer', '转交', { successor: { id: 4 } }, { context: { ...check, state: 4, object_id: 4 } }],
    ['transfer to nobody', '转交', {}, '请选择转交人'],
  ])('%s', (_what, action, own, sent) => {
    const request = actionRequest(action, place, { ...input, ...own })
    expect(typeof request === 'string' ? request : request.body).toEqual(sent)
  })
})
