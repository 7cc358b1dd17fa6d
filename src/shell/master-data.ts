import { askHost } from '@/clients/host'
import { readJson } from '@/clients/reply'
import { readSetting, writeSetting } from '@/clients/settings'

/** Keeps the phone app's lists up to date while somebody is signed in. Before a login there is nothing to do, nor to load. */
export async function keepMasterData(): Promise<void> {
  const user = readSetting('UserInfo') || (await askHost('native_getUserInfo'))
  if (!readSetting('UserInfo')) writeSetting('UserInfo', user)
  const { access_token } = readJson<{ access_token?: string }>(user, {})
  if (access_token) await import('./master-lists').then(({ followServer }) => followServer(access_token))
}
