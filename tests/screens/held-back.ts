import { onTestFinished, vi } from 'vitest'
import type { Answers } from '../../stand-ins/answers'

/** Whoever asks a service under this name gets the answer when the returned function is called, however slow the machine is. */
export function heldBack(answers: Answers, name: string, answer = answers[name]): () => void {
  let go = () => {}
  const called = new Promise<void>((resolve) => void (go = resolve))
  const held = vi.spyOn(answers, name).mockImplementation((ask) => called.then(() => answer?.(ask)))
  onTestFinished(() => void held.mockRestore())
  return go
}
