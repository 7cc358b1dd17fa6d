import { vi } from 'vitest'
import type { Answers } from '../../stand-ins/answers'

/** What a service is asked next under this name it does when the returned function is called, however slow the machine is. */
export function heldBack(answers: Answers, name: string): () => void {
  const answer = answers[name]
  let go = () => {}
  const called = new Promise<void>((resolve) => void (go = resolve))
  vi.spyOn(answers, name).mockImplementationOnce((ask) => called.then(() => answer?.(ask)))
  return go
}
