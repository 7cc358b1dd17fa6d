import { showToast } from 'vant'

/** Says something for a moment; a server without words says nothing. */
export function tell(message: string, duration = 1500): void {
  if (message) showToast({ message, duration })
}
