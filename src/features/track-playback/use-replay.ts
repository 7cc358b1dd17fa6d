import { onBeforeUnmount, shallowRef } from 'vue'
import type { LngLat } from '@/clients/map'
import { onward, percentAt, type Spot, spotAt } from './way'

/** What shows the replay: the track's picture on the map. */
export interface Ride {
  metres(a: LngLat, b: LngLat): number
  travel(index: number, part: number): void
  centre(at: LngLat): void
}

/** Metres in a millisecond at 1000 km/h. */
const SPEED = 1 / 3.6
const FASTEST = 5
const CENTRES_EVERY = 3000
/** After a while out of sight the vehicle goes on where it was. */
const LONGEST_FRAME = 250
const START: Spot = { index: 0, part: 0 }

/** Drives along a track. Without one, or before it is drawn, its controls do nothing. */
export function useReplay() {
  const moving = shallowRef(false)
  /** What the slider shows. */
  const percent = shallowRef(0)
  const factor = shallowRef(1)
  /** The point that the vehicle has passed last. */
  const index = shallowRef(0)
  let points: readonly LngLat[] = []
  let ride: Ride | undefined
  let spot = START
  let started = false
  let held = false
  let frame = 0
  let [drawn, centred] = [0, 0]

  function put(next: Spot) {
    spot = next
    index.value = next.index
    ride?.travel(next.index, next.part)
  }
  function centre() {
    const at = points[index.value]
    if (at) ride?.centre(at)
  }

  function step(now: number) {
    if (!ride) return pause()
    // A frame may have begun before the tap that it answers.
    const passed = Math.min(Math.max(now - drawn, 0), LONGEST_FRAME)
    put(onward(spot, SPEED * factor.value * passed, points, ride.metres))
    if (!held) percent.value = percentAt(spot, points.length)
    drawn = now
    if (now - centred >= CENTRES_EVERY) {
      centred = now
      centre()
    }
    if (spot.index >= points.length - 1) moving.value = false
    else frame = requestAnimationFrame(step)
  }
  function pause() {
    cancelAnimationFrame(frame)
    moving.value = false
  }
  function play() {
    if (!ride || moving.value) return
    if (!started || spot.index >= points.length - 1) put(START)
    started = moving.value = true
    drawn = centred = performance.now()
    frame = requestAnimationFrame(step)
  }
  function seek(to: number) {
    if (!points.length) return
    percent.value = to
    put(spotAt(to, points.length))
  }
  function stop() {
    pause()
    started = false
    seek(0)
  }
  onBeforeUnmount(pause)

  return {
    moving,
    percent,
    factor,
    index,
    pause,
    stop,
    seek,
    centre,
    toggle: () => (moving.value ? pause() : play()),
    faster: () => void (factor.value = (factor.value % FASTEST) + 1),
    /** Back to the first point, and on from there when it is played again. */
    rewind() {
      pause()
      seek(0)
    },
    /** While a finger holds the slider, the vehicle doesn't move it. */
    hold: (on: boolean) => void (held = on),
    /** From the start of another track, or of none. */
    take(track: readonly LngLat[]) {
      pause()
      points = track
      ride = undefined
      started = false
      percent.value = 0
      put(START)
    },
    /** The track has been drawn, perhaps anew: the vehicle appears where it was. */
    rideOn(drawing: Ride | undefined) {
      ride = drawing
      put(spot)
    },
  }
}
