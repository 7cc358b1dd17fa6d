import { afterEach, expect, test } from 'vitest'
import { nextTick } from 'vue'
import { closeApp, find, openApp, sees } from '../../../tests/screens/harness'

afterEach(closeApp)

/** A finger that moves by a share of the screen; answers which page of functions shows afterwards. */
async function swipe(share: number): Promise<number> {
  const target = find('站点采集') as HTMLElement
  const touch = (type: string, clientX: number) =>
    target.dispatchEvent(new TouchEvent(type, { bubbles: true, touches: [new Touch({ identifier: 1, target, clientX })] }))
  touch('touchstart', 200)
  touch('touchmove', 200 + share * innerWidth)
  touch('touchend', 200)
  await nextTick()
  return [...document.querySelectorAll('.dots > i')].findIndex((dot) => dot.classList.contains('here'))
}

test('the ninth function stands on a second page, which a long swipe turns to', async () => {
  await openApp('/line', { person: 'wang' })
  await sees('考勤统计')
  expect([await swipe(-0.25), await swipe(-0.35), await swipe(-0.35), await swipe(0.35)]).toEqual([0, 1, 1, 0])
})
