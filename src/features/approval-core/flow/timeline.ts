import type { FlowStep, FlowStepUser, Id } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import { minutesBetween } from '@/utils/date-format'
import { listOf } from '@/utils/list-of'

export type Mark = 'done' | 'waiting' | 'transferred' | 'returned' | 'refused'

/** What became of a step: the words behind its members, and the mark on its stop. */
const STATES: Record<number, [words: string, mark: Mark | undefined, reached: boolean, passed: boolean]> = {
  0: ['待审核', undefined, false, false],
  1: ['待审核', 'waiting', true, false],
  2: ['审核中', 'done', true, false],
  3: ['已同意', 'done', true, true],
  4: ['已拒绝', 'refused', true, true],
  5: ['已退回', 'returned', true, true],
  6: ['已转交', 'transferred', true, true],
  8: ['已撤销', 'refused', true, true],
}
const UNKNOWN = STATES[0] as (typeof STATES)[0]
export const markOf = (state: Id): Mark | undefined => STATES[Number(state)]?.[1]

export const NOBODY = '未添加审批人，将自动通过'
const DELETED = '原评论已删除'

/** One stop of a running record's way. */
export interface TimelineStop {
  id: Id
  kind: 'step' | 'copy' | 'comment' | 'signers'
  title: string
  summary: string
  time: string
  mark?: Mark
  /** The record has come here: the stop has its colour. */
  reached: boolean
  /** It has gone on from here: the line below is solid. */
  passed: boolean
  members: readonly FlowStepUser[]
  /** Whoever has opened a copy. */
  readCount: number
  /** Names of the signers that an approver has added. */
  signers: string
  comment: string
  pictures: readonly string[]
  /** The reader wrote this comment a moment ago and may take it back. */
  revocable: boolean
}

export const timeline = (steps: readonly FlowStep[], reader: Id, now: Date): TimelineStop[] =>
  steps.map((step) => stopOf(step, reader, now))

function stopOf(step: FlowStep, reader: Id, now: Date): TimelineStop {
  const members = listOf(step.users)
  const [words, mark, reached, passed] = STATES[Number(step.state)] ?? UNKNOWN
  const stop: TimelineStop = {
    id: step.id,
    kind: 'step',
    title: step.title,
    summary: members[0]?.name ?? '',
    time: step.date ?? '',
    mark,
    reached,
    passed,
    members,
    readCount: members.filter(({ read }) => Number(read) === 1).length,
    signers: '',
    comment: '',
    pictures: [],
    revocable: false,
  }

  switch (Number(step.oper_type)) {
    case 1:
      stop.summary = approvers(step, members, words)
      if (stop.summary === NOBODY && stop.time) stop.passed = true
      break
    case 3:
      Object.assign(stop, { kind: 'copy', passed: false, ...copyWords(members) })
      break
    case 5:
      Object.assign(stop, { kind: 'comment', title: '', summary: step.title, mark: undefined, reached: true, passed: true, members: [] })
      stop.comment = step.remark ?? ''
      stop.pictures = listOf(step.img_urls)
      stop.revocable = sameId(step.comment_user_id, reader) && minutesBetween(now, step.date) <= 5 && !stop.comment.includes(DELETED)
      return stop
    case 6:
      Object.assign(stop, { kind: 'signers', summary: '', mark: 'transferred', reached: true, passed: true, members: [] })
      stop.signers = step.add_check_name ?? ''
      stop.comment = step.remark ?? ''
      return stop
  }
  if (!stop.reached && stop.time) Object.assign(stop, { reached: true, mark: 'done' })
  return stop
}

function approvers({ confirm_type, is_seq }: FlowStep, members: readonly FlowStepUser[], words: string): string {
  const [first, second] = members
  if (!first) return NOBODY
  if (!second) return `${first.name ?? ''} (${words})`
  const all = Number(is_seq) === 1 ? '依次会签' : `${members.length}人会签`
  const sign = { 1: all, 2: `${members.length}或签` }[Number(confirm_type)] ?? `${members.length}人`
  return `${sign} (${words})`
}

function copyWords(members: readonly FlowStepUser[]): { title?: string; summary: string } {
  const [first, second] = members
  if (!first) return { summary: NOBODY }
  return second ? { title: '', summary: `抄送${members.length}人` } : { title: '抄送1人', summary: first.name ?? '' }
}

/** How many of those who got a copy have opened it. */
export const readWords = ({ readCount, members }: TimelineStop): string =>
  readCount === 0 ? '全部未读' : readCount < members.length ? `${readCount}人已读` : '全部已读'
