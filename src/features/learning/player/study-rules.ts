import type { AnswerOption, ProgramQuestionRecord, StudyProgramRecord } from '@/clients/learning'
import { sameId } from '@/clients/reply'
import { isPast } from '@/utils/date-format'

/** The ways on which study videos come; only the second has an address of its own. */
export const CHANNELS = ['默认通道', '移动通道', '电信通道']
export const addressOn = (channel: number, { YDvedioPath, DXvedioPath }: StudyProgramRecord): string =>
  channel === 1 ? YDvedioPath : DXvedioPath

export const isExpired = ({ finishTime }: Pick<StudyProgramRecord, 'finishTime'>, now = new Date()): boolean =>
  isPast(finishTime ?? '', now)

/** Only an unfinished item of a current plan is checked, asked about and recorded. */
export const openForStudy = (item: StudyProgramRecord, now = new Date()): boolean => Number(item.playKind) === 0 && !isExpired(item, now)

/** A moment of a video at which the learner's face is checked. */
export interface CheckPoint {
  /** From 1. */
  id: number
  /** Seconds. */
  node: number
  checked: boolean
}

/** One every `checkTime` minutes, and one more than fits. */
export function checkPoints({ videoTime, checkTime, playTime }: StudyProgramRecord): CheckPoint[] {
  const every = Number(checkTime)
  if (!(every > 0)) return []
  return Array.from({ length: Math.floor(videoTime / every) + 1 }, (_, i) => {
    const node = (i + 1) * every * 60
    return { id: i + 1, node, checked: node < playTime }
  })
}

/** How many of them lie behind a position. */
export const pointsPassed = (position: number, checkTime: number): number => Math.floor(position / (60 * checkTime))

export interface QuestionPoint {
  question: ProgramQuestionRecord
  /** Seconds: one after the moment that the question is about. */
  time: number
  checked: boolean
}

const KINDS = [0, 1, 2]
/** One of an unknown kind has no answers to choose from, one without a right answer none that counts: both would stop the video for good. */
export const questionPoints = (questions: readonly ProgramQuestionRecord[], playTime: number): QuestionPoint[] =>
  questions
    .filter(({ kind, right_answer }) => KINDS.includes(Number(kind)) && right_answer)
    .map((question) => ({ question, time: Number(question.second) + 1, checked: question.second < playTime }))

/** Whether the choice is right; nothing while there is none to judge. */
export function judge({ kind, right_answer }: ProgramQuestionRecord, chosen: readonly AnswerOption[]): boolean | undefined {
  if (Number(kind) === 1) {
    const right = right_answer.replace(/,/g, '')
    return chosen.length === right.length && chosen.every(({ answer_seq }) => right.includes(answer_seq))
  }
  const [only] = chosen
  if (!only) return undefined
  return (Number(kind) === 0 ? only.answer_seq : only.answer_name) === right_answer
}

/** What follows when a video has been played to its end. */
export function atTheEnd(item: StudyProgramRecord, now = new Date()): 'complete' | 'loop' | 'stop' {
  const check = Number(item.checkTime)
  if (Number(item.playKind) !== 0 || !(check > 0 || check === -1)) return 'loop'
  if (!isExpired(item, now)) return 'complete'
  return check > 0 ? 'loop' : 'stop'
}

export const isSelected = (item: StudyProgramRecord, videoId: unknown): boolean => sameId(item.videoId, videoId)

const two = (value: number) => String(value).padStart(2, '0')

/** 01:05, from an hour on 01:00:05. */
export function clockText(seconds: number): string {
  const whole = Math.round(seconds) || 0
  const [hours, minutes, rest] = [Math.floor(whole / 3600), Math.floor((whole % 3600) / 60), whole % 60]
  return [...(hours ? [hours] : []), minutes, rest].map(two).join(':')
}

/** 01分05秒, from an hour on 01时00分05秒. */
export function watchedText(seconds: number): string {
  const [hours, minutes, rest] = [Math.floor(seconds / 3600), Math.floor((seconds % 3600) / 60), Math.floor(seconds % 60)]
  return `${hours ? `${two(hours)}时` : ''}${two(minutes)}分${two(rest)}秒`
}
