import firstIcons from 'virtual:first-icons'
import { defineComponent, h, shallowRef } from 'vue'

/** Those of the login are there at once; the first other icon fetches all, in one file. */
const drawings = shallowRef<Record<string, string>>(firstIcons)
let loading = false

function drawing(name: string): string {
  if (!loading && !(name in drawings.value)) {
    loading = true
    import('virtual:icons').then(
      (icons) => void (drawings.value = icons.default),
      () => void (loading = false),
    )
  }
  return drawings.value[name] ?? ''
}

/** An icon by the name of its file in `icons/`, as large as the text around it and in its colour. */
export const SvgIcon = defineComponent({
  name: 'SvgIcon',
  props: { iconClass: { type: String, required: true }, className: { type: String, default: '' } },
  setup: (props) => () => h('i', { class: ['ui-icon', props.className], 'aria-hidden': true, innerHTML: drawing(props.iconClass) }),
})
