import { type Ref, shallowRef, watch } from 'vue'

/** The first tree that comes, be it after the chooser was opened. The same one coming again would throw the user back to its top. */
export function firstOf<Tree>(given: () => Tree | undefined): Readonly<Ref<Tree | undefined>> {
  const first = shallowRef(given())
  watch(given, (later) => void (first.value ??= later))
  return first
}
