import { afterEach, expect, test } from 'vitest'
import { defineComponent, h, shallowRef } from 'vue'
import { FlowFormApi } from '@/clients/erp/flow-form'
import type { LinkItem } from '@/clients/erp/forms/form-endpoints'
import type { Edition } from '@/clients/runtime-config'
import { takeBack } from '@/shell/hand-back'
import { currentRoute, givenRecord, openScreen } from '@/shell/navigation'
import { onShow } from '@/shell/screen'
import { erpAnswers } from '../../../../stand-ins/erp'
import { askAs, fileForm } from '../../../../tests/screens/file-form'
import { closeApp, fill, hostCalls, openApp, screenText, sees, sent, tap } from '../../../../tests/screens/harness'
import { heldBack } from '../../../../tests/screens/held-back'
import { defineDetail } from '../detail/detail-form'
import { detailScreen } from '../form-screens'
import LinkRecordsScreen from './LinkRecordsScreen.vue'
import RecordListScreen from './RecordListScreen.vue'

afterEach(closeApp)

const lastAsked = (box: string) => (sent(`FlowRecord/${box}`) as { object_ids: number[] }[]).pop()
const isLeft = () => hostCalls.some(({ name }) => name === 'native_goBack')

const OTHER_FORMS = [
  1050, 1070, 1080, 1090, 1100, 1110, 1120, 1130, 1140, 1150, 1160, 1170, 1180, 1190, 1200, 1210, 1360, 1370, 1380, 1390, 1340, 1240, 20,
  21, 1260, 1220, 1230,
]
test.each<[Edition, Record<string, number[]>]>([
  ['enterprise', { 公文审批: [30, 40], 考勤审批: [1000, 1010, 1060], 普通审批: OTHER_FORMS }],
  ['manager', { 公文审批: [30, 40], 考勤审批: [1000, 1010], 普通审批: [1000], 全部: [30, 40, 1000, 1010] }],
])('what is to be done in the %s edition, by group and box', async (edition, groups) => {
  await openApp('/commission', { edition, person: 'li' })
  await sees('王建国提交的请假单')
  expect(sent('FlowRecord/GetWait')).toMatchObject([{ page_index: 1, page_size: 10 }])
  for (const [group, object_ids] of Object.entries(groups)) {
    await tap(group)
    await expect.poll(() => lastAsked('GetWait')?.object_ids).toEqual(object_ids)
  }
  await tap('待办')
  await tap('已办')
  await expect.poll(() => lastAsked('GetFinish')?.object_ids).toEqual(Object.values(groups).pop())
})

test('a waiting record opens on the screen of its form', async () => {
  await openApp('/commission', { person: 'li' })
  await tap('王建国提交的请假单')
  await sees('同意')
  expect(currentRoute().path).toBe('/leave')
  expect(currentRoute().query.is_sp).toBe('true')
  expect(givenRecord('detaile')).toMatchObject({ object_name: '请假单' })
})

test('own records come page by page; one without a screen here says where to read it', async () => {
  for (let count = 0; count < 11; count++) fileForm(1050, { describe: `第${count}次例检` })
  await openApp('/MyApplication', { person: 'wang', routes: [{ path: '/MyApplication', component: RecordListScreen }] })
  await sees('第1次例检')
  const cars = [20, 21, 1220, 1230, 1260]
  expect(lastAsked('GetSubmit')?.object_ids.slice().sort()).toEqual(
    [30, 40, 1000, 1010, 1060, ...OTHER_FORMS].filter((code) => !cars.includes(code)).sort(),
  )
  expect(screenText()).not.toContain('第0次例检')
  const box = document.querySelector('.screen') as HTMLElement
  box.scrollTop = box.scrollHeight
  await sees('第0次例检')
  expect(sent('FlowRecord/GetSubmit')).toHaveLength(2)
  await tap('第0次例检')
  await sees('请在电脑端查看消息')
})

test('the records of one form, behind its title bar', async () => {
  await openApp('/sealApplication', { person: 'wang' })
  await tap('菜单')
  await tap('查看记录')
  await sees('用印申请单历史记录')
  await sees('报送年检材料')
  expect(lastAsked('GetSubmit')).toMatchObject({ object_ids: ['1080'], page_size: 10 })
  document.querySelector<HTMLElement>('.van-nav-bar__left')?.click()
  expect(isLeft()).toBe(true)
})

/** A form that links to others, and what it was handed last. */
function openForm(objectId: number) {
  const linked = shallowRef('')
  const form = defineComponent(() => {
    onShow(() => {
      const chosen = takeBack<LinkItem[]>('linkItemInfo')
      if (chosen) linked.value = chosen.map(({ apply_reason }) => apply_reason).join()
    })
    return () =>
      h('main', [h('button', { onClick: () => openScreen('/linkFormRecordList', { objectId }) }, '关联'), `已关联${linked.value}`])
  })
  const detail = defineDetail({ load: FlowFormApi['WorkDeal/LookDetail'], rows: ({ apply_content }) => [['内容', apply_content]] })
  return openApp('/form', {
    person: 'wang',
    routes: [
      { path: '/form', component: form },
      { path: '/linkFormRecordList', component: LinkRecordsScreen, meta: { keepAlive: true } },
      { path: '/workProcessDetail', component: detailScreen(async () => ({ detail })), meta: { keepAlive: true } },
    ],
  })
}
const tapArrow = () => document.querySelector<HTMLElement>('.van-nav-bar__left')?.click()
/** Until it does, the screen before has an arrow too. */
const standsAlone = () => expect.poll(() => document.querySelector('[class*="leave-active"]')).toBeNull()

test('several work orders are linked, also after a look at one of them', async () => {
  const router = await openForm(1240)
  // Seen before, on another way.
  const [{ id: detail_id }] = askAs('wang', 'WorkDeal/GetMyCreateByPage', { content: '灯箱' }).list
  await openScreen('/workProcessDetail', { detaile: { detail_id } })
  await sees('内容 18路沿线3处灯箱不亮')
  await standsAlone()
  router.back()
  await expect.poll(() => currentRoute().path).toBe('/form')
  await tap('关联')
  await tap('我发起的')
  await tap('申请事由：更换候车亭广告灯箱')
  await tap('查看详情')
  await sees('内容 18路沿线3处灯箱不亮')
  await standsAlone()
  tapArrow()
  await tap('申请事由：添置调度室空调')
  await tap('确定')
  await sees('已关联更换候车亭广告灯箱,添置调度室空调')
  expect(isLeft()).toBe(false)

  // Whoever leaves before the list has come has decided nothing.
  const arrive = heldBack(erpAnswers, 'WorkDeal/GetMyDealByPage')
  await tap('关联')
  await expect.poll(() => currentRoute().path).toBe('/linkFormRecordList')
  tapArrow()
  await expect.poll(screenText).toBe('关联已关联更换候车亭广告灯箱,添置调度室空调')
  await tap('关联')
  arrive()
  await sees('暂无数据')
  tapArrow()
  await expect.poll(screenText).toBe('关联已关联')
})

test('one order of the union is linked; a tab never shows rows of another question', async () => {
  await openForm(1390)
  await tap('关联')
  await tap('我发起的')
  await tap('申请事由：高温慰问')
  await tap('申请事由：职工篮球赛')
  await tap('我处理的')
  await fill('发起人/编号/标题/申请内容', '篮球')
  await tap('我发起的')
  await expect.poll(screenText).not.toContain('高温慰问')
  await tap('确定')
  await sees('已关联职工篮球赛')
})

test('the next page answers the same search, whatever is being typed by then', async () => {
  for (let count = 0; count < 21; count++) fileForm(1070, { apply_reason: `第${count}号线路牌` })
  await openForm(1240)
  await tap('关联')
  await tap('我发起的')
  await sees('第20号线路牌')
  await fill('发起人/编号/标题/申请内容', '篮球')
  await standsAlone()
  const box = document.querySelector('.screen') as HTMLElement
  box.scrollTop = box.scrollHeight
  await sees('第0号线路牌')
  expect(sent('WorkDeal/GetMyCreateByPage')).toMatchObject([{ content: '' }, { content: '', page_index: '2' }])
})
