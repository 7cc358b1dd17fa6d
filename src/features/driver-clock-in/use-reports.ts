import { callHandler } from '@/clients/host'
import { onPosition, type Position } from '@/clients/host/position'
import { onHide, onShow } from '@/shell/screen'
import { useRepeating } from './use-repeating'

/** Lets the phone app look after its right to know where it is. */
export const askLocation = (): void => callHandler('native_authLocation', 'native_authLocation')

/** Hears where the phone is, and reminds the phone app when no report has come for ten seconds. */
export function useReports(run: (position: Position) => void = () => {}) {
  const reminder = useRepeating(10_000, askLocation)
  let stopListening = () => {}
  onShow(() => {
    stopListening = onPosition('js_getGPS', (found) => {
      if (!found) return
      reminder.start()
      run(found)
    })
  })
  onHide(() => stopListening())
  return reminder
}
