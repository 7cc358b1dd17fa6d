/** The manager edition shows what its feedback will look like: it has no service behind it. */
const SUGGESTION = { title: '王师傅的反馈', tone: 'is-green', date: '2021-05-10 09:30:00', text: '希望班次表能提前一天发布。' }
export const SAMPLES = [
  SUGGESTION,
  { title: '李师傅的反馈', tone: 'is-red', date: '2021-05-08 16:12:00', text: '建议在首页显示当天的天气。' },
]
export const ANSWERED = [SUGGESTION, { title: '王师傅的回复', date: '2021-05-10 14:00:00', text: '已收到，下个版本安排。' }]
