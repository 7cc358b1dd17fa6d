import { computed, shallowRef } from 'vue'
import type { Id, VehicleLiveRecord } from '@/clients/dispatch/records'
import { TrackCommandClient, type TrackReply } from '@/clients/dispatch/track'
import { VehicleStatsCommandClient } from '@/clients/dispatch/vehicle-stats'
import type { LngLat } from '@/clients/map'
import { complete, describle, isOk } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { useSharedState } from '@/shell/shared-state'
import { alerted, answeredOrTold, tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { fromCommands, type MapStation } from '@/widgets/map'
import { withWait } from '@/widgets/wait'
import { keyEvents, mapSwitches, type PlaybackOption } from './playback-option'
import { prepareTrack, summaryOf, type Track, type TrackQuery } from './track'
import { useReplay } from './use-replay'

export type Playback = ReturnType<typeof usePlayback>

/** One vehicle's track: asked for, kept for the next screen and replayed. `withLine`: the vehicle's line is shown too. */
export function usePlayback(readOption: () => PlaybackOption, withLine = true) {
  const shared = useSharedState()
  const replay = useReplay()
  const option = shallowRef(readOption())
  const track = shallowRef<Track>()
  /** As it is now, not as it was then. */
  const vehicle = shallowRef<VehicleLiveRecord>()
  const way = shallowRef<LngLat[]>([])
  const stations = shallowRef<MapStation[]>([])
  const panelOpen = shallowRef(false)
  const ask = newestOnly()

  function show(loaded?: Track) {
    track.value = loaded
    vehicle.value = undefined
    way.value = []
    stations.value = []
    replay.take(loaded?.points ?? [])
  }

  function loadLine(line: Id, isNewest: () => boolean) {
    void fromCommands.path(line).then((found) => isNewest() && (way.value = found))
    void fromCommands.stations(line, '1', '1').then((found) => isNewest() && (stations.value = found))
  }

  async function lookUpVehicle({ id, name, beginTime, endTime }: TrackQuery, isNewest: () => boolean) {
    const reply = await VehicleStatsCommandClient.get_user_vehicle({ vehicle_id: id })
    if (!isNewest()) return
    if (!isOk(reply)) return void (reply.content && alerted(`请求失败${reply.content.result ?? ''}`))
    const [found] = listOf(reply.content.items)
    if (!found) return
    vehicle.value = found
    shared.carMes = { carName: name, vehicleID: id, mesItem: found, beginTime, endTime }
    if (withLine) loadLine(found.line_id, isNewest)
  }

  /** Shows a track that is at hand already. */
  function take(reply: TrackReply, query: TrackQuery, isNewest = ask()) {
    shared.carTrajectory = reply
    // The next screen must not find this track under the name of an earlier vehicle.
    shared.carMes = null
    const loaded = prepareTrack(reply, query)
    show(loaded)
    if (!loaded.points.length) tell('暂无数据')
    void lookUpVehicle(query, isNewest)
  }

  /** Empties the map; answers that are still to come are for nothing. */
  function clear() {
    ask()
    show()
  }

  async function load(query: TrackQuery) {
    const isNewest = ask()
    show()
    const { id: vehicleID, beginTime, endTime } = query
    const { ignoreDuplicatePoints: repeatPoint } = option.value
    const call = TrackCommandClient.get_vehicle_trick({ vehicleID, beginTime, endTime, repeatPoint, keyEvents: keyEvents(option.value) })
    const reply = complete(await withWait(answeredOrTold(call), undefined, '请稍后...'), ({ content }) => content.items)
    if (!isNewest()) return
    if (isOk(reply)) return take(reply.content.items, query, isNewest)
    shared.carTrajectory = null
    tell(describle(reply), 1500, 'warning')
  }

  return {
    option,
    switches: computed(() => mapSwitches(option.value)),
    track,
    vehicle,
    way,
    stations,
    replay,
    summary: computed(() => summaryOf(track.value?.reply)),
    /** The row of the point that the vehicle has passed last. */
    point: computed(() => track.value?.rows[replay.index.value]),
    /** The vehicle's panel: an open one stays open over the next track, as soon as that has a vehicle to show. */
    panel: computed({ get: () => panelOpen.value && vehicle.value !== undefined, set: (open) => void (panelOpen.value = open) }),
    /** After the settings may have changed. */
    readOption: () => void (option.value = readOption()),
    clear,
    take,
    load,
    async search(query: TrackQuery) {
      if (query.id) return load(query)
      clear()
      return alerted('请选择车辆')
    },
  }
}
