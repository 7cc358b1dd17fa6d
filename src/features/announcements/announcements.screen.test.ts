import type { HugeRTE } from 'hugerte'
import { afterEach, expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { runtimeConfig } from '@/clients/runtime-config'
import { handBack } from '@/shell/hand-back'
import { whyEmpty } from '@/shell/missing'
import { openScreen } from '@/shell/navigation'
import { troubles } from '../../../stand-ins/answers'
import { phoneData } from '../../../stand-ins/company/phone-data'
import { erpAnswers } from '../../../stand-ins/erp'
import { choosePerson } from '../../../tests/screens/file-form'
import { deed, fill, find, fromHost, holds, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import { heldBack } from '../../../tests/screens/held-back'
import RichText from './richText.vue'

const SCRIPT = '/node_modules/hugerte/hugerte.min.js'
const editor = () => (window as typeof window & { hugerte?: HugeRTE }).hugerte?.activeEditor
afterEach(() => void vi.restoreAllMocks())

async function addressToZhang() {
  await choosePerson('发送人员', '清江公交公司', '调度中心', '张伟', '确认')
  await holds('发送人员', '张伟')
}

test('an announcement is read once, pinned unless the service refuses, corrected in its place and deleted', async () => {
  const refusal = { name: 'ErpCompanyMessage/Edit', kind: 'refused', text: '没有权限', times: 1 } as const
  const router = await openApp('/announcementList', { person: 'wang', host: phoneData, troubles: [refusal] })
  // Nobody sees who has read one before it is known that they are no driver.
  await expect.poll(() => find('添加')).toBeTruthy()
  await tap('雨季行车安全提示')
  await sees('共5人, 1人已读')
  router.back()
  await sees('年度体检安排')

  await deed('年度体检安排', '置顶')
  await sees('没有权限')
  const badge = () => document.querySelector('.van-swipe-cell .ui-badge')
  await expect.poll(badge).toBeNull()
  await deed('年度体检安排', '置顶')
  await expect.poll(() => badge()?.closest('.van-swipe-cell')?.textContent).toContain('年度体检安排')

  await deed('年度体检安排', '编辑')
  await fill('请输入标题', '年度体检改期')
  // The back key doesn't leave a picture in the text that is still on its way to the service.
  runtimeConfig.richTextScriptURL = SCRIPT
  await tap('正文')
  await expect.poll(() => editor()?.initialized, { timeout: 40_000 }).toBe(true)
  troubles.push({ name: 'DataBase/UploadPicture', kind: 'late', value: 500, times: 1 })
  editor()?.insertContent(`<img src="${document.createElement('canvas').toDataURL()}">`)
  fromHost('clickBack')
  await expect.poll(() => find('保存')).toBeFalsy()
  await tap('发布')
  expect(sent('ErpCompanyMessage/Edit')).toHaveLength(2)
  await addressToZhang()
  await tap('发布')
  await expect.poll(() => hostCalls.some(({ name }) => name === 'native_goBack')).toBe(true)
  const content = expect.stringMatching('<img src="http')
  expect(sent('ErpCompanyMessage/Edit').at(-1)).toMatchObject({
    context: { id: 4, title: '年度体检改期', user_ids: ['1003'], top: 1, content },
  })
  expect(sent('ErpCompanyMessage/Add')).toEqual([])
  router.back()
  await sees('年度体检改期')
  await deed('年度体检改期', '删除')
  await expect.poll(screenText).not.toContain('年度体检改期')
})

test('a new announcement whose answer got lost goes out again only when the user wants it to', async () => {
  const lost = { name: 'ErpCompanyMessage/Add', kind: 'broken', times: 1 } as const
  await openApp('/announcementAdd', { person: 'wang', host: phoneData, troubles: [lost] })
  await fill('请输入标题', '停水通知')
  await addressToZhang()
  await tap('发布')
  await sees('网络异常')
  const later = performance.now.bind(performance)
  vi.spyOn(performance, 'now').mockImplementation(() => later() + 5000)
  await tap('发布')
  await sees('没有收到结果')
  expect(sent('ErpCompanyMessage/Add')).toMatchObject([{ context: { title: '停水通知', user_ids: ['1003'] } }])
})

test('whoever writes the next announcement by the time the last one is stored goes on writing', async () => {
  const router = await openApp('/announcementList', { person: 'wang', host: phoneData })
  await tap('添加')
  await fill('请输入标题', '停水通知')
  await addressToZhang()
  const store = heldBack(erpAnswers, 'ErpCompanyMessage/Add')
  await tap('发布')
  await expect.poll(() => sent('ErpCompanyMessage/Add')).toHaveLength(1)
  router.back()
  await sees('公司公告')
  await tap('添加')
  await holds('标题', '')
  await fill('请输入标题', '停电通知')
  store()
  await new Promise((resolve) => setTimeout(resolve, 100)) // the answer has to arrive
  expect(hostCalls.some(({ name }) => name === 'native_goBack')).toBe(false)
  await holds('标题', '停电通知')
})

test('a correction stays one when the phone has loaded the page anew while its readers were chosen', async () => {
  await openApp('/quorelUser', { person: 'wang', host: phoneData })
  handBack('list', [{ id: '11_1003', i_id: 1003, name: '张伟' }])
  await openScreen('/announcementAdd', { data: { id: 4, title: '年度体检安排', type: 99, type_name: '旧类别' } })
  await holds('标题', '年度体检安排')
  await holds('公告分类', '旧类别')
  await holds('发送人员', '张伟')
  await tap('发布')
  await expect.poll(() => sent('ErpCompanyMessage/Edit')).toMatchObject([{ context: { id: 4, type: 99, user_ids: ['1003'] } }])
})

test('who has read an announcement is unknown while no answer comes, and asked for again', async () => {
  const lost = { name: 'SysPerson/GetByApp', kind: 'broken', times: 1 } as const
  const router = await openApp('/announcementList', { person: 'li', host: phoneData, troubles: [lost] })
  await sees('雨季行车安全提示')
  await expect.poll(() => whyEmpty().waits).toBe(false)
  expect(find('添加')).toBeFalsy()
  await tap('雨季行车安全提示')
  await sees('公告详情')
  await expect.poll(() => sent('ErpCompanyMessage/AddSign')).toHaveLength(1)
  router.back()
  await expect.poll(() => find('添加')).toBeTruthy()

  troubles.push({ name: 'ErpCompanyMessage/GetRead', kind: 'refused', text: '阅读情况暂不可用', times: 1 })
  await tap('雨季行车安全提示')
  await tap('共--人, --人已读')
  await sees('阅读情况暂不可用')
  await tap('重新加载')
  await sees('查看详情 已读 ')
})

test('a text written elsewhere stays to the letter until somebody changes it, and keeps its looks then', async () => {
  const picture = `<img src="${document.createElement('canvas').toDataURL()}">`
  const table = `<table border=1 style="border-style: dashed"><tr><td>甲${picture}</td></tr></table>`
  const texts: string[] = []
  const form = defineComponent(() => {
    runtimeConfig.richTextScriptURL = SCRIPT
    return () => h(RichText, { propsWatchValue: table, onEditorCenter: (text: string) => void texts.push(text) })
  })
  await openApp('/text', { routes: [{ path: '/text', component: form }] })
  await expect.poll(() => editor()?.getContent(), { timeout: 40_000 }).toContain('甲')
  await tap('保存')
  await expect.poll(() => texts.at(-1)).toBe(table)
  editor()?.insertContent('乙')
  await tap('保存')
  await expect.poll(() => texts.at(-1)).toMatch(/乙.*dashed.*src="data:/s)
})
