import { useLeaving } from '@/shell/screen'
import { withWait } from '@/widgets/wait'

/** Covers the screen for so many milliseconds while something comes, but no other one that the user has gone on to. */
export function useCover(atMost: number) {
  const { stillHere } = useLeaving()
  return <T>(work: Promise<T>): Promise<T> => (stillHere() ? withWait(work, atMost, '请稍后...') : work)
}
