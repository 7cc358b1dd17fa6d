import { shallowReactive } from 'vue'
import { joined, within } from './latest'
import { onHide, onShow } from './screen'

/** What a screen offers to choose from, and how it stands with it. */
interface Question {
  ask(): Promise<void>
  waits: boolean
  /** Why it hasn't come: the server's words, '' when there was no answer. */
  refused?: string
}
/** Those of the screen in view, also those that were answered. */
const questions = shallowReactive(new Set<Question>())

/**
 * Asks when the screen shows, and again whenever the user is about to choose something there or pulls a list down, until it has come:
 * `untilItComes(async () => { const reply = await …; rows.value = …; return isOk(reply) || describle(reply) })`
 * What another choice on the screen may empty again says `false` each time, and asks only while it is empty.
 * Only the first time may it cover the screen or speak up: later the user is choosing something, perhaps from another list.
 * A slow list may be asked for twice: its second answer, good or bad, mustn't take away what the first has brought or the user has chosen since.
 */
export function untilItComes(ask: (isFirst: boolean) => Promise<boolean | string>): void {
  let isHere = false
  let isFirst = true
  function hear(outcome: boolean | string) {
    isHere ||= outcome === true
    question.refused = !isHere && typeof outcome === 'string' ? outcome : undefined
    return true
  }
  async function run() {
    if (isHere) return
    question.waits = true
    try {
      // An answer that is long in coming may be lost, and mustn't keep anybody from asking again. When it does come, it counts.
      if (!(await within(10_000, ask(isFirst).then(hear)))) hear('')
    } finally {
      question.waits = isFirst = false
    }
  }
  const question: Question = shallowReactive({ ask: joined(run), waits: false })
  onShow(() => {
    questions.add(question)
    void question.ask()
  })
  onHide(() => void questions.delete(question))
}

/**
 * The same for one list, from a question that gives the list or says why it hasn't come. The first rows to come stay:
 * those of an earlier question may be others, from the service and not from the phone app, when something has been chosen.
 */
export function untilRowsCome<T>(ask: (isFirst: boolean) => Promise<readonly T[] | string>, take: (rows: readonly T[]) => void): void {
  let hasRows = false
  untilItComes(async (isFirst) => {
    const found = await ask(isFirst)
    if (typeof found === 'string') return found
    if (!hasRows) take(found)
    hasRows ||= found.length > 0
    return true
  })
}

/** For what opens a list, a tree or a filter: what hasn't come is asked for again. */
export const askForMissing = (): void => void waitForMissing()

/** The same for what can't open without it. Ends with the answers, or without them in ten seconds: `await withWait(waitForMissing())` */
export const waitForMissing = (): Promise<unknown> => within(10_000, Promise.all([...questions].map(({ ask }) => ask().catch(() => {}))))

/** What an empty list says for itself: that it may still come, or why it hasn't. */
export function whyEmpty(): Pick<Question, 'waits' | 'refused'> {
  const all = [...questions]
  return { waits: all.some(({ waits }) => waits), refused: all.find(({ refused }) => refused !== undefined)?.refused }
}
