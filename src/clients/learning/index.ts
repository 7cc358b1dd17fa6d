import { type CommandRoad, commandClient, commandOf } from '../dispatch/command'
import type { Id } from '../dispatch/records'

const user: CommandRoad = { envelope: 'onlineServer', address: 'onlinebaseURL', method: 'get', failure: 'rejects as ERP' }
const study: CommandRoad = { ...user, address: 'studyURL' }
const exam: CommandRoad = { ...user, address: 'onlineURL' }

/** What the learning service answers. `head.result` is 200 on success. */
export interface LearningReply<C> {
  head: { result: number; describle: string }
  content: C
}

const ask = <Q, T = unknown>(road: CommandRoad) => commandOf<Q, LearningReply<{ data: T }>>(road)

/** Study plans, exams and points. */
export const LearningCommandClient = commandClient(user, {
  get_user_plan: ask<PlanQuery, StudyPlanRecord[]>(study),
  get_user_plan_doc: ask<PlanQuery, StudyPlanRecord[]>(study),
  get_plan_vedio: ask<{ plan_id: Id }, StudyProgramRecord[]>(study),
  get_plan_doc: ask<{ plan_id: Id }, StudyProgramRecord[]>(study),
  set_program_record: ask<{ plan_id: Id; id: Id; total_time: number; play_time: number; play_kind: 0 | 1 }>(study),
  get_program_question: ask<{ id: Id }, ProgramQuestionRecord[]>(study),
  /** "1" is a video, "2" a document. */
  up_play_time: ask<{ plan_id: Id; program_id: Id; play_time: number; type: '1' | '2' }>({ ...study, keepalive: true }),

  get_test_list: ask<{ pageIndex: number; pageSize: number }, ExamRecord[]>(exam),
  get_paper_question: ask<{ paperID: Id }, PaperQuestionRecord[]>(exam),
  save_paper_result: ask<{ paperID: Id; planID: Id; score: string; questionDetail: ExamAnswer[]; rightCount: number }>(exam),
  get_paper_detail: ask<{ paperID: Id; planID: Id }, (PaperQuestionRecord & { user_answer: string })[]>(exam),

  get_integral_statistics: commandOf<object, LearningReply<PointsStatistics>>(user),
  get_user_info: ask<object, { integral: Id }>(user),
})

export interface PlanQuery {
  pageindex: number
  pagesize: number
  name?: string
  begin?: string
  end?: string
}

export interface StudyPlanRecord {
  id: Id
  name: string
  count: number
  finished: number
}

/** A video or a document of a study plan. */
export interface StudyProgramRecord {
  planId: Id
  planName: string
  driverId: Id
  videoId: Id
  name: string
  startTime: string
  finishTime: string
  trainTime: number
  /** Minutes. */
  videoTime: number
  /** Seconds watched or read so far. */
  playTime: number
  /** 1: completed. */
  playKind: Id
  playKindName: string
  trainType: Id
  trainTypeName: string
  thumPath: string
  DXvedioPath: string
  YDvedioPath: string
  /** Minutes between face checks; -1 and other values: none. */
  checkTime: number
  /** Documents: 1 is the text in `content`, anything else the file at `DXvedioPath`. */
  doc_type?: Id
  content?: string
}

export interface AnswerOption {
  answer_seq: string
  answer_name: string
}

/** A question asked in the middle of a video. */
export interface ProgramQuestionRecord {
  second: number
  /** 0 one answer, 1 several, 2 true or false. */
  kind: Id
  kind_name: string
  question: string
  answer_list: AnswerOption[]
  right_answer: string
}

export interface ExamRecord {
  testPaperID: Id
  testPlanID: Id
  testPaperName: string
  paperCount: Id
  /** Minutes. */
  paperTime: number
  state: number
  testEndTime: string
  paperScore: Id
  passScore: Id
}

export interface PaperQuestionRecord {
  question_id: Id
  kind_name: string
  question_name: string
  answer_list: AnswerOption[]
  /** Letters, joined by ",". */
  right_answer: string
}

export interface ExamAnswer {
  questionID: Id
  /** Places of the chosen answers from 1, joined by ",". */
  seq: string
}

/** Three lists that run in parallel: months, points and ranks. */
export interface PointsStatistics {
  month: string[]
  bar: number[]
  line: number[]
}
