import { defineComponent, h, shallowRef } from 'vue'

/** All drawings come in one file with the first icon, so that no screen waits for them. */
const drawingOf = shallowRef<(name: string) => string>()
let loading = false

/** An icon by the name of its file in `icons/`, as large as the text around it and in its colour. */
export const SvgIcon = defineComponent({
  name: 'SvgIcon',
  props: { iconClass: { type: String, required: true }, className: { type: String, default: '' } },
  setup(props) {
    if (!loading) void import('./icons').then((set) => void (drawingOf.value = set.drawingOf))
    loading = true
    return () => h('i', { class: ['ui-icon', props.className], 'aria-hidden': true, innerHTML: drawingOf.value?.(props.iconClass) ?? '' })
  },
})
