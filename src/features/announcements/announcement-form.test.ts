import { expect, test } from 'vitest'
import { emptyDraft, formOf, personIds } from './announcement-form'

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
