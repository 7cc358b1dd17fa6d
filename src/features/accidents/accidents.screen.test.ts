import { afterEach, expect, test, vi } from 'vitest'
import { addDays } from '@/utils/date-format'
import { troubles } from '../../../stand-ins/answers'
import { type Accident, accidents, attachments } from '../../../stand-ins/company/accidents'
import { people } from '../../../stand-ins/company/people'
import { lineRecords, personRecords, vehicleRecords } from '../../../stand-ins/company/records'
import { loginContext } from '../../../stand-ins/erp/account'
import { chooseFiles, choosePicture, openSearch, setMoment } from '../../../tests/screens/choose'
import {
  closeApp,
  deed,
  enter,
  fill,
  find,
  fromHost,
  holds,
  hostCalls,
  openApp,
  screenText,
  sees,
  sent,
  tap,
} from '../../../tests/screens/harness'

afterEach(closeApp)

const funcs = ['add', 'edit', 'del'].map((key) => ({ key }))
const kept: Record<string, unknown> = {
  setsidebarMain: { 13010070: { funcs } },
  ERP_CarList: vehicleRecords(),
  ERP_DriverList: personRecords(),
  ERP_LineList: lineRecords(),
}
const host = { native_GetAPPInfo: (key: string) => kept[key] ?? '' }

async function search(row: string, entry: string) {
  await openSearch(row, entry)
  await tap(entry)
}

test('an accident with its costs needs all that the form marks, and is stored once', async () => {
  const troubles = [{ name: 'AddAccident', kind: 'refused', text: '车辆已停用', times: 1 } as const]
  await openApp('/add-accident', { person: 'wang', host, troubles })
  await search('自编号', '自编号:1901')
  await tap('保存并添加费用详情')
  await sees('线路未选择')
  await search('线路', '5路')
  await search('驾驶员', '刘洋')
  for (const [row, entry] of ['性质 客伤事故', '责任 主责', '类型 追尾', '原因 超速', '类别 一般事故'].map((one) => one.split(' '))) {
    await tap(`事故${row}`)
    await tap(entry ?? '')
  }
  choosePicture('现场.png')
  await sees('上传成功')
  chooseFiles(new File(['x'], '保单.pdf', { type: 'application/pdf' }))
  await sees('保单.pdf 0KB')
  await tap('保存并添加费用详情')
  await sees('事故地点未填写')
  await fill('事故地点', '西门')
  await tap('事故地点类别')
  await tap('站点')

  await tap('保存并添加费用详情')
  await enter('医疗费用（元）', '9')
  fromHost('clickBack')
  await expect.poll(() => find('编辑事故费用')).toBeFalsy()
  await tap('保存并添加费用详情')
  await holds('医疗费用（元）', '')
  await enter('医疗费用（元）', '0.1')
  await enter('伙食费用（元）', '0.2')
  await holds('事故净损失（元）', '0.3')
  await tap('保存')
  await sees('车辆已停用')
  await tap('保存')
  await expect.poll(() => hostCalls.some(({ name }) => name === 'native_goBack')).toBe(true)
  await tap('保存')
  const calls = sent('AccidentManage/AddAccident')
  expect(calls).toHaveLength(2)
  expect(calls[1]).toMatchObject({
    context: {
      ...{ i_line_id: lineRecords()[2]?.id, i_driver_id: 1004, accident_reasons: ['3'], i_accident_address_type: '3', checked: false },
      ...{ n_medical_fee: '0.1', n_fee: '', n_loss_fee: 0.3, i_accident_weather: null },
      accident_datas: [
        { c_name: '现场.png', i_type: 1 },
        { c_name: '保单.pdf', i_type: 1 },
      ],
    },
  })
  expect(localStorage.getItem('type_sss')).toBe('2')
})

test('a correction keeps the photos that hadn’t come, and renews its own row; a deleted accident is gone for its driver too', async () => {
  const accident = accidents.find(({ i_id }) => i_id === 900)
  // From another program: no screen here shows them.
  const unseen = { i_accident_weather: '2', n_latitude: 28.05, i_disposer_person: 1001, n_result_cost: 12.5 }
  Object.assign(accident ?? {}, unseen)
  const plate = String(vehicleRecords().find(({ id }) => id === accident?.i_vehicle_id)?.lp_num)
  const troubles = [{ name: 'QueryAccidentData', kind: 'refused', times: 2 } as const]
  await openApp('/accident-management', { person: 'wang', host, troubles })
  await deed(plate, '编辑')
  await sees('事故编辑')
  await tap('完成')
  await sees('网络异常')
  expect(sent('AccidentManage/AddAccident')).toEqual([])
  await enter('实际维修金额(元)', '812.9')
  await holds('事故净损失(元)', '812')
  await tap('完成')
  await sees('事故损失： 812')
  expect(sent('AccidentManage/AddAccident')).toMatchObject([
    { context: { i_id: 900, ...unseen, accident_datas: [{ c_name: '现场1.png' }, { c_name: '现场2.png' }] } },
  ])
  expect(sent('AccidentManage/List').at(-1)).toMatchObject({ i_id: 900 })

  await deed(plate, '删除')
  await tap('确定')
  await expect.poll(screenText).not.toContain('事故损失： 812')
  await openApp('/Accident-driver', { person: 'liu', host })
  await sees('事故损失：')
  expect(sent('AccidentManage/List')).toMatchObject([{ i_driver_id: [1004] }])
  expect(screenText()).not.toContain('812')
})

test('a correction without its record never adds one', async () => {
  const router = await openApp('/accident-detail?type=2', { person: 'wang', host })
  await tap('完成')
  await expect.poll(() => hostCalls.some(({ name }) => name === 'native_goBack')).toBe(true)
  expect([sent('AccidentManage/AddAccident'), router.currentRoute.value.path]).toEqual([[], '/accident-detail'])
})

test('costs go to the accident that was saved, also when another one came after it', async () => {
  const { i_id, i_vehicle_id, d_accident_date, c_describe } = accidents.find((one) => one.i_id === 880) as Accident
  const context = JSON.stringify({ i_vehicle_id, d_accident_date, c_describe })
  await openApp('/accident-cost', { edition: 'manager', person: 'chen', query: { context } })
  await expect.poll(() => sent('AccidentManage/List')).toHaveLength(1)
  await expect.poll(screenText).not.toContain('加载中')
  await enter('误工费用（元）', '99.5')
  await holds('事故净损失（元）', '99')
  await tap('保存')
  await expect.poll(() => sent('AccidentManage/AddAccident')).toMatchObject([{ context: { i_id, n_missed_fee: '99.5', n_loss_fee: 99 } }])
})

test('in the manager edition a photo belongs to the record at once, unless the service refuses', async () => {
  const troubles = [
    { name: 'AddAccidentData', kind: 'refused', text: '附件已满', times: 1 },
    { name: 'QueryAccidentData', kind: 'refused', text: '附件维护中', times: 1 },
  ] as const
  await openApp('/accident-management', { edition: 'manager', person: 'chen', troubles: [...troubles] })
  const photos = () => attachments.filter(({ i_main_id }) => i_main_id === 899)
  const plate = String(vehicleRecords().find(({ id }) => id === accidents.find((one) => one.i_id === 899)?.i_vehicle_id)?.lp_num)
  await deed(plate, '编辑')
  const drawn = () => document.querySelectorAll('.van-uploader__preview').length
  await sees('附件维护中')
  await tap('重新加载')
  await expect.poll(drawn).toBe(1)
  choosePicture('补充.png')
  await sees('附件已满')
  await expect.poll(drawn).toBe(1)
  choosePicture('补充.png')
  await expect.poll(() => photos().map(({ c_name }) => c_name)).toEqual(['车损.png', '补充.png'])
  await expect.poll(drawn).toBe(2)
  document.querySelector<HTMLElement>('.van-uploader__preview-delete')?.click()
  await expect.poll(() => photos().map(({ c_name }) => c_name)).toEqual(['补充.png'])
  await expect.poll(drawn).toBe(1)
})

const pull = () => {
  const track = document.querySelector('.van-pull-refresh__track') as HTMLElement
  for (const [type, clientY] of Object.entries({ touchstart: 100, touchmove: 400, touchend: 400 }))
    track.dispatchEvent(Object.assign(new Event(type, { bubbles: true, cancelable: true }), { touches: [{ clientX: 100, clientY }] }))
}

test('figures that got lost are unknown, and come when the list is pulled', async () => {
  const lost = { name: 'GetAccidentSummary', kind: 'broken', times: 1 } as const
  await openApp('/accident-management', { edition: 'manager', person: 'chen', troubles: [lost] })
  await sees('事故时间')
  expect(screenText()).toContain('-- 事故总数')
  // Nothing shows when they are lost: before that a pull doesn't ask for them.
  const pulled = () => {
    pull()
    return screenText()
  }
  await expect.poll(pulled).toMatch(/\d 事故总数/)
})

test('a list that was left open overnight goes on to today when it is pulled, with its figures', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  await openApp('/accident-management', { person: 'wang', host })
  await sees('事故时间')
  const tomorrow = addDays(new Date(), 1)
  vi.setSystemTime(Date.now() + 86_400_000)
  pull()
  await sees(`至 ${tomorrow}`)
  vi.useRealTimers()
  for (const name of ['AccidentManage/List', 'AccidentAnalysis/GetAccidentSummary'])
    await expect.poll(() => sent(name)).toMatchObject([{}, { end: `${tomorrow} 23:59:59` }])
})

test('figures that are long in coming show when they come, and can be asked for again before', async () => {
  const late = { name: 'GetAccidentSummary', kind: 'late', value: 35_000, times: 2 } as const
  const asked = () => sent('AccidentAnalysis/GetAccidentSummary').length
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  await openApp('/accident-management', { edition: 'manager', person: 'chen', troubles: [late] })
  await vi.advanceTimersByTimeAsync(31_000)
  pull()
  await vi.advanceTimersByTimeAsync(1000)
  expect([asked(), screenText()]).toEqual([2, expect.stringContaining('-- 事故总数')])
  await vi.advanceTimersByTimeAsync(35_000)
  vi.useRealTimers()
  await expect.poll(screenText).toMatch(/\d 事故总数/)
})

test('a void leaves the figures alone, a deletion asks for those of thirty days again', async () => {
  await openApp('/accident-management', { edition: 'manager', person: 'chen' })
  const figures = () => sent('AccidentAnalysis/GetAccidentSummary').length
  const plateOf = (state: string) => {
    const { i_vehicle_id } = accidents.find((one) => one.state === state && one.i_id < 899) as Accident
    return String(vehicleRecords().find(({ id }) => id === i_vehicle_id)?.lp_num)
  }
  await deed(plateOf('2'), '作废')
  await sees('是否确认作废?')
  await tap('确定')
  await expect.poll(() => sent('AccidentManage/InvalidAccident')).toHaveLength(1)
  await expect.poll(() => sent('AccidentManage/List')).toHaveLength(3)
  expect(figures()).toBe(1)
  await expect.poll(() => find('确定')).toBeFalsy()
  await deed(plateOf('1'), '删除')
  await tap('确定')
  await expect.poll(figures).toBe(2)
  expect(sent('AccidentManage/BatchDelete')).toHaveLength(1)
})

test('a deletion without reception takes no rows away', async () => {
  await openApp('/accident-management', { person: 'wang', host })
  await sees('事故描述')
  const plate = document.querySelector('.record .ui-head span')?.textContent ?? ''
  troubles.push({ name: 'Accident', kind: 'broken' })
  await deed(plate, '删除')
  await tap('确定')
  await expect.poll(() => sent('AccidentManage/List')).toHaveLength(2)
  await expect.poll(screenText).not.toContain('加载中')
  expect(find(plate)).toBeTruthy()
})

test('lists that the phone app lacks come from the service, and one that got lost comes when a field is opened', async () => {
  const troubles = (['GetCarInfo', 'GetListByApp', 'GetDictionary'] as const).map((name) => ({ name, kind: 'broken', times: 1 }) as const)
  await openApp('/add-accident', { person: 'wang', troubles })
  await search('驾驶员', '刘洋')
  await search('事故责任', '主责')
  await search('车牌号', '车牌号:赣C·01901D')
  await holds('驾驶员', '刘洋')
  await holds('事故责任', '主责')
})

test('costs that are stored after the back key show in the list', async () => {
  const troubles = [{ name: 'AddAccident', kind: 'late', value: 1000 } as const]
  await openApp('/accident-management', { person: 'wang', host, troubles })
  await sees('事故总数')
  const plate = document.querySelector('.record .ui-head span')?.textContent ?? ''
  await deed(plate, '编辑')
  await enter('实际维修金额(元)', '4321')
  await tap('完成')
  fromHost('clickBack')
  await sees('事故描述')
  expect(screenText()).not.toContain('4321')
  await sees('事故损失： 4321')
})

test('nobody’s accidents are asked for until the phone app names its user', async () => {
  const liu = people.find(({ account }) => account === 'liu')
  let user: unknown = ''
  await openApp('/Accident-driver', { query: { access_token: 'token-liu' }, host: { native_getUserInfo: () => user } })
  await sees('未获取到用户信息')
  expect(screenText()).toContain('-- 事故损失')
  pull()
  await expect.poll(() => hostCalls.filter(({ name }) => name === 'native_getUserInfo').length).toBeGreaterThan(1)
  expect([sent('AccidentManage/List'), sent('AccidentAnalysis/GetAccidentSummary')]).toEqual([[], []])
  user = liu && loginContext(liu)
  await expect.poll(() => !document.querySelector('.van-pull-refresh__loading')).toBe(true)
  pull()
  await sees('事故损失：')
  expect(sent('AccidentManage/List')).toMatchObject([{ i_driver_id: [1004] }])
  expect(sent('AccidentAnalysis/GetAccidentSummary')).toMatchObject([{ driver_id: 1004 }])
})

test('an accident that was moved out of the period leaves the list', async () => {
  await openApp('/accident-management', { person: 'wang', host })
  await sees('事故描述')
  const plate = document.querySelector('.record .ui-head span')?.textContent ?? ''
  await deed(plate, '编辑')
  await setMoment('事发时间', '2024-03-01 08:00')
  await tap('完成')
  await expect.poll(screenText).toMatch(/事故总数.+事故描述/)
  await expect.poll(() => find(plate)).toBeFalsy()
})

test.for(['enterprise', 'manager'] as const)('a look at an attached document leaves what was entered: %s', async (edition) => {
  await openApp('/accident-management', { edition, person: edition === 'manager' ? 'chen' : 'wang', host })
  await sees('事故描述')
  const plate = document.querySelector('.record .ui-head span')?.textContent ?? ''
  const isGone = (text: string) => expect.poll(() => find(text)).toBeFalsy()
  const leave = async (text: string) => {
    find(text)?.closest('.screen')?.querySelector<HTMLElement>('.van-nav-bar__left')?.click()
    await isGone(text)
  }
  for (const begin of [() => tap('添加'), () => deed(plate, '编辑')]) {
    await begin()
    await fill('事故地点', '西门')
    chooseFiles(new File(['x'], '保单.pdf', { type: 'application/pdf' }))
    await sees('保单.pdf 0KB')
    await tap('保单.pdf')
    await sees('文档阅读')
    await isGone('事故地点')
    await leave('文档阅读')
    await holds('事故地点', '西门')
    await sees('保单.pdf 0KB')
    await leave('事故地点')
  }
})

test('costs whose accident couldn’t be looked up are kept until they can be saved, and the way back leads to the list', async () => {
  const router = await openApp('/accident-management', { edition: 'manager', person: 'chen' })
  const path = () => router.currentRoute.value.path
  for (const leave of [() => tap('保存'), () => fromHost('clickBack')]) {
    await tap('添加')
    await search('自编号', '自编号:1901')
    troubles.push({ name: 'AccidentManage/List', kind: 'broken', times: 1 })
    await tap('保存并添加费用详情')
    await sees('网络异常')
    await enter('误工费用（元）', '120')
    await leave()
    await expect.poll(path).toBe('/accident-management')
    await expect.poll(() => find('误工费用（元）')).toBeFalsy()
  }
  expect(sent('AccidentManage/AddAccident')).toMatchObject([{}, { context: { n_missed_fee: '120' } }, {}])
})
