import { showToast } from 'vant'
import { afterEach, expect, test } from 'vitest'
import { closeApp, openApp, screenText, sees } from '../../tests/screens/harness'
import { withWait } from './wait'

afterEach(closeApp)

const gone = (text: string) => expect.poll(screenText).not.toContain(text)

test('the screen is covered until the work ends, also when it fails', async () => {
  await openApp('/')
  let fail = (_reason: Error) => {}
  const work = withWait(new Promise((_, reject) => void (fail = reject)), undefined, '数据加载中')
  await sees('数据加载中')
  expect(document.elementFromPoint(20, 20)?.className).toContain('van-overlay')
  fail(new Error('no answer'))
  await expect(work).rejects.toThrow('no answer')
  await gone('数据加载中')
})

test('by time, when nothing comes; other work and messages keep theirs', async () => {
  await openApp('/')
  void withWait(new Promise(() => {}), 150, '请稍后...')
  let finish = (_value: unknown) => {}
  const other = withWait(new Promise((resolve) => void (finish = resolve)))
  showToast('已保存')
  await sees('加载中...')
  finish(1)
  await other
  await sees('请稍后...')
  await gone('请稍后...')
  expect(screenText()).toContain('已保存')
})
