import { defineComponent, h } from 'vue'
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

/** The screen on which a record of the form is read and decided. */
export const detailScreen =
  (load: () => Promise<{ detail: DetailForm }>): RouteEntry['component'] =>
  async () => {
    const [{ default: screen }, { detail }] = await Promise.all([import('./detail/FormDetailScreen.vue'), load()])
    return defineComponent(() => () => h(screen, { form: detail }))
  }
