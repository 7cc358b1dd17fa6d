import { computed, type InjectionKey, inject, type Ref, type ShallowRef, shallowRef, type WritableComputedRef } from 'vue'

/** What can lie over an apply screen. */
export type LayerKind = 'applicant' | 'day' | 'minute' | 'choice' | 'checklist' | 'own'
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
