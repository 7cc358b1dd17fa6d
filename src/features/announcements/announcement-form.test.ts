import { expect, test } from 'vitest'
import type { AnnouncementRecord } from '@/clients/erp/company-message'
import { correctionOf, draftOf, emptyDraft, formOf, personIds } from './announcement-form'

test('somebody who works in two departments is told once', () => {
  expect(personIds([{ id: 1002, i_id: '11_1002' }, { id: 1002, i_id: '18_1002' }, { id: 1003 }])).toEqual(['1002', '1003'])
})

test('an untouched form sends no pin, one blank for its text and no time', () => {
  const form = formOf({ ...emptyDraft('王建国'), send_time: '2026-12-24 08:00' }, { persons: [], files: [] })
  expect(form).toMatchObject({ top: undefined, content: ' ', send_type: 0, send_time: '', image_url: '', fileList: '' })
})

test('a timed announcement waits for its time', () => {
  const timed = { ...emptyDraft(), isTimed: true, send_time: '2026-12-24 08:00' }
  expect(formOf(timed, { persons: [], files: [] })).toMatchObject({ send_type: 1, send_time: '2026-12-24 08:00' })
})

test.each([
  ['sent at once', 0, {}, '2026-12-15 09:00'],
  ['that shall now wait', 0, { isTimed: true, send_time: '2026-12-30 08:00' }, '2026-12-30 08:00'],
  ['that shall wait no longer', 1, { isTimed: false }, ''],
])('a corrected announcement %s has its time', (_, send_type, change, send_time) => {
  const record = { id: 4, title: '年度体检安排', send_type, send_time: '2026-12-15 09:00' } as AnnouncementRecord
  const form = formOf({ ...draftOf(record, '王建国'), ...change }, { persons: [], files: [] })
  expect(correctionOf(record, form)).toMatchObject({ id: 4, title: '年度体检安排', send_time })
})
