import { afterEach, expect, test, vi } from 'vitest'
import { runtimeConfig } from '@/clients/runtime-config'
import { calls, type Trouble, troubles } from '../../../../stand-ins/answers'
import { stations } from '../../../../stand-ins/company/lines'
import { people } from '../../../../stand-ins/company/people'
import { erpAnswers } from '../../../../stand-ins/erp'
import { loginContext } from '../../../../stand-ins/erp/account'
import { choosePicture } from '../../../../tests/screens/choose'
import { closeApp, fill, find, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'
import { readAhead } from '../../../../tests/screens/held-back'

afterEach(() => {
  vi.useRealTimers()
  closeApp()
})

const [yard, , , , , , , , elsewhere] = stations
/** Opens the screen at a time of day, at a place that the phone app reports. */
async function open(person: string, time: string, place: typeof yard | null = yard, troubles: Trouble[] = []) {
  // What ticks stands still, so that each test tells the time itself.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: new Date(`2024-06-11T${time}`) })
  await openApp('/administrator-workCheck', { person, troubles })
  if (place) fromHost('js_getGPS', `${place.lat},${place.lng}`)
  await sees('考勤组')
  await expect.poll(() => sent('KqRecord/GetDetil').length).toBeGreaterThan(0)
}
/** From outside; the photo is still on its way afterwards. */
async function punchWithLatePhoto() {
  await tap('外勤下班')
  await fill('请输入外勤打卡原因', '到交通局报送材料')
  troubles.push({ name: 'DataBase/UploadPicture', kind: 'late', value: 1000, times: 1 })
  choosePicture('现场.png')
  await tap('外勤打卡 (')
  await sees('图片上传中')
}
const place = { lon: expect.any(Number), lat: expect.any(Number), address: expect.stringContaining('清江市') }
const punches = () => (sent('KqRecord/Add') as { context: object }[]).map(({ context }) => context)

test('a punch counts by the moment of the tap, once, and the minutes made up for go with it', async () => {
  await open('li', '08:29:00')
  await sees('已进入考勤范围')
  vi.setSystemTime(new Date('2024-06-11T09:05:20'))
  await tap('上班打卡')
  await tap('上班打卡')
  await sees('上班·迟到')
  const morning = { type: 1, state: 2, kqri: '2024-06-11', kqsj: '08:30:00', dcsj: '2024-06-11 09:05:20', minutes: 5, wd_minutes: 30 }
  expect(punches()).toMatchObject([{ ...morning, user_id: 1002, zd_minutes: 0, is_wq: 0, img_url: null, remark: '' }])
  expect(hostCalls.map(({ name }) => name)).toContain('native_clockInComplete')

  // The evening has minutes of its own: half an hour more is due.
  await open('li', '17:50:00')
  await sees('18:00 下班打卡')
  await sees('已进入考勤范围')
  await tap('下班打卡')
  await tap('取消')
  await expect.poll(() => find('取消')).toBeUndefined()
  expect(punches()).toEqual([])
  await tap('下班打卡')
  await tap('确认打卡')
  await sees('下班·早退')
  expect(punches()).toMatchObject([{ type: 2, state: 3, kqsj: '17:30:00', minutes: 10, wd_minutes: 0, zd_minutes: 0 }])
})

test('shifts that can’t be read again put off no punch: it goes by those known, with what the morning left to be made up', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-06-17T08:50:00') })
  await openApp('/administrator-workCheck', { person: 'li' })
  await sees('今日打卡规则')
  const answerLate = readAhead(erpAnswers, 'OaKqz/GetKqbc')
  await tap('上班打卡')
  await sees('上班·正常')
  // Today's punches are asked for after each answer about the shifts: the one after the punch has come, then that of before.
  await expect.poll(() => sent('KqRecord/GetDetil')).toHaveLength(3)
  answerLate()
  await expect.poll(() => sent('KqRecord/GetDetil')).toHaveLength(4)

  vi.setSystemTime(new Date('2024-06-17T17:40:00'))
  troubles.push({ name: 'OaKqz/GetKqbc', kind: 'refused', times: 1 })
  await tap('上班·正常')
  await tap('确认打卡')
  await sees('下班·早退')
  const morning = { state: 1, kqsj: '08:30:00', dcsj: '2024-06-17 08:50:00', wd_minutes: 20 }
  expect(punches()).toMatchObject([morning, { state: 3, kqsj: '17:30:00', minutes: 10 }])
})

test.each([
  ['from outside', 'wang', '17:40:00', elsewhere, '外勤下班', '外勤打卡 (', '正常·外勤', { type: 2, state: 1, is_wq: 1 }],
  // Absent for hours: stored under the other absence's number.
  ['of a group that wants photos', 'zhang', '11:00:00', yard, '上班打卡', '打卡 (', '旷工·迟到', { type: 1, state: 11, is_wq: 0 }],
] as const)('a punch %s waits for its photo and wants a reason', async (_, person, time, place, button, confirm, label, own) => {
  await open(person, time, place)
  await sees(place === yard ? '已进入考勤范围' : '当前不在考勤范围内')
  await tap(button)
  await tap(confirm)
  await sees('未上传现场图片')
  choosePicture('现场.png')
  await fill('请输入外勤打卡原因', '到交通局报送材料')
  await tap(confirm)
  await sees(label)
  const [punch] = punches()
  expect(punch).toMatchObject({ ...own, remark: '到交通局报送材料', img_url: expect.stringContaining('png') })
  expect(find('请输入外勤打卡原因')).toBeUndefined()
})

test('a punch whose photo is still on its way counts by the tap too, also beyond midnight', async () => {
  await open('wang', '23:58:50', elsewhere)
  await punchWithLatePhoto()
  vi.setSystemTime(new Date('2024-06-12T00:00:10'))
  vi.advanceTimersByTime(1000)
  await expect
    .poll(punches)
    .toMatchObject([{ kqri: '2024-06-11', dcsj: '2024-06-11 23:58:50', is_wq: 1, img_url: expect.stringContaining('png'), ...place }])
})

test('who closes the dialog while the photo is on its way doesn’t punch', async () => {
  await open('wang', '17:40:00', elsewhere)
  await punchWithLatePhoto()
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('图片上传中')
  await tap('外勤下班')
  await expect.poll(() => [...document.querySelectorAll('.van-uploader__preview, .sending')]).toHaveLength(1)
  expect(punches()).toEqual([])
})

test('after a lost answer the day’s punches are asked for anew, and the button works again', async () => {
  await open('chen', '08:20:00', yard, [{ name: 'KqRecord/Add', kind: 'broken', times: 2 }])
  await sees('已进入考勤范围')
  await tap('上班打卡')
  await sees('是否成功请以“打卡结果”为准')
  expect(sent('KqRecord/GetDetil')).toHaveLength(3)
  await tap('确认')
  await expect.poll(() => sent('KqRecord/GetDetil')).toHaveLength(4)

  // Nobody is sent to punches that haven't come either.
  troubles.push({ name: 'KqRecord/GetDetil', kind: 'broken', times: 2 })
  await tap('上班打卡')
  await sees('“打卡结果”尚未更新')
  expect(sent('KqRecord/GetDetil')).toHaveLength(6)
  await tap('确认')
  // At once, and once more after the shifts.
  await expect.poll(() => sent('KqRecord/GetDetil')).toHaveLength(8)
  await tap('上班打卡')
  await sees('上班·正常')
  await tap('上班·正常')
  await sees('上班打卡已生成，请勿重复打卡')
})

test('a group that got lost when the clock tab came back is asked for again by a tap, and the next one punches', async () => {
  await open('chen', '17:40:00')
  await sees('已进入考勤范围')
  await tap('统计')
  troubles.push({ name: 'OaKqz/GetById', kind: 'broken', times: 1 })
  await tap('打卡')
  await expect.poll(() => sent('OaKqz/GetById')).toHaveLength(2)
  await tap('上班打卡')
  await sees('正在获取考勤组,请稍后重试')
  await tap('确认')
  await sees('管理人员考勤组')
  await tap('下班打卡')
  await sees('下班·正常')
})

test('a group that got lost isn’t told as none to whoever wants to read its rules, and comes by tapping', async () => {
  await open('chen', '08:20:00', yard, [{ name: 'OaKqz/GetById', kind: 'broken', times: 1 }])
  await tap('（查看考勤规则）')
  await sees('正在获取考勤组,请稍后重试')
  const tapAgain = () => {
    find('（查看考勤规则）')?.click()
    return screenText()
  }
  await expect.poll(tapAgain).toContain('加班方式')
})

test('nobody punches or asks for nobody’s group; whom the phone app names later punches with the next tap', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-06-13T08:20:00') })
  let named: unknown = ''
  await openApp('/administrator-workCheck', { host: { native_getUserInfo: () => named } })
  fromHost('js_getGPS', `${yard?.lat},${yard?.lng}`)
  await sees('未获取到用户信息')
  await expect.poll(() => find('未获取到用户信息')?.closest('.van-toast')).toBeNull()
  await tap('上班打卡')
  await expect.poll(() => find('未获取到用户信息')?.closest('.van-toast')).toBeTruthy()
  expect(calls).toEqual([])

  const chen = people.find(({ account }) => account === 'chen')
  named = chen && loginContext(chen)
  runtimeConfig.access_token = 'token-chen'
  troubles.push({ name: 'OaKqz/GetById', kind: 'refused', text: '服务繁忙', times: 1 })
  await tap('上班打卡')
  await tap('确认')
  await sees('该用户不在任何考勤组')
  // The service has recovered: the tap asks once more before it says so.
  await tap('上班打卡')
  await sees('上班·正常')
  expect(punches()).toMatchObject([{ user_id: chen?.id, type: 1, state: 1 }])
  expect(screenText()).toContain('管理人员考勤组')
})

test('hasty taps don’t put off a group that is slow in coming', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-06-14T08:20:00') })
  await openApp('/administrator-workCheck', { person: 'chen', troubles: [{ name: 'OaKqz/GetById', kind: 'late', value: 1500 }] })
  fromHost('js_getGPS', `${yard?.lat},${yard?.lng}`)
  const hurry = () => {
    const button = find('确认') ?? find('上班打卡')
    button?.click()
    return screenText()
  }
  await expect.poll(hurry, { interval: 300 }).toContain('上班·正常')
  expect(punches()).toMatchObject([{ type: 1, address: expect.stringContaining('清江市') }])
})

test.each<[why: string, person: string, time: string, place: typeof yard | null, words: string]>([
  ['no position', 'zhang', '08:20:00', null, '正在获取当前位置,请稍后重试'],
  ['no group', 'liu', '08:20:00', yard, '该用户不在考勤组,无法打卡'],
  ['no window', 'zhang', '05:10:00', yard, '不在管理员设置的上班打卡时间范围,请查看考勤规则'],
  ['outside where that is refused', 'zhang', '08:20:00', elsewhere, '不在考勤范围内，请联系管理员'],
])('%s: nothing is stored, and the user hears why', async (_, person, time, place, words) => {
  await open(person, time, place)
  if (person === 'zhang' && place) await sees(place === yard ? '已进入考勤范围' : '当前不在考勤范围内')
  if (person === 'liu') await sees('该用户不在任何考勤组')
  document.querySelector<HTMLElement>('.ui-clock')?.click()
  await sees(words)
  expect(punches()).toEqual([])
})

test('who has walked in is in range at “重新定位”, though the group’s answer got lost', async () => {
  await open('wang', '08:20:00', elsewhere)
  await sees('当前不在考勤范围内')
  troubles.push({ name: 'OaKqz/GetById', kind: 'broken', times: 1 })
  fromHost('js_getGPS', `${yard?.lat},${yard?.lng}`)
  await tap('重新定位')
  await sees('已进入考勤范围')
})

test('what covers today opens from the clock tab', async () => {
  await open('wang', '23:50:00')
  await sees('年假')
  expect(screenText()).toContain('2024-06-11 至 2024-06-12')
  await tap('出差')
  await sees('参加全省公交信息化培训')
})

test('left open overnight, the screen begins the new day', async () => {
  await open('wang', '23:59:58')
  await sees('已进入考勤范围')
  vi.setSystemTime(new Date('2024-06-12T06:30:00'))
  vi.advanceTimersByTime(1000)
  await expect.poll(() => sent('KqRecord/GetDetil').pop()).toMatchObject({ start_date: '2024-06-12', end_date: '2024-06-12' })
  // Where the phone was yesterday says nothing about today.
  await sees('定位中...')
  fromHost('js_getGPS', `${elsewhere?.lat},${elsewhere?.lng}`)
  await sees('当前不在考勤范围内')
  expect(sent('KqRecord/GetByUserTotal').pop()).toMatchObject({ start_date: '2024-06-1', end_date: '2024-06-12 23:59:59' })
})

test('a tap just before midnight counts where it was made, though the shifts come after', async () => {
  await open('wang', '23:58:50')
  await sees('已进入考勤范围')
  troubles.push({ name: 'OaKqz/GetKqbc', kind: 'late', value: 500, times: 1 })
  await tap('下班打卡')
  await expect.poll(() => sent('OaKqz/GetKqbc')).toHaveLength(2)
  vi.setSystemTime(new Date('2024-06-12T00:00:00'))
  vi.advanceTimersByTime(1000)
  await sees('定位中...')
  await expect.poll(punches).toMatchObject([{ kqri: '2024-06-11', dcsj: '2024-06-11 23:58:50', is_wq: 0, ...place }])
})
