import { reactive, shallowRef } from 'vue'
import type { Trouble } from '../answers.ts'
import { say } from './phone.ts'

/** What the services were asked lately, and the troubles they are to make. */
export const services = shallowRef<{ troubles: Trouble[]; calls: string[]; sms?: { phone: string; text: string }[] }>({
  troubles: [],
  calls: [],
})
/** The trouble being filled in. */
export const wanted = reactive({ name: '', kind: 'refused' as Trouble['kind'], once: true })

export async function askServices(wish?: { troubles: Trouble[] } | { hub: { target: string; msg: string } }): Promise<void> {
  const reply = await fetch('/stand-ins', wish && { method: 'POST', body: JSON.stringify(wish) }).catch(() => undefined)
  if (!reply?.ok) return
  const known = services.value.sms
  services.value = await reply.json()
  const sms = services.value.sms?.at(-1)
  if (sms && known && known.length !== services.value.sms?.length) say(`短信 ${sms.phone}：${sms.text}`)
}
