import { onBeforeUnmount, type ShallowRef, shallowRef } from 'vue'
import { askHost } from '@/clients/host'
import { onPosition, type Position } from '@/clients/host/position'
import { onShow } from '@/shell/screen'

type LocationState = '未定位' | '正常' | '当前信号弱'

export interface SurveyPosition {
  /** The last one reported, also when the phone has none now. */
  position: Readonly<ShallowRef<Position | undefined>>
  locationState: Readonly<ShallowRef<LocationState>>
  /** Lets the phone app look after its right to know the position. */
  askForSignal(): Promise<string>
}

/** Where the surveyor stands. The phone app reports it; when it keeps silent for ten seconds it is asked whether the signal is weak. */
export function useSurveyPosition(): SurveyPosition {
  const position = shallowRef<Position>()
  const locationState = shallowRef<LocationState>('未定位')
  const askForSignal = () => askHost('native_authLocation', 'native_authLocation')

  let timer: ReturnType<typeof setInterval> | undefined
  function watchSilence() {
    clearInterval(timer)
    const own = setInterval(async () => {
      const weak = await askForSignal()
      if (weak && timer === own) locationState.value = '当前信号弱'
    }, 10_000)
    timer = own
  }
  const stopListening = onPosition('js_getGPS', (found) => {
    locationState.value = found ? '正常' : '未定位'
    if (!found) return
    position.value = found
    watchSilence()
  })
  // It goes on while a screen lies above this one.
  onShow(watchSilence)
  onBeforeUnmount(() => {
    clearInterval(timer)
    timer = undefined
    stopListening()
  })
  return { position, locationState, askForSignal }
}
