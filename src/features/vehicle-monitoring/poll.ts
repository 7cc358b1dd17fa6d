import { showDialog } from 'vant'
import { onBeforeUnmount, type ShallowRef, shallowRef } from 'vue'
import type { Id } from '@/clients/dispatch/records'
import { VehicleStatsCommandClient } from '@/clients/dispatch/vehicle-stats'
import { closeWebView } from '@/clients/host'
import { isOk, readJson } from '@/clients/reply'
import { currentRoute } from '@/shell/navigation'
import { useLeaving } from '@/shell/screen'
import { useSharedState } from '@/shell/shared-state'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'
import { refreshSeconds } from './monitor-settings'
import { describeVehicle, type LiveVehicle } from './vehicle-state'

export interface VehiclePoll {
  /** Ids joined by ","; '' for none. */
  selection: ShallowRef<string>
  /** The selection that the last good answer was for. */
  polled: ShallowRef<string>
  /** Lines of the chosen vehicles: a new list only when the selection changes. */
  lines: ShallowRef<Id[]>
  watch(ids: readonly Id[]): void
  /** Watches what the phone app opened this screen for, if anything. */
  watchAsked(): void
  /** Asks once; whether a good answer came. */
  poll(): Promise<boolean>
  start(): void
  stop(): void
}

/**
 * Asks for the chosen vehicles again and again, also while another screen covers this one, until the web view closes.
 * `show` gets every fresh list.
 */
export function useVehiclePoll(show: (vehicles: readonly LiveVehicle[]) => void): VehiclePoll {
  const shared = useSharedState()
  const { stillHere } = useLeaving()
  const selection = shallowRef('')
  const lines = shallowRef<Id[]>([])
  const period = refreshSeconds() * 1000
  const polled = shallowRef('')
  let told = false
  let timer: ReturnType<typeof setInterval> | undefined

  /** Before the first good answer a failure ends the visit, told once, on this screen; later on the last good list stays, without a word. */
  async function tellFailure(result?: Id) {
    if (shared.RequestState || told || !stillHere()) return
    told = true
    if (result !== undefined) show([])
    await showDialog({ message: `请求失败${result ?? ''}` })
    told = false
    // The tap before these words may have led on to another screen.
    if (stillHere()) closeWebView()
  }

  function clear() {
    polled.value = ''
    if (lines.value.length) lines.value = []
  }

  async function poll() {
    const asked = selection.value
    if (!asked) {
      clear()
      return true
    }
    const now = new Date()
    const reply = await VehicleStatsCommandClient.get_user_vehicle({ vehicle_id: asked })
    if (!isOk(reply)) {
      void tellFailure(reply.content?.result)
      return false
    }
    shared.RequestState = 1
    // The user has chosen other vehicles meanwhile.
    if (asked !== selection.value) return true
    const vehicles: readonly LiveVehicle[] = listOf(reply.content.items)
    for (const vehicle of vehicles) Object.assign(vehicle, describeVehicle(vehicle, now))
    if (polled.value !== asked) lines.value = [...new Set(vehicles.map(({ line_id }) => line_id))]
    polled.value = asked
    show(vehicles)
    return true
  }

  function watch(ids: readonly Id[]) {
    const chosen = ids.join()
    if (chosen !== selection.value) {
      selection.value = chosen
      // Should the answer get lost, vehicles and lines of the last choice would stand under this one.
      clear()
      show([])
    }
    if (!chosen) return
    // A tap on one of the earlier vehicles may have stopped the questions; a running clock keeps its rhythm.
    if (!timer) start()
    void withWait(poll(), 3000, '请稍后...')
  }

  function watchAsked() {
    const asked = readJson<Id>(currentRoute().query.vehicle_id, '')
    if (asked) watch([asked])
  }

  function stop() {
    clearInterval(timer)
    timer = undefined
  }
  function start() {
    stop()
    timer = setInterval(poll, period)
  }
  start()
  onBeforeUnmount(stop)
  return { selection, polled, lines, watch, watchAsked, poll, start, stop }
}
