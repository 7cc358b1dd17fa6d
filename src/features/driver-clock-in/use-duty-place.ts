import { shallowRef } from 'vue'
import type { DriverClockRecord } from '@/clients/dispatch/records'
import { inRange } from '@/clients/host/position'
import { addressText, type LngLat, loadMap, toMapPoint } from '@/clients/map'
import { runtimeConfig } from '@/clients/runtime-config'
import { newestOnly } from '@/shell/latest'
import { withWait } from '@/widgets/wait'
import { isUnclocked } from './duty'
import { useRepeating } from './use-repeating'
import { askLocation, useReports } from './use-reports'

/** Metres between a driver and the place of the duty, whatever distance the service names. */
const LIMIT = 100

/** Where the driver is, and whether that is near enough to the place of the duty. */
export function useDutyPlace(duty: () => DriverClockRecord | undefined) {
  const localtionName = shallowRef('')
  const turePosition = shallowRef(false)
  /** In the map's coordinates; none before the phone app has told one. */
  let myLocation: LngLat | undefined

  const newest = newestOnly()
  async function getLocation(): Promise<void> {
    // It goes on while there is, or may come, something to clock.
    if (!duty() || isUnclocked(duty())) checks.keep()
    const isNewest = newest()
    const map = await loadMap().catch(() => undefined)
    const at = myLocation ?? runtimeConfig.clockDefaultPosition
    const address = map && at && addressText(await map.addressOf(at))
    if (address && isNewest()) localtionName.value = address
  }
  async function computeDis(): Promise<void> {
    const map = await loadMap().catch(() => undefined)
    const place = duty()
    if (!isUnclocked(place)) return
    turePosition.value = !!map && !!myLocation && inRange(map.metres(toMapPoint(place.kq_lat, place.kq_lng), myLocation), LIMIT)
  }
  /** Ends with the judgement of the range. */
  function look(): Promise<void> {
    void getLocation()
    return computeDis()
  }
  const checks = useRepeating(10_000, look)
  /** Whether the next report is judged at once: the first one, as the duty's check had nothing to go by, and one asked for by hand. */
  let isAwaited = true
  const reminder = useReports(({ lat, lng }) => {
    myLocation = toMapPoint(lat, lng)
    if (isAwaited) void look()
    isAwaited = false
  })

  /** Where the phone was yesterday says nothing about today. */
  function forget(): void {
    if (!myLocation) return
    myLocation = undefined
    isAwaited = true
    turePosition.value = false
    localtionName.value = ''
    askLocation()
    reminder.start()
  }

  /** "重新定位" */
  function getLocaltion(): void {
    askLocation()
    isAwaited = true
    checks.stop()
    void withWait(new Promise((end) => setTimeout(end, 500)), 500, '定位中...')
    void look()
  }
  function stop(): void {
    checks.stop()
    reminder.stop()
  }
  return { localtionName, turePosition, look, forget, stopChecks: checks.stop, stop, getLocaltion }
}
