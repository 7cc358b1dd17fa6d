import Sortable from 'sortablejs'
import { onBeforeUnmount, type Ref, watch } from 'vue'

/**
 * Lets the user reorder `items` by resting a finger for `delay` milliseconds on an element of `box` and dragging it.
 * The others move aside in `animation` milliseconds.
 */
export function useSortable<T>(box: Readonly<Ref<HTMLElement | null>>, items: Ref<T[]>, delay = 100, animation = 150): void {
  let sortable: Sortable | undefined
  /** Near the ends the page scrolls along: bars lie there, which the finger needn't reach into. */
  const scrollSensitivity = 100
  /** One that is lifted there would slip away: not before the finger has left its place towards that end. */
  let place = new DOMRect()
  const onStart = ({ item }: Sortable.SortableEvent) => void (place = item.getBoundingClientRect())
  function scrollFn(_: number, down: number, __: Event, event: TouchEvent | PointerEvent) {
    const { clientY = 0 } = ('touches' in event ? event.touches[0] : event) ?? {}
    return (down > 0 ? clientY > place.bottom : clientY < place.top) ? 'continue' : undefined
  }

  function end({ from, item, oldIndex = 0, newIndex = 0 }: Sortable.SortableEvent): void {
    // Puts the element back where Vue left it: Vue moves it when the items change.
    item.remove()
    from.insertBefore(item, from.children[oldIndex] ?? null)
    const order = [...items.value]
    order.splice(newIndex, 0, ...order.splice(oldIndex, 1))
    items.value = order
  }

  // The box may come and go, as when a list can only be sorted while it is edited.
  watch(
    box,
    (element) => {
      sortable?.destroy()
      sortable = element
        ? Sortable.create(element, {
            delay,
            animation,
            scrollSensitivity,
            scrollFn,
            onStart,
            forceFallback: true,
            chosenClass: 'is-held',
            onEnd: end,
          })
        : undefined
    },
    { flush: 'post' },
  )
  onBeforeUnmount(() => sortable?.destroy())
}
