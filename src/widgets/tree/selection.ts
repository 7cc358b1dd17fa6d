import { computed, shallowRef, triggerRef } from 'vue'
import type { Id } from './tree-index'

/** What is chosen, in the order of choosing, each id once. It stands beside the tree: nodes carry no ticks. */
export interface Selection<T> {
  readonly list: readonly T[]
  readonly size: number
  get(id: Id): T | undefined
  has(id: Id): boolean
  add(nodes: readonly T[]): void
  remove(nodes: readonly T[]): void
  replace(nodes: readonly T[]): void
}

export function useSelection<T extends { id: Id }>(start: readonly T[] = []): Selection<T> {
  const chosen = shallowRef(new Map<string, T>())
  const list = computed(() => [...chosen.value.values()])

  function add(nodes: readonly T[]) {
    for (const node of nodes) if (!chosen.value.has(String(node.id))) chosen.value.set(String(node.id), node)
    triggerRef(chosen)
  }
  add(start)

  return {
    get list() {
      return list.value
    },
    get size() {
      return chosen.value.size
    },
    get: (id) => chosen.value.get(String(id)),
    has: (id) => chosen.value.has(String(id)),
    add,
    remove(nodes) {
      for (const node of nodes) chosen.value.delete(String(node.id))
      triggerRef(chosen)
    },
    replace(nodes) {
      chosen.value = new Map()
      add(nodes)
    },
  }
}
