/*
 * Answers requests to list, add, edit, delete and mark company announcements from an array held in
 * memory, with read marks in a set beside it. Adding and editing pass a permission check and then
 * a form check before the array changes; deleting needs only the permission. Listing works out the
 * read flag and the sent state anew for the asker, so neither is stored with the announcement.
 */
import { type Answers, Refusal } from '../answers.ts'
import { clock } from '../company/flows.ts'
import { type Person, staff } from '../company/people.ts'

const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toLocaleDateString('sv')

interface Announcement {
  id: number
  title: string
  content: string
  author: string
  user_ids: unknown[]
  type: unknown
  top: number
  send_type: number
  send_time: string
  created_date: string
  [field: string]: unknown
}
const EVERYBODY = [1001, 1002, 1003, 1004, 1005]
const all: Announcement[] = [
  {
    title: '关于节假日运营安排的通知',
    author: '运营管理部',
    days: 1,
    text: '节假日期间各线路按节假日时刻表发车,首末班时间不变,请各车队提前安排人员。',
  },
  { title: '雨季行车安全提示', author: '安全监察部', days: 3, text: '雨天路滑,进出站减速慢行,保持车距,开启示廓灯。' },
  { title: '新能源车辆充电时段调整', author: '机务部', days: 4, text: '停车场夜间充电时段调整为22:30至次日5:00。' },
  { title: '年度体检安排', author: '综合办公室', days: 9, text: '请各部门于月底前完成年度体检。' },
].map(({ title, author, days, text }, at) => ({
  ...{ id: at + 1, title, author, content: `<p>${text}</p>`, created_date: daysAgo(days), send_time: `${daysAgo(days)} 09:00` },
  ...{ image_url: '', user_ids: EVERYBODY, type: null, type_name: '', top: 0, send_type: 0, file_list: [] },
}))
const reads = new Set<string>()
const hasRead = (id: unknown, person: unknown) => reads.has(`${id}.${person}`)

/**
 * Comparing as text works because both sides read as date, hour and minute. At the very minute of
 * send_time the announcement already counts as sent.
 */
const isHeldBack = ({ send_type, send_time }: Announcement) => Number(send_type) === 1 && send_time > clock().slice(0, 16)
const byId = (id: unknown): Announcement => {
  const found = all.find((one) => String(one.id) === String(id))
  if (!found) throw new Refusal('公告不存在')
  return found
}
/** Drivers read; the office writes. */
function writer(person: Person | undefined): void {
  if (!person || person.driverId) throw new Refusal('您没有管理公告的权限')
}
function checked(form: Announcement): Announcement {
  if (!form.title || !form.user_ids?.length) throw new Refusal('请填写标题和发送人员')
  if (Number(form.send_type) === 1 && !form.send_time) throw new Refusal('请选择发送时间')
  // A top that is no number becomes 0, which keeps NaN out of the sort by top. An empty send_time
  // becomes the current minute.
  return { ...form, top: Number(form.top) || 0, send_time: form.send_time || clock().slice(0, 16) }
}

/** Company announcements. */
export const announcements: Answers = {
  'ErpCompanyMessage/GetRecord': ({ data, person }) => {
    // The defaults let everything through: is_read 3 skips the read filter, '' sorts before a date
    // and '9' after one that starts with 2.
    const { page_index = 1, page_size = 20, type, is_read = 3, start = '', end = '9' } = data
    const found = all.filter(
      (one) =>
        (!isHeldBack(one) || !person?.driverId) &&
        (type == null || String(one.type) === String(type)) &&
        (Number(is_read) === 3 || hasRead(one.id, person?.id) === (Number(is_read) === 1)) &&
        one.send_time >= start.slice(0, 10) &&
        one.send_time <= end,
    )
    // filter has made a new array, so sorting leaves the stored order alone. Page 2 of 20 takes
    // the indexes 20 to 39.
    return found
      .sort((a, b) => b.top - a.top || b.send_time.localeCompare(a.send_time))
      .slice((page_index - 1) * page_size, page_index * page_size)
      .map((one) => ({ ...one, is_read: hasRead(one.id, person?.id) ? 1 : 0, state: isHeldBack(one) ? 0 : 1 }))
  },
  'ErpCompanyMessage/Add': ({ data, person }) => {
    writer(person)
    // The extra 0 makes the first id 1 when the list is empty, where Math.max alone would give
    // -Infinity.
    const id = Math.max(0, ...all.map((one) => one.id)) + 1
    all.push({ ...checked(data.context), id, created_date: clock() })
  },
  'ErpCompanyMessage/Edit': ({ data, person }) => {
    writer(person)
    Object.assign(byId(data.context.id), checked(data.context))
  },
  'ErpCompanyMessage/Delete': ({ data, person }) => {
    writer(person)
    // byId throws for an unknown id, so splice never gets an index of -1, which would remove the
    // last announcement.
    for (const id of data.context) all.splice(all.indexOf(byId(id)), 1)
  },
  'ErpCompanyMessage/GetRead': ({ data }) =>
    byId(data.context).user_ids.map((id) => ({
      name: staff.find((one) => String(one.id) === String(id))?.name ?? '',
      state: hasRead(data.context, id) ? 1 : 0,
    })),
  'ErpCompanyMessage/AddSign': ({ data, person }) => {
    for (const id of data.context) reads.add(`${id}.${person?.id}`)
  },
}
