import { defineComponent, h, shallowRef } from 'vue'

/** All drawings come in one file with the first icon, so that no screen waits for them. */
const drawings = shallowRef<Record<string, string>>({})
let loading = false

/** An icon by the name of its file in `icons/`, as large as the text around it and in its colour. */
export const SvgIcon = defineComponent({
  name: 'SvgIcon',
  props: { iconClass: { type: String, required: true }, className: { type: String, default: '' } },
  setup(props) {
    if (!loading) void import('virtual:icons').then((icons) => (drawings.value = icons.default))
    loading = true
    return () => h('i', { class: ['ui-icon', props.className], 'aria-hidden': true, innerHTML: drawings.value[props.iconClass] ?? '' })
  },
})
