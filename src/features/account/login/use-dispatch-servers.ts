import { computed, ref, shallowRef } from 'vue'
import { fetchServerList } from '@/clients/dispatch/account'
import { askHost, callHandler } from '@/clients/host'
import { readJson } from '@/clients/reply'
import { runtimeConfig } from '@/clients/runtime-config'
import { trustServers } from '@/clients/service-address'
import { within } from '@/shell/latest'
import { useTimers } from '@/shell/screen'
import { type DispatchServerEntry, ownServer, type RememberedDispatchLogin, readServerList, serverNamed } from './dispatch-servers'

/** The servers to choose from, which come after the screen, and the one that a login goes to. */
export function useDispatchServers() {
  const name = ref('')
  const labels = shallowRef<string[]>(runtimeConfig.fixedServerLabels)
  const servers = shallowRef<DispatchServerEntry[]>([])
  const brought = shallowRef<DispatchServerEntry>({})
  /** An entry of the list comes before what a remembered login brought along: it alone has the user id that speaks for drivers. */
  const chosen = computed(() => serverNamed(servers.value, name.value) ?? brought.value)
  const { after } = useTimers()
  void load()

  function show(list: DispatchServerEntry[]): void {
    servers.value = list
    labels.value = list.map((server) => server._server_name ?? '')
    trustServers(list.map((server) => server._http_address_new ?? ''))
  }

  async function load(): Promise<void> {
    const list = readServerList(await fetchServerList())
    if (!list) return
    show(list)
    callHandler('native_saveServer', JSON.stringify(list))
  }

  /** The list may have got lost on its way: then it is fetched again, for no longer than somebody would wait. */
  async function loaded(): Promise<void> {
    if (!servers.value.length) await within(5000, load())
  }

  /** The list of an earlier visit, for a remembered login that only names its server. */
  async function askSaved(): Promise<void> {
    const saved = readJson<DispatchServerEntry[]>(await askHost('native_getServer'), [])
    if (saved.length && !servers.value.length) show(saved)
  }

  function choose(login: RememberedDispatchLogin): void {
    name.value = login.server_name ?? ''
    brought.value = ownServer(login) ?? {}
    if (name.value && !chosen.value._server_id && !servers.value.length) after(300, askSaved)
  }

  return { name, labels, chosen, choose, loaded }
}
