import { computed, type InjectionKey, inject, provide, type ShallowRef, shallowRef, type WritableComputedRef } from 'vue'
import { askForMissing } from '@/shell/missing'

/** What lies over a form, if anything does: a wheel, a list, a picker. */
export type OpenLayer = ShallowRef<object | undefined>

export const OPEN_LAYER: InjectionKey<OpenLayer> = Symbol('open layer')

/** Whether this layer is open. The screen knows of it: its back key closes it first. */
export function useLayer(open: OpenLayer = inject(OPEN_LAYER, shallowRef())): WritableComputedRef<boolean> {
  const own = {}
  return computed({
    get: () => open.value === own,
    set(show) {
      if (show) askForMissing()
      open.value = show ? own : undefined
    },
  })
}

/** Whether anything that a field has opened lies over this screen: a layer for `useBackKey`, closed by `false`. */
export function useOpenField(): WritableComputedRef<boolean> {
  const layer: OpenLayer = shallowRef()
  provide(OPEN_LAYER, layer)
  return computed({ get: () => !!layer.value, set: (open) => void (open || (layer.value = undefined)) })
}
