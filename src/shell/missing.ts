import { oneAtATime } from './latest'
import { onHide, onShow } from './screen'

/** The questions of the screen in view, also those that were answered. */
const questions = new Set<() => Promise<void>>()

/**
 * Asks when the screen shows, and again whenever the user is about to choose something there, until it has come:
 * `untilItComes(async () => { const found = await load(); rows.value = found ?? []; return !!found })`
 * What another choice on the screen may empty again says `false` each time, and asks only while it is empty.
 */
export function untilItComes(ask: () => Promise<boolean>): void {
  let isHere = false
  const one = oneAtATime(async () => void (isHere ||= await ask()))
  onShow(() => {
    questions.add(one)
    void one()
  })
  onHide(() => void questions.delete(one))
}

/** For what opens a list, a tree or a filter: what hasn't come is asked for again. */
export const askForMissing = (): void => questions.forEach((ask) => void ask())
