import type { FormInstance } from 'vant'
import { tell } from '@/shell/tell'

/**
 * Whether a form that was on its way still has all that it needs: what it lacks is marked. A field may have been opened
 * meanwhile, whose wheel hides the marks.
 */
export async function isFilled(fields: FormInstance | null, isHidden: boolean): Promise<boolean> {
  const filled = await fields?.validate().then(
    () => true,
    () => false,
  )
  if (!filled && isHidden) tell('表单尚未填写完整，请完善后重新提交')
  return !!filled
}
