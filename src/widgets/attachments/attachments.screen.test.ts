import { afterEach, expect, test } from 'vitest'
import { defineComponent, h } from 'vue'
import { runtimeConfig } from '@/clients/runtime-config'
import { troubles } from '../../../stand-ins/answers'
import { chooseFiles } from '../../../tests/screens/choose'
import { closeApp, fromHost, hostCalls, openApp, screenText, sees, sent, tap } from '../../../tests/screens/harness'
import { AttachmentBlock, type AttachmentRules, type Attachments, storedFiles, useAttachments } from '.'

afterEach(closeApp)

async function open(rules?: AttachmentRules): Promise<Attachments> {
  let attachments: Attachments | undefined
  const component = defineComponent(() => {
    const own = useAttachments(rules)
    attachments = own
    return () => h('main', h(AttachmentBlock, { attachments: own }))
  })
  const reader = defineComponent(() => () => h('main', '附件阅读'))
  await openApp('/form', {
    person: 'wang',
    routes: [
      { path: '/form', component },
      { path: '/Document_Fileopen', component: reader },
    ],
  })
  return attachments as Attachments
}

const picture = (name: string) => new File(['x'.repeat(2048)], name, { type: 'image/png' })
const pdf = (name: string) => new File(['x'.repeat(1536)], name, { type: 'application/pdf' })
const all = (count: number, make: (name: string) => File) => Array.from({ length: count }, (_, i) => make(`${i}.x`))

test('pictures and files go to their own endpoint and list, and can be read and removed', async () => {
  const attachments = await open()
  chooseFiles(picture('现场.png'), pdf('订票单.pdf'))
  await sees('上传成功')
  await sees('订票单.pdf 1.5KB')
  expect([sent('DataBase/UploadPicture').length, sent('DataBase/UploadFile').length]).toEqual([1, 1])
  expect(attachments.pictures).toEqual([{ url: expect.stringContaining('png') }])
  expect(attachments.files).toEqual([{ url: expect.stringContaining('pdf'), size: 1536, name: '订票单.pdf' }])

  await tap('订票单.pdf')
  await sees('附件阅读')
  expect(decodeURIComponent(location.hash)).toContain(`DXvedioPath=${attachments.files[0]?.url}`)
})

test('a tap on the middle of a picture opens it, and the back key closes that alone', async () => {
  const attachments = await open()
  chooseFiles(picture('现场.png'))
  await sees('上传成功')
  const { x, y, width, height } = document.querySelector('.van-uploader__preview')?.getBoundingClientRect() ?? new DOMRect()
  document.elementFromPoint(x + width / 2, y + height / 2)?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  await sees('1 / 1')
  fromHost('clickBack')
  await expect.poll(screenText).not.toContain('1 / 1')
  expect(hostCalls.map(({ name }) => name)).not.toContain('native_goBack')
  expect(attachments.pictures).toHaveLength(1)
})

test('a removed file is gone', async () => {
  const attachments = await open()
  chooseFiles(pdf('订票单.pdf'))
  await sees('订票单.pdf')
  document.querySelector<HTMLElement>('[aria-label=删除]')?.click()
  await expect.poll(screenText).not.toContain('订票单.pdf')
  expect(attachments.files).toEqual([])
})

test('a stored file without an address doesn’t look as if it were still on its way', async () => {
  const attachments = await open()
  attachments.files = [{ url: '', name: '会议纪要' }]
  await sees('会议纪要')
  expect(document.querySelector('.ui-file .van-loading')).toBeNull()
})

test.each<[string, AttachmentRules, File[], File[], [pictures: number, files: number], string]>([
  ['a sixth picture', {}, all(5, picture), [picture('6.png')], [5, 0], '超过最大上传数量'],
  ['a choice that counts whole', {}, all(4, picture), [picture('5.png'), pdf('1.pdf')], [4, 1], '超过最大上传数量'],
  ['too many of all kinds together', { together: 'DataBase/UploadPicture' }, all(3, pdf), all(3, picture), [3, 0], '超过最大上传张数'],
  ['one that the server doesn’t store', {}, [], [pdf('fail.pdf')], [0, 0], '文件保存失败'],
  ['one of several', {}, [], [pdf('fail.pdf'), pdf('1.pdf')], [0, 1], '文件保存失败'],
  ['a picture that it doesn’t store', {}, [], [picture('fail.png')], [0, 0], '上传失败'],
  [
    'a wrong kind',
    { refuse: (file) => (file.type ? '请上传 jpg 格式图片' : undefined) },
    [],
    [pdf('1.pdf')],
    [0, 0],
    '请上传 jpg 格式图片',
  ],
])('not taken: %s', async (_name, rules, first, then, held, words) => {
  const attachments = await open(rules)
  await attachments.choose(first)
  // A refusal may have been read, and gone, before the others are stored.
  const stored = attachments.choose(then)
  await sees(words)
  await stored
  expect([attachments.pictures.length, attachments.files.length]).toEqual(held)
})

test('files on their way count, and a full list opens no chooser', async () => {
  const attachments = await open({ kitLimit: 5 })
  const first = attachments.choose(all(4, picture))
  await attachments.choose(all(2, picture))
  await first
  expect([attachments.pictures.length, attachments.canChoose()]).toEqual([4, true])
  await attachments.choose([picture('5.png')])
  expect(attachments.canChoose()).toBe(false)
})

test.each([
  [{ file_list: [{ url: 'a', file_name: '甲.pdf' }] }, '甲.pdf'],
  [{ files_list: [{ url: 'a', name: '乙.pdf' }] }, '乙.pdf'],
  [{ file_list: null, files_list: null }, undefined],
  [{ file_list: {} as never, files_list: {} as never }, undefined],
])('files of a record are found under either name', (record, name) => expect(storedFiles(record)[0]?.name).toBe(name))

test('a form may name the server with its files', async () => {
  for (const namesServer of [true, undefined]) {
    const attachments = await open({ namesServer })
    runtimeConfig.erpServerId = '7'
    await attachments.choose([pdf('保单.pdf')])
    const [fields] = sent('DataBase/UploadFile') as [{ server_id?: string }]
    expect(fields.server_id).toBe(namesServer && '7')
  }
})

test.each([
  ['file', pdf('订票单.pdf'), '[aria-label=删除]', 'UploadFile'],
  ['picture', picture('现场.png'), '.van-uploader__preview-delete', 'UploadPicture'],
])('a %s on its way can be taken away, and holds nothing up', async (_kind, file, cross, name) => {
  const attachments = await open()
  troubles.push({ name, kind: 'lost' })
  void attachments.choose([file])
  await expect.poll(() => document.querySelector(cross)).toBeTruthy()
  document.querySelector<HTMLElement>(cross)?.click()
  await expect.poll(() => document.querySelector(cross)).toBeNull()
  expect(attachments.sending).toEqual([])
})

test('a tile offers to add pictures for as long as there is room', async () => {
  const attachments = await open({ addTile: true })
  const tile = () => document.querySelector('.van-uploader__upload')?.getClientRects().length
  await expect.poll(tile).toBe(1)
  await attachments.choose(all(5, picture))
  await expect.poll(tile).toBe(0)
})

test('one that is long in coming keeps no other away', async () => {
  const attachments = await open()
  troubles.push({ name: 'UploadPicture', kind: 'lost' })
  void attachments.choose([picture('现场.png'), pdf('订票单.pdf')])
  await expect.poll(() => attachments.files).toHaveLength(1)
})
