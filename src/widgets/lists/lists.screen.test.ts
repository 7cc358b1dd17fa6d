import { afterEach, expect, test } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { closeApp, openApp, screenText, sees } from '../../../tests/screens/harness'
import { LongList, type PagedList, PullScroll, usePagedList } from '.'

afterEach(closeApp)

const box = () => document.querySelector<HTMLElement>('.screen') as HTMLElement
const settle = () => new Promise((resolve) => setTimeout(resolve, 60))

/** A finger that moves `by` pixels on the list; `onWay`: what the page does meanwhile. */
function drag(by: number, target = document.querySelector('.van-pull-refresh__track') as HTMLElement, onWay = () => {}) {
  const touch = (type: string, y: number) => {
    const finger = new Touch({ identifier: 1, target, clientX: 100, clientY: y })
    const touches = type === 'touchend' ? [] : [finger]
    target.dispatchEvent(new TouchEvent(type, { touches, changedTouches: [finger], bubbles: true, cancelable: true }))
  }
  touch('touchstart', 300)
  onWay()
  for (let step = 1; step <= 5; step++) touch('touchmove', 300 + (by * step) / 5)
  touch('touchend', 300 + by)
}

async function open(rows: number, rowHeight = 50, keep = (_row: number) => true, pages: 'append' | 'replace' = 'append') {
  const asked: number[] = []
  let list: PagedList<number> | undefined
  const server: { rows: number; refuses?: string } = { rows }
  const screen = defineComponent(() => {
    const own = usePagedList<number>({
      more: 'shortPage',
      ...{ keep, pages },
      async load(page, size) {
        asked.push(page)
        if (server.refuses !== undefined) return { refused: server.refuses }
        return { rows: Array.from({ length: server.rows }, (_, i) => i + 1).slice((page - 1) * size, page * size) }
      },
    })
    list = own
    void own.reload()
    return () =>
      h(PullScroll, { list: own, down: { text: '刷新成功' }, up: { end: '到底啦', fromEnd: pages === 'replace' } }, () =>
        own.rows.map((row) => h('p', { style: `height:${rowHeight}px` }, `第${row}行`)),
      )
  })
  await openApp('/list', { routes: [{ path: '/list', component: screen }] })
  await settle()
  return { asked, server, list: list as PagedList<number> }
}

test('each approach to the end asks for one page, until there is none', async () => {
  const { asked } = await open(23, 100)
  for (const pages of [
    [1, 2],
    [1, 2, 3],
    [1, 2, 3],
  ]) {
    box().scrollTop = 1e6
    await settle()
    expect(asked).toEqual(pages)
  }
  await sees('第23行 到底啦')
})

test('a list that became shorter asks for nothing', async () => {
  const { asked, server, list } = await open(20, 100)
  box().scrollTop = 1e6
  await settle()
  server.rows = 10
  asked.length = 0
  await list.reload()
  await settle()
  expect(asked).toEqual([1])
})

test('a finger that pulls up at the end of a short list asks for more', async () => {
  const { asked } = await open(10, 20)
  drag(-60)
  await settle()
  expect(asked).toEqual([1, 2])
  await sees('到底啦')
})

test('a page that takes the place of the last one waits until a pull begins at the end', async () => {
  const { asked } = await open(30, 100, undefined, 'replace')
  const toEnd = () => void (box().scrollTop = 1e6)
  drag(-200, undefined, toEnd)
  await settle()
  expect(asked).toEqual([1])
  drag(-200)
  await sees('第20行')
  toEnd()
  await settle()
  expect(asked).toEqual([1, 2])
})

test('a first page of which no row is kept is followed by the next one', async () => {
  const { asked } = await open(13, 20, (row) => row > 10)
  await sees('第13行')
  expect(asked).toEqual([1, 2])
})

test('pulling down begins anew and only then says so', async () => {
  const { asked, server } = await open(0)
  await sees('暂无数据')
  server.rows = 3
  drag(150)
  await sees('刷新成功')
  await sees('第3行')
  expect(asked).toEqual([1, 1])
})

test('a short list is also pulled from the empty place below it, but not by what lies over the screen', async () => {
  const { asked } = await open(1)
  const over = document.createElement('p')
  box().append(over)
  drag(150, over)
  await settle()
  expect(asked).toEqual([1])
  drag(150, box())
  await sees('刷新成功')
  expect(asked).toEqual([1, 1])
})

test('thousands of rows still fill the view when something above them has grown or gone', async () => {
  const above = ref(0)
  const rows = Array.from({ length: 2000 }, (_, i) => i)
  const screen = defineComponent(
    () => () =>
      h('main', [
        h('header', { style: `height:${above.value}px` }),
        h(LongList, { rows, inScreen: true }, { default: ({ row }: { row: number }) => h('p', { style: 'height:40px' }, `第${row}行`) }),
      ]),
  )
  await openApp('/long', { routes: [{ path: '/long', component: screen }] })
  const inView = () => document.elementsFromPoint(100, innerHeight - 60).some(({ textContent, tagName }) => tagName === 'P' && textContent)
  await expect.poll(inView).toBe(true)
  for (const height of [3000, 0]) {
    above.value = height
    await settle()
    box().scrollTop = height + 4000
    await expect.poll(inView).toBe(true)
  }

  // A row stays itself while others come and go: what is open in it mustn't pass to the next.
  const row = document.elementsFromPoint(100, innerHeight - 60).find(({ tagName }) => tagName === 'P')
  const words = row?.textContent
  box().scrollTop += 80
  await settle()
  expect(row?.textContent).toBe(words)
})

test.each([
  ['got lost', '', '网络异常,请稍后重试'],
  ['was refused', '服务繁忙', '服务繁忙'],
])('rows whose renewal %s stay, and the user hears that they aren’t the newest', async (_, refuses, words) => {
  const { server } = await open(3)
  server.refuses = refuses
  drag(150)
  await sees(words)
  expect(screenText()).toContain('第3行')
  expect(screenText()).not.toContain('刷新成功')
})

test('a refusal is told in the server’s words, never as success', async () => {
  const { server } = await open(0)
  server.refuses = '您没有查看审批记录的权限'
  drag(150)
  await sees('暂无数据 您没有查看审批记录的权限')
  expect(screenText()).not.toContain('刷新成功')
})
