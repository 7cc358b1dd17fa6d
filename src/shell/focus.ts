import type { ObjectDirective } from 'vue'

/** `v-focus`: the field has the cursor as soon as it is there. */
export const vFocus: ObjectDirective<HTMLElement> = {
  mounted: (element) => (element.querySelector<HTMLElement>('input, textarea') ?? element).focus(),
}
