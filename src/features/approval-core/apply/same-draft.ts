import type { Attached } from '../flow/submit-body'

const DAY = /^\d{4}-\d\d-\d\d$/
/** The service may number these anew whenever it stores them. */
const NUMBERS = ['id', 'flow_id']

const isObject = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null
/** '', null and 0 are alike, and so are lists of nothing else. */
const isNothing = (value: unknown): boolean => (isObject(value) ? Object.values(value).every(isNothing) : Number(value ?? 0) === 0)

/** Whether a draft says what was saved. Numbers may come back as texts and days with a time; a field that the draft lacks says nothing. */
export function repeats(draft: unknown, saved: unknown): boolean {
  if (isNothing(draft) && isNothing(saved)) return true
  if (isObject(draft) && isObject(saved)) {
    const isRepeated = ([key, value]: [string, unknown]) => NUMBERS.includes(key) || !(key in draft) || repeats(draft[key], value)
    return draft.length === saved.length && Object.entries(saved).every(isRepeated)
  }
  const [now, before] = [String(draft), String(saved)]
  return now === before || Number(now) === Number(before) || (DAY.test(before) && now.startsWith(before))
}

const addresses = ({ pictures, files = [] }: Attached) => [pictures, files].map((list) => list.map(({ url }) => url))

/** Knows a form again as it is now, with what is attached to it, whatever is typed into it later. */
export function recogniser(form: object, attached: Attached): (draft: object, attachedToIt: Attached) => boolean {
  const saved = JSON.parse(JSON.stringify(form, (_, value) => value ?? null))
  const files = addresses(attached)
  return (draft, attachedToIt) => repeats(draft, saved) && repeats(addresses(attachedToIt), files)
}
