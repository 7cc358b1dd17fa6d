import { onTestFinished, vi } from 'vitest'
import type { Answers } from '../../stand-ins/answers'

function gate() {
  let open = () => {}
  const opened = new Promise<void>((resolve) => void (open = resolve))
  return { open, opened }
}

/** Whoever asks a service under this name gets the answer when the returned function is called, however slow the machine is. */
export function heldBack(answers: Answers, name: string, answer = answers[name]): () => void {
  const { open, opened } = gate()
  const held = vi.spyOn(answers, name).mockImplementation((ask) => opened.then(() => answer?.(ask)))
  onTestFinished(() => void held.mockRestore())
  return open
}

/** The next answer is read at once, and comes when the returned function is called: by then it may be out of date. */
export function readAhead(answers: Answers, name: string): () => void {
  const answer = answers[name]
  const { open, opened } = gate()
  const held = vi.spyOn(answers, name).mockImplementationOnce((ask) => {
    const found = answer?.(ask)
    return opened.then(() => found)
  })
  onTestFinished(() => void held.mockRestore())
  return open
}
