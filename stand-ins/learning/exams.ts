/*
 * Hands out exam papers, checks what is handed in and reports the results, all kept in memory per
 * learner and paper. `get_paper_question` must come first: it marks the paper as taken, and
 * `save_paper_result` uses that mark up. The list and the detail then read the stored result. All
 * papers share the same three questions.
 */
import { type Answers, type Ask, Refusal } from '../answers.ts'

const options = (...names: string[]) => names.map((answer_name, i) => ({ answer_seq: 'ABCDEFGH'[i], answer_name }))
const questions = [
  {
    ...{ question_id: 1, kind_name: '单选题', question_name: '进站时的车速不超过？', right_answer: 'B' },
    answer_list: options('30公里/小时', '15公里/小时', '50公里/小时'),
  },
  {
    ...{ question_id: 2, kind_name: '判断题', question_name: '车未停稳可以开门。', right_answer: 'B' },
    answer_list: options('正确', '错误'),
  },
  {
    ...{ question_id: 3, kind_name: '多选题', question_name: '出车前要检查哪些？', right_answer: 'A,C,D' },
    answer_list: options('轮胎', '票价', '灯光', '刹车'),
  },
]

/**
 * The Swedish locale writes dates as year-month-day. Negative days lie in the past.
 */
const inDays = (days: number) => `${new Date(Date.now() + days * 86_400_000).toLocaleDateString('sv')} 18:00:00`
const papers = [
  { id: 901, name: '安全行车月考', minutes: 20, ends: 6, state: 2 },
  { id: 902, name: '服务规范测验', minutes: 1, ends: 6, state: 2 },
  { id: 903, name: '年度技能考试', minutes: 60, ends: 30, state: 1 },
  { id: 904, name: '上季度安全考试', minutes: 30, ends: -40, state: 5 },
]

/** What each learner has handed in, and who is at a paper now: each time it is taken it counts once. */
const results = new Map<string, { score: string; letters: string[] }>()
const taken = new Set<string>()
/**
 * Joined as text, so a paper id sent as number or string finds the same entry; `get_test_list`
 * builds the same key.
 */
const keyOf = ({ head, data }: Ask) => `${head.user_id}.${data.paperID}`
/**
 * Places count from 1 and keep their order: '3,1' becomes 'C,A', and nothing chosen stays empty.
 */
const lettersOf = (seq: string) =>
  seq
    .split(',')
    .filter(Boolean)
    .map((place) => 'ABCDEFGH'[Number(place) - 1])
    .join()

export const exams: Answers = {
  get_test_list: ({ head, data }) => ({
    data: papers
      .map((paper) => {
        const own = results.get(`${head.user_id}.${paper.id}`)
        // Only a paper in state 2 changes with the learner's result: 3 below 60 points, 4 from 60
        // on.
        const state = own && paper.state === 2 ? (Number(own.score) < 60 ? 3 : 4) : paper.state
        return {
          ...{ testPaperID: paper.id, testPlanID: 31, testPaperName: paper.name, paperCount: questions.length, paperTime: paper.minutes },
          ...{ state, testEndTime: inDays(paper.ends), paperScore: own?.score ?? (paper.state === 5 ? 66.66 : 0), passScore: 60 },
        }
      })
      .slice((data.pageIndex - 1) * data.pageSize, data.pageIndex * data.pageSize),
  }),
  get_paper_question(ask) {
    // Looks at the paper's own state, which a result doesn't change, so it can be taken again and
    // the new result replaces the old.
    if (papers.find(({ id }) => String(id) === String(ask.data.paperID))?.state !== 2) throw new Refusal('该考试不能作答')
    taken.add(keyOf(ask))
    return { data: questions }
  },
  save_paper_result(ask) {
    // `delete` tells whether the mark was there, so checking and using it up are one step; a
    // second hand-in is refused.
    if (!taken.delete(keyOf(ask))) throw new Refusal('试卷已提交')
    const { questionDetail, score } = ask.data as { questionDetail: { seq: string }[]; score: string }
    const letters = questionDetail.map(({ seq }) => lettersOf(seq))
    // Sorting makes the order of choosing irrelevant: 'D,A,C' equals 'A,C,D'. Answers are matched
    // by position, so they must come in the order of the questions.
    const right = letters.filter((text, i) => text.split(',').sort().join() === questions[i]?.right_answer).length
    // With three questions each is worth 3333 hundredths: two right give 66.66, all three 99.99.
    // Dividing last keeps the comparison exact.
    if (Number(score) !== (right * Math.round(10_000 / questions.length)) / 100) throw new Refusal('得分与答卷不符')
    results.set(keyOf(ask), { score, letters })
    return {}
  },
  // Without a stored result it shows B, B and A,C. Two of those are right, which agrees with the
  // 66.66 listed for a paper in state 5.
  get_paper_detail: (ask) => ({
    data: questions.map((question, i) => ({ ...question, user_answer: results.get(keyOf(ask))?.letters[i] ?? ['B', 'B', 'A,C'][i] })),
  }),
}
