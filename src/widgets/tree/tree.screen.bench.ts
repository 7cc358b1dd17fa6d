import type { CDPSession } from '@vitest/browser-playwright'
import { bench, describe, vi } from 'vitest'
import { cdp } from 'vitest/browser'
import { type Component, createApp, defineComponent, h, shallowRef } from 'vue'
import { SvgIcon } from '@/look/SvgIcon'
import { childrenOf, leavesUnder, type TreeNode } from './tree-index'
import treeComponent from './treeComponent.vue'

/** A company with so many branches, teams in each, and persons or vehicles in each team. */
function company(...sizes: number[]): TreeNode {
  const build = (name: string, [size = 0, ...below]: number[]): TreeNode => ({
    id: name,
    name,
    user: !size,
    children: Array.from({ length: size }, (_, at) => build(`${name}-${at}`, below)),
  })
  return build('公司', sizes)
}

/** The picker as one writes it first: for each group every item beneath it is looked for in the list of those chosen, and every row is drawn. */
const PlainPicker = defineComponent({
  props: ['root'],
  setup({ root }: { root: TreeNode }) {
    const all = (node: TreeNode): TreeNode[] => [node].concat(...childrenOf(node).map(all))
    const chosen = shallowRef(leavesUnder(root))
    const rows = shallowRef<readonly TreeNode[]>([root])
    const isChosen = (node: TreeNode) => leavesUnder(node).every((leaf) => chosen.value.some(({ id }) => id === leaf.id))
    const tick = (node: TreeNode) => {
      const own = leavesUnder(node)
      const others = chosen.value.filter(({ id }) => !own.some((leaf) => leaf.id === id))
      chosen.value = isChosen(node) ? others : [...others, ...own]
    }
    return () => [
      h('button', { 'aria-label': '开始搜索', onClick: () => (rows.value = all(root)) }),
      h('button', { onClick: () => (rows.value = [root]) }, '全部'),
      rows.value.map((node) =>
        h('p', { key: node.id }, [
          h('button', { role: 'checkbox', 'aria-label': node.name, 'aria-checked': isChosen(node), onClick: () => tick(node) }),
          h('button', { onClick: () => (rows.value = childrenOf(node)) }, node.name),
        ]),
      ),
    ]
  },
})

/** Shows a picker and gives what taps on a button, by its text or a selector, and waits until the rows are drawn. */
function open(picker: Component, inputs: object) {
  const box = document.body.appendChild(document.createElement('div'))
  box.style.height = '600px'
  createApp(picker, { ...inputs })
    .component('SvgIcon', SvgIcon)
    .mount(box)
  return async (button: string) => {
    const byText = () => [...box.querySelectorAll('button')].find(({ innerText }) => innerText === button)
    const found = button.startsWith('[') ? box.querySelector<HTMLElement>(button) : byText()
    if (!found) throw new Error(`No button ${button}`)
    found.click()
    vi.advanceTimersByTime(300)
    await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)))
  }
}

vi.useFakeTimers({ toFake: ['setTimeout'] })
const options = { label: 'name', children: 'children', multiple: true, checkStrictly: true }

/** The browser's own count of the milliseconds in which the page was busy: waiting for frames and others doesn't count. */
const browser: CDPSession = cdp()
await browser.send('Performance.enable', { timeDomain: 'threadTicks' })
let busy = 0
async function countBusy() {
  const { metrics } = await browser.send('Performance.getMetrics')
  busy = 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? 0)
}
const once = { iterations: 3, time: 0, warmupIterations: 1, warmupTime: 0, now: () => busy }

describe.each([
  ['20,000 persons', company(20, 20, 50)],
  ['5,000 vehicles', company(5, 20, 50)],
])('%s, all of them chosen', (_, root) => {
  const own = open(treeComponent, { treeNone: [root], checkList: leavesUnder(root), props: options, isCheck: true })
  const plain = open(PlainPicker, { root })
  for (const [step, there, back] of [
    ['open a level', '公司', '全部'],
    ['tick everything', '[role=checkbox]', '[role=checkbox]'],
    ['search', '[aria-label=开始搜索]', '全部'],
  ] as const)
    describe(step, () => {
      for (const [name, tap] of Object.entries({ own, plain }))
        bench(
          name,
          async () => {
            await tap(there)
            await tap(back)
            await countBusy()
          },
          once,
        )
    })
})
