import type { FormInstance } from 'vant'
import { comingRoute } from '@/shell/late-screen'
import { tell } from '@/shell/tell'

/**
 * Whether a form that is about to go out has all that it needs; what it lacks is marked. A field that the user has gone into
 * since the tap on "提交" holds it back: a figure would go out half typed, or without what follows from it.
 */
export async function isFilled(fields: FormInstance | null, hasOpenField: boolean): Promise<boolean> {
  const focused = document.activeElement
  const isTyped = fields?.$el.contains(focused) && focused?.matches('input:not([readonly]), textarea:not([readonly])')
  // On the way to a list, too, whose screen may be long in coming.
  if (hasOpenField || isTyped || comingRoute()?.meta.isChooser) {
    tell('表单正在修改，请完成后重新提交', 2000)
    return false
  }
  return !!(await fields?.validate().then(
    () => true,
    () => false,
  ))
}
