import { showDialog } from 'vant'
import { type MaybeRefOrGetter, onBeforeUnmount, type Ref, type ShallowRef, shallowRef, toValue } from 'vue'
import { loadMap, loadMapUI, type MapOptions, type MapService, type MapView, type PathLayer, type PathLook } from '@/clients/map'
import { joined } from '@/shell/latest'
import { onShow, useLeaving } from '@/shell/screen'

/** A map with what the map service knows besides. */
export interface ScreenMap extends MapView, Pick<MapService, 'metres' | 'addressOf'> {
  /** A layer for ways and tracks. None where the web view can't draw it, which the user is told, or when the map has gone by then. */
  paths(look: PathLook): Promise<PathLayer | undefined>
}

/** The map service comes in two scripts. One that got lost is asked for again, as long as it is wanted. */
async function untilItLoads<Part>(load: () => Promise<Part>, isWanted: () => boolean): Promise<Part | undefined> {
  while (isWanted()) {
    const part = await load().catch(() => undefined)
    if (part) return part
    await new Promise((resolve) => setTimeout(resolve, 3000))
  }
  return undefined
}

/**
 * A map in `area`, from the screen's first display until its end. `ready` gets it as soon as it is there and puts the layers on it.
 * What comes later finds it in the ref returned, which is empty before and after, and as long as the map service doesn't load.
 */
export function useMap(
  area: Readonly<Ref<HTMLElement | null>>,
  options: MaybeRefOrGetter<MapOptions>,
  ready: (map: ScreenMap) => void,
): Readonly<ShallowRef<ScreenMap | undefined>> {
  const map = shallowRef<ScreenMap>()
  const { stillHere } = useLeaving()

  async function open() {
    const service = await untilItLoads(loadMap, () => !map.value && stillHere())
    // A kept screen may be out of sight by now: a map opened there would have no size.
    if (!service || !area.value?.isConnected) return
    const view = service.open(area.value, toValue(options))
    const loadDrawing = joined(() => untilItLoads(loadMapUI, () => map.value === own))
    const own: ScreenMap = {
      ...view,
      metres: service.metres,
      addressOf: service.addressOf,
      async paths(look) {
        const drawing = await loadDrawing()
        if (!drawing || map.value !== own) return undefined
        if (drawing.canvas) return drawing.layer(view, look)
        void showDialog({ message: '当前环境不支持 Canvas！' })
        return undefined
      },
    }
    map.value = own
    ready(own)
  }
  onShow(joined(open))
  onBeforeUnmount(() => {
    map.value?.destroy()
    map.value = undefined
  })
  return map
}
