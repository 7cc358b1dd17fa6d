/*
 * Gives each user an ordered choice of the company's features. The choice is kept in memory by
 * user id, and a user without one gets the default order.
 */
import { type Answers, Refusal } from '../answers.ts'
import { features } from '../company/menu.ts'

/** Everybody's own features by the user's id, in their order. */
const chosen = new Map<string, number[]>()
const FIRST = [6, 11, 14, 13]

const featureOf = (id: number, i: number) => {
  const feature = features.find((one) => one.id === Number(id))
  if (!feature) throw new Refusal('没有这个功能')
  // Numbers follow the position, so gaps in the sent i_seq values close up.
  return { ...feature, i_seq: i + 1 }
}

export const featureLists: Answers = {
  get_feature_list: ({ head }) => ({ items: features, user_items: (chosen.get(String(head.user_id)) ?? FIRST).map(featureOf) }),
  update_user_feature_list: ({ head, data }) => {
    const order: { id: number; i_seq: number }[] = JSON.parse(data.items)
    const ids = order.sort((a, b) => a.i_seq - b.i_seq).map(({ id }) => id)
    // Must run before the choice is stored: an unknown id throws here and the old choice stays.
    const user_items = ids.map(featureOf)
    chosen.set(String(head.user_id), ids)
    return { user_items }
  },
}
