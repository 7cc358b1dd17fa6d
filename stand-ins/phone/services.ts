import { reactive, shallowRef } from 'vue'
import type { Trouble } from '../answers.ts'

/** What the services were asked lately, and the troubles they are to make. */
export const services = shallowRef<{ troubles: Trouble[]; calls: string[] }>({ troubles: [], calls: [] })
/** The trouble being filled in. */
export const wanted = reactive({ name: '', kind: 'refused' as Trouble['kind'], once: true })

export async function askServices(wish?: { troubles: Trouble[] } | { hub: { target: string; msg: string } }): Promise<void> {
  const reply = await fetch('/stand-ins', wish && { method: 'POST', body: JSON.stringify(wish) }).catch(() => undefined)
  if (reply?.ok) services.value = await reply.json()
}
