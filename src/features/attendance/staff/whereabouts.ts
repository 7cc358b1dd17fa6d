import { type Ref, shallowRef } from 'vue'
import type { AttendanceGroup } from '@/clients/erp/attendance'
import { callHandler } from '@/clients/host'
import { inRange, onPosition } from '@/clients/host/position'
import { addressText, type LngLat, loadMap, type MapService, toMapPoint } from '@/clients/map'
import { onHide, onShow, useTimers } from '@/shell/screen'
import { listOf } from '@/utils/list-of'

export interface Whereabouts {
  /** In the map's coordinates, as the places of a group are. */
  position: Readonly<Ref<LngLat | undefined>>
  /** Where that is; '' while nobody knows. */
  address: Readonly<Ref<string>>
  /** Whether the user stands at one of the group's places; nothing until that is known. */
  isInRange: Readonly<Ref<boolean | undefined>>
  /** Judges by the newest position, or by the first one to come. */
  check(group: AttendanceGroup | undefined): void
  /** Names the place anew. */
  nameIt(): Promise<void>
}

const isOn = (flag: unknown) => Number(flag) === 1

/** Where the user is, and whether one may clock in there. The phone app is asked twice a second. */
export function useWhereabouts(): Whereabouts {
  const position = shallowRef<LngLat>()
  const address = shallowRef('')
  const isInRange = shallowRef<boolean>()
  let map: MapService | undefined
  let group: AttendanceGroup | undefined

  async function nameIt() {
    if (map && position.value) address.value = addressText(await map.addressOf(position.value)) || address.value
  }
  function measure() {
    if (!group || !map || !position.value) return
    for (const { lon, lat, range } of listOf(group.oaKqzAddress))
      if (inRange(map.metres([Number(lon), Number(lat)], position.value), range)) return void (isInRange.value = true)
    isInRange.value = false
  }
  function check(own: AttendanceGroup | undefined) {
    group = own
    // A group without any rule for places has everybody in range.
    if (own && !isOn(own.wq_clock) && !isOn(own.address_clock)) isInRange.value = true
    else measure()
    void nameIt()
  }

  const { every } = useTimers()
  const ask = () => callHandler('native_getGPS')
  let stop = () => {}
  onShow(() => {
    stop = onPosition('', (found) => {
      if (!found) return
      const isFirst = !position.value
      position.value = toMapPoint(found.lat, found.lng)
      if (isFirst) check(group)
    })
    ask()
    every(500, ask)
  })
  onHide(() => stop())
  void loadMap().then(
    (service) => {
      map = service
      check(group)
    },
    () => {},
  )
  return { position, address, isInRange, check, nameIt }
}
