import { readJson } from './reply'
import { readSetting } from './settings'

/**
 * The driver who has signed in, '' for anybody else. A login without a driver leaves the last driver's id in the store,
 * so the login context has the last word.
 */
export function currentDriverId(): string {
  const user = readJson<{ basic_info?: object; driver_id?: unknown }>(readSetting('UserInfo'), {})
  if (user.basic_info && !user.driver_id) return ''
  const stored = localStorage.getItem('dd_driver_id') ?? ''
  // One edition stores the id as JSON text, another one plain.
  return String(readJson<string | number>(stored, stored))
}
