import { afterEach, expect, test, vi } from 'vitest'
import { previewPage } from '@/clients/preview'
import { runtimeConfig } from '@/clients/runtime-config'
import { erpAnswers } from '../../../stand-ins/erp'
import { closeApp, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'

afterEach(closeApp)

const DXvedioPath = 'https://erp/Document/通知.doc'
const path = '/Document_Fileopen'
const drawn = () => document.querySelectorAll('canvas[width]').length

test('the preview service shows the file in a frame', async () => {
  await openApp(path, { person: 'wang', query: { DXvedioPath } })
  await sees('文档阅读')
  expect(document.querySelector('iframe')?.getAttribute('src')).toBe(previewPage(DXvedioPath))
  for (const query of [{}, { DXvedioPath: 'file:///etc/passwd' }]) {
    await openApp(path, { person: 'wang', query })
    await sees('暂无数据')
    expect(document.querySelector('iframe')).toBeNull()
  }
})

// The reader and its worker are large: the first page takes a while on a busy machine.
test('the manager edition draws the pages itself, and enlarges them', async () => {
  await openApp(path, { edition: 'manager', person: 'chen', query: { DXvedioPath } })
  await expect.poll(drawn, { timeout: 50_000 }).toBe(2)
  expect(sent('DocumentHead/GetPdf')).toEqual([expect.objectContaining({ doc_path: DXvedioPath })])
  const width = () => document.querySelector('canvas')?.parentElement?.clientWidth ?? 0
  const before = width()
  document.querySelector<HTMLElement>('[aria-label=放大]')?.click()
  await expect.poll(width).toBe(Math.round(before * 1.05))
  document.querySelector<HTMLElement>('.van-nav-bar__left')?.click()
  expect(hostCalls.at(-1)?.name).toBe('native_goBack')
})

test('a file that isn’t converted says why, and may be asked for again', async () => {
  const troubles = [{ name: 'GetPdf', kind: 'refused' as const, text: '文件格式不支持' }]
  await openApp(path, { edition: 'manager', person: 'chen', query: { DXvedioPath }, troubles })
  await sees('暂无数据 文件格式不支持 重新加载')
  await tap('重新加载')
  await expect.poll(() => sent('DocumentHead/GetPdf')).toHaveLength(2)
})

test('an answer without a file is an empty state', async () => {
  const convert = vi.spyOn(erpAnswers as { 'DocumentHead/GetPdf': () => unknown }, 'DocumentHead/GetPdf').mockReturnValue(undefined)
  await openApp(path, { edition: 'manager', person: 'chen', query: { DXvedioPath } })
  await sees('暂无数据')
  convert.mockRestore()
})

test('a PDF that can’t be opened leaves an empty state, not an empty page', { timeout: 30_000 }, async () => {
  runtimeConfig.ErpBaseUrl = ''
  await openApp(path, {
    edition: 'manager',
    person: 'chen',
    query: { DXvedioPath },
    troubles: [{ name: '/Document/', kind: 'broken', value: 404 }],
  })
  await expect.poll(screenText, { timeout: 25_000 }).toContain('暂无数据')
})
