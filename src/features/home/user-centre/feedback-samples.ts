/** The manager edition shows what its feedback will look like: it has no service behind it. */
export const SAMPLES = [
  { name: '王师傅', tone: 'is-green', date: '2021-05-10 09:30:00', text: '希望班次表能提前一天发布。' },
  { name: '李师傅', tone: 'is-red', date: '2021-05-08 16:12:00', text: '建议在首页显示当天的天气。' },
]
export const ANSWER = { date: '2021-05-10 14:00:00', text: '已收到，下个版本安排。' }
