import { useTimers } from '@/shell/screen'

/** Something done every so often, by one timer at most; it ends with the screen. */
export function useRepeating(ms: number, run: () => void) {
  const { every } = useTimers()
  let end: (() => void) | undefined
  function stop(): void {
    end?.()
    end = undefined
  }
  function start(): void {
    stop()
    end = every(ms, run)
  }
  /** Begins unless it runs already. */
  const keep = (): void => (end ? undefined : start())
  return { start, stop, keep }
}
