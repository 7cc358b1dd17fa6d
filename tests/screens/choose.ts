import { expect } from 'vitest'
import { find, isThere, tap } from './harness'

/** Taps one after the other. Each popup has to be gone before the next one is asked: their buttons have the same names. */
export async function choose(...path: string[]): Promise<void> {
  for (const name of path) {
    await tap(name)
    if (['确认', '确定', '取消'].includes(name)) await expect.poll(() => find(name)).toBeFalsy()
  }
}

/** Opens a search until it offers `entry`: it shows what had come when it was opened. */
export async function openSearch(row: string, entry: string): Promise<void> {
  const offers = () => {
    if (!find(entry)) (find('取消') ?? find(row))?.click()
    return isThere(entry)
  }
  await expect.poll(offers, { message: `no ${entry} under ${row}` }).toBe(true)
}

/** Turns the wheels under a field, "2023-03-01 08:00" or less, and taps what is to follow. */
export async function setMoment(label: string, moment: string, ...then: string[]): Promise<void> {
  await tap(label)
  const parts = moment.split(/[- :]/)
  const wheels = () => [...document.querySelectorAll('.van-picker-column')].filter((wheel) => wheel.getClientRects().length)
  await expect.poll(() => wheels().length).toBeGreaterThanOrEqual(parts.length)
  for (const [at, part] of parts.entries()) {
    const entry = () => [...(wheels()[at]?.querySelectorAll<HTMLElement>('li') ?? [])].find((one) => one.innerText === part)
    await expect.poll(entry).toBeTruthy()
    entry()?.click()
  }
  await choose(...(then.length ? then : ['确认']))
}

/** A quick finger sends the open wheel, or the last one of several, to its last or first entry, and is gone while it still rolls. */
export async function flickWheel(to: 'last' | 'first' = 'last'): Promise<void> {
  const wheel = () => [...document.querySelectorAll('.van-picker-column')].filter((one) => one.getClientRects().length).at(-1)
  await expect.poll(wheel).toBeTruthy()
  const end = to === 'last' ? 100 : 700
  for (const [type, clientY] of Object.entries({ touchstart: 400, touchmove: end, touchend: end })) {
    const target = wheel()
    const touches = target ? [new Touch({ identifier: 1, target, clientX: 100, clientY })] : []
    target?.dispatchEvent(new TouchEvent(type, { touches, bubbles: true, cancelable: true }))
  }
}

/** As the phone's file chooser answers. */
export function chooseFiles(...files: File[]): void {
  const input = document.querySelector('input[type=file]') as HTMLInputElement
  const chosen = new DataTransfer()
  for (const file of files) chosen.items.add(file)
  input.files = chosen.files
  input.dispatchEvent(new Event('change'))
}
export const choosePicture = (name: string): void => chooseFiles(new File(['x'], name, { type: 'image/png' }))
