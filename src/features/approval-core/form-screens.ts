import { type Component, defineComponent, h } from 'vue'
import type { RouteEntry } from '@/shell/route-entry'
import type { ApplyForm } from './apply/apply-form'
import type { DetailForm } from './detail/detail-form'

/** The screen on which a form is filled in: `component: applyScreen(() => import('./seal'))`. */
export const applyScreen =
  (load: () => Promise<{ apply: ApplyForm }>): RouteEntry['component'] =>
  async () => {
    const [{ default: screen }, { apply }] = await Promise.all([import('./apply/FormApplyScreen.vue'), load()])
    return defineComponent(() => () => h(screen, { form: apply }))
  }

type DetailScreen = () => Promise<{ default: Component<{ form: DetailForm }> }>
const recordOn =
  (screen: DetailScreen) =>
  (load: () => Promise<{ detail: DetailForm }>): RouteEntry['component'] =>
  async () => {
    const [{ default: frame }, { detail }] = await Promise.all([screen(), load()])
    return defineComponent(() => () => h(frame, { form: detail }))
  }

/** The screen on which a record of the form is read and decided. */
export const detailScreen = recordOn(() => import('./detail/FormDetailScreen.vue'))
/** The manager edition's, with fewer actions. */
export const managerDetailScreen = recordOn(() => import('./manager/DetailScreen.vue'))
