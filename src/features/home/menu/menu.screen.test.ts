import { afterEach, expect, test } from 'vitest'
import { nextTick } from 'vue'
import { DocumentApi } from '@/clients/erp/document'
import type { Edition } from '@/clients/runtime-config'
import { commandAnswers } from '../../../../stand-ins/dispatch'
import { closeApp, drag, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'
import { readAhead } from '../../../../tests/screens/held-back'

afterEach(closeApp)

async function mark(label: string) {
  document.querySelector<HTMLElement>(`[aria-label="${label}"]`)?.click()
  await nextTick()
}
/** The functions in the section with this title. */
function tiles(title: string) {
  const head = [...document.querySelectorAll('h2')].find(({ textContent }) => textContent?.trim().startsWith(title))
  return [...(head?.parentElement?.querySelectorAll<HTMLElement>('.tile') ?? [])]
}
const under = (title: string) => tiles(title).map((tile) => tile.innerText.trim())
const opened = () => hostCalls.filter(({ name }) => name === 'native_pushNextVC').map(({ data }) => JSON.parse(data as string))
const savedNames = () =>
  (sent('WorkPlace/AddCommonUse') as { context: { name: string }[] }[]).map(({ context }) => context.map(({ name }) => name))

test('own functions are added, moved, removed and still there after a new start', async () => {
  await openApp('/menu', { person: 'wang' })
  await sees('公文管理')
  await tap('添加')
  expect(opened()).toEqual([])
  await sees('完成')
  await mark('添加公文管理')
  await mark('添加请假单')
  await sees('该功能已经添加至常用列表里了哦！')
  await mark('移除车辆例检')
  await expect.poll(() => under('我的常用')).toEqual(['地图监控', '请假单', '班次管理', '加班单', '公文管理'])
  const [first, , third] = tiles('我的常用') as [HTMLElement, HTMLElement, HTMLElement]
  await drag(first, third, 700)
  await tap('完成')
  const order = ['请假单', '班次管理', '地图监控', '加班单', '公文管理']
  await expect.poll(savedNames).toEqual([order])

  await openApp('/newMenu', { person: 'wang' })
  await expect.poll(() => under('我的常用')).toEqual(order)
})

test('what was never read is not replaced: the next tap reads it first', async () => {
  const troubles = [{ name: 'GetCommonUseByUser', kind: 'refused' as const, text: '系统维护中', times: 2 }]
  await openApp('/menu', { person: 'li', troubles })
  await tap('添加')
  await sees('系统维护中')
  expect(screenText()).not.toContain('完成')
  await tap('编辑')
  await tap('完成')
  await expect.poll(savedNames).toEqual([['地图监控', '请假单', '班次管理', '车辆例检', '加班单']])
})

test('whoever taps before the functions have come edits them as soon as they are there, and undisturbed', async () => {
  await openApp('/menu', { person: 'li', troubles: [{ name: 'GetCommonUseByUser', kind: 'late', value: 700 }] })
  await tap('编辑')
  await tap('完成')
  await expect.poll(savedNames).toEqual([['地图监控', '请假单', '班次管理', '车辆例检', '加班单']])
})

test.each<[string, Edition, string, string]>([
  ['/menu', 'enterprise', 'GetMenuRecords', '行政办公'],
  ['/newMenu', 'enterprise', 'GetMenuRecords', '行政办公'],
  ['/menuText', 'manager', 'GetIconList', '考勤统计'],
  ['/menu', 'manager', 'GetCommonUseByUser', '轨迹回放'],
])('%s of the %s edition says that %s got lost, and asks again', async (path, edition, name, wanted) => {
  await openApp(path, { edition, person: 'wang', troubles: [{ name, kind: 'broken', times: 1 }] })
  await sees('网络异常,请稍后重试')
  expect(screenText()).not.toContain(wanted)
  await tap('重新加载')
  await sees(wanted)
  expect(screenText()).not.toContain('重新加载')
})

test('a refused save is told, and what was edited is there to be saved again', async () => {
  await openApp('/menu', {
    person: 'li',
    troubles: [{ name: 'AddCommonUse', kind: 'refused', text: '保存不了' }],
  })
  await sees('地图监控')
  await tap('编辑')
  await mark('移除地图监控')
  await tap('完成')
  await sees('保存不了')
  // Somebody who has looked after the network comes back.
  document.dispatchEvent(new Event('visibilitychange'))
  await tap('编辑')
  await tap('完成')
  const edited = ['请假单', '班次管理', '车辆例检', '加班单']
  await expect.poll(savedNames).toEqual([edited, edited])
})

test('what another web view has added meanwhile is kept, however quickly the user goes on to edit', async () => {
  await openApp('/menu', { person: 'li' })
  await sees('车辆例检')
  await DocumentApi['WorkPlace/AddCommonUse']({ context: [{ name: '公文管理', paths: '', jump_url: '', user_id: 1002 }] })
  document.dispatchEvent(new Event('visibilitychange'))
  await tap('编辑')
  await tap('完成')
  await expect.poll(savedNames).toEqual([['公文管理'], ['公文管理']])
})

test.each<[string, Edition, string, object]>([
  ['/menu', 'enterprise', '公文管理', { title: '行政办公', path: 'DocumentManagement' }],
  ['/menu', 'manager', '轨迹回放', { title: '功能列表', path: 'track-playback' }],
  ['/menuText', 'manager', '考勤统计', { title: '功能列表', path: 'AttendanceManagement' }],
  ['/menuText', 'enterprise', '调度异常', { title: '功能列表', path: '' }],
  ['/menu', 'dispatch', '站点采集', { title: '功能列表', path: 'site-collection' }],
])('%s of the %s edition opens %s in a web view of its own', async (path, edition, name, request) => {
  await openApp(path, { edition, person: 'wang' })
  await tap(name)
  expect(opened()).toEqual([{ subTitle: name, ...request }])
})

const feature = (id: number, name: string) => ({ id, name, i_type: 1, type_name: '车辆监控', paths: '', i_seq: 0 })

test('a dispatcher keeps one to seven features, which leave their section and return to their place', async () => {
  await openApp('/menu', { edition: 'dispatch', person: 'zhang' })
  await sees('站点采集')
  await tap('编辑')
  for (const name of ['车辆管理', '线路管理', '站点管理', '站点采集']) await mark(`添加${name}`)
  await sees('我的列表不可超过7个')
  await expect.poll(() => under('信息管理')).toEqual(['站点采集', '司机管理'])
  for (const name of ['地图监控', '行车示意图', '班次管理', '排班管理', '线路管理', '车辆管理', '站点管理']) await mark(`移除${name}`)
  await sees('我的列表不可少于1个')
  await expect.poll(() => under('信息管理')).toEqual(['车辆管理', '线路管理', '站点采集', '司机管理'])
  await tap('完成')
  await sees('保存成功')
  expect(sent('update_user_feature_list')).toEqual([{ items: '[{"id":3,"i_seq":1}]' }])
  const kept = JSON.parse(hostCalls.filter(({ name }) => name === 'native_saveFunctionList').pop()?.data as string)
  expect(kept.myMenu[0].list.map(({ name }: { name: string }) => name)).toEqual(['站点管理'])
})

test('without the dispatch service the features kept on the phone show, and a failed save is told', async () => {
  const own = feature(1, '我的功能')
  const kept = [[{ title: '我常用的', list: [own] }], [{ title: '车辆监控', list: [own, feature(2, '别的功能')] }]]
  await openApp('/menu', {
    edition: 'dispatch',
    person: 'zhang',
    host: { native_saveFunctionList: kept },
    troubles: [{ name: 'feature_list', kind: 'broken' }],
  })
  await expect.poll(() => [under('我常用的'), under('车辆监控')]).toEqual([['我的功能'], ['别的功能']])
  await tap('编辑')
  await tap('完成')
  await sees('保存失败')
  await tap('编辑')
  await tap('取消')
  await sees('放弃编辑，并返回？')
  expect(hostCalls.some(({ name }) => name === 'native_goBack')).toBe(false)
  await tap('确认')
  await expect.poll(() => hostCalls.some(({ name }) => name === 'native_goBack')).toBe(true)
})

test('the service’s answer, when it comes late, undoes nothing that has been saved meanwhile', async () => {
  const kept = [[{ title: '我常用的', list: [feature(3, '站点管理'), feature(1, '地图监控')] }], []]
  const answer = readAhead(commandAnswers, 'get_feature_list')
  await openApp('/menu', { edition: 'dispatch', person: 'zhang', host: { native_saveFunctionList: kept } })
  await sees('站点管理')
  await tap('编辑')
  await mark('移除地图监控')
  await tap('完成')
  await sees('保存成功')
  answer()
  await sees('信息管理')
  expect(under('我常用的')).toEqual(['站点管理'])
  const last = JSON.parse(hostCalls.filter(({ name }) => name === 'native_saveFunctionList').pop()?.data as string)
  expect(last.myMenu[0].list).toHaveLength(1)
})

test('the features kept on the phone never take the place of the service’s answer', async () => {
  const host = { native_saveFunctionList: [[{ title: '我常用的', list: [feature(1, '旧功能')] }], []] }
  const answer = readAhead(commandAnswers, 'get_feature_list')
  await openApp('/menu', { edition: 'dispatch', person: 'zhang', host })
  await sees('旧功能')
  answer()
  await expect.poll(screenText).not.toContain('旧功能')
  fromHost('clickBack')
  expect(hostCalls.some(({ name }) => name === 'native_goBack')).toBe(true)
})
