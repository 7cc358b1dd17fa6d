import { type Ref, shallowRef } from 'vue'
import type { AttendanceGroup, AttendanceGroupAddress } from '@/clients/erp/attendance'
import { callHandler } from '@/clients/host'
import { inRange, onPosition } from '@/clients/host/position'
import { addressText, type LngLat, loadMap, toMapPoint } from '@/clients/map'
import { newestOnly, within } from '@/shell/latest'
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
  check(group: AttendanceGroup): Promise<void>
  /** Where the phone was yesterday says nothing about today. */
  forget(): void
  /** The place's name has come, or is too long in coming. */
  named(): Promise<void>
}

const isOn = (flag: unknown) => Number(flag) === 1

/** Where the user is, and whether one may clock in there. The phone app is asked twice a second. */
export function useWhereabouts(): Whereabouts {
  const position = shallowRef<LngLat>()
  const address = shallowRef('')
  const isInRange = shallowRef<boolean>()
  let group: AttendanceGroup | undefined

  const newest = newestOnly()
  let checking: Promise<void> = Promise.resolve()
  const check = (own: AttendanceGroup | undefined): Promise<void> => (checking = judge(own))
  async function judge(own: AttendanceGroup | undefined) {
    group = own
    const isNewest = newest()
    // A group without any rule for places has everybody in range.
    const isFree = own && !isOn(own.wq_clock) && !isOn(own.address_clock)
    if (isFree) isInRange.value = true
    // When the map's script hasn't come, the next check asks for it again.
    const map = await loadMap().catch(() => undefined)
    const at = position.value
    if (!map || !at || !isNewest()) return
    const isNear = ({ lon, lat, range }: AttendanceGroupAddress) => inRange(map.metres([Number(lon), Number(lat)], at), range)
    if (own && !isFree) isInRange.value = listOf(own.oaKqzAddress).some(isNear)
    const name = addressText(await map.addressOf(at))
    if (name && isNewest()) address.value = name
  }

  const { every } = useTimers()
  const ask = () => callHandler('native_getGPS')
  let stop = () => {}
  onShow(() => {
    stop = onPosition('', (found) => {
      if (!found) return
      const isFirst = !position.value
      position.value = toMapPoint(found.lat, found.lng)
      if (isFirst) void check(group)
    })
    ask()
    every(500, ask)
  })
  onHide(() => stop())
  void check(undefined)
  const named = () => within(3000, checking)
  function forget() {
    position.value = isInRange.value = undefined
    address.value = ''
    void check(group)
  }
  return { position, address, isInRange, check, forget, named }
}
