import { computed, type InjectionKey, inject, provide, type Ref, type ShallowRef, shallowRef, type WritableComputedRef } from 'vue'

/** What can lie over a form. */
export type LayerKind = 'applicant' | 'day' | 'minute' | 'choice' | 'checklist' | 'sheet' | 'picker' | 'own'
interface Layer {
  kind: LayerKind
}
export type OpenLayer = ShallowRef<Layer | undefined>

export const OPEN_LAYER: InjectionKey<OpenLayer> = Symbol('open layer')

/** Whether this layer is open. The screen knows of it: its back key closes the kinds that its form names. */
export function useLayer(kind: LayerKind, open: Ref<Layer | undefined> = inject(OPEN_LAYER, shallowRef())): WritableComputedRef<boolean> {
  const own = { kind }
  return computed({ get: () => open.value === own, set: (show) => void (open.value = show ? own : undefined) })
}

/** Whether anything that a field has opened lies over this screen: a layer for `useBackKey`, closed by `false`. */
export function useOpenField(): WritableComputedRef<boolean> {
  const layer: OpenLayer = shallowRef()
  provide(OPEN_LAYER, layer)
  return computed({ get: () => !!layer.value, set: (open) => void (open || (layer.value = undefined)) })
}
