import { fetchWithin } from '../fetch-within'
import { runtimeConfig } from '../runtime-config'
import { command, commandClient } from './command'

type Text = string | undefined

export const AccountCommandClient = commandClient(
  { envelope: 'Server', address: 'serviceURL', method: 'get', timeout: 30_000 },
  {
    user_login: command<{ user_name: string; password: string; type: string; phone: '' }, { UserLoginModel: UserLoginModel }>(),
    get_phone_number: command<{ user_name: Text; type: Text }, { phone: string }>(),
    send_message: command<{ phone: Text }, { MessageCode?: { code: string | number; message: string } }>(),
    check_code_message: command<{ code: string; msg_id: string }>(),
    set_password: command<{ user_name: Text; new_password: string; old_password: string; type: Text }>(),
    bind_phone: command<{ user_name: Text; phone: Text; type: Text }>(),
  },
)

/** The signed-in user of the dispatch edition. */
export interface UserLoginModel {
  user_name: string
  user_id: string | number
  i_type: string
  i_identity: string | number
  phone: string
  remark: string
  server: string
  password: string
}

/** The XML text that lists the dispatch servers, '' when it can't be had. */
export async function fetchServerList(): Promise<string> {
  const list = fetchWithin(30_000, runtimeConfig.serverListURL).then((reply) => (reply.ok ? reply.text() : ''))
  return list.catch(() => '')
}
