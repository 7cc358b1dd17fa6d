import { type InjectionKey, inject } from 'vue'

/** Whether the card around a field only shows its values. */
export const READ_ONLY: InjectionKey<() => boolean> = Symbol('read only')
export const useReadOnly = (): (() => boolean) => inject(READ_ONLY, () => false)
