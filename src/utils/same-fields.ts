import { formatDateTime } from './date-format'

/** A service may give back an empty field as nothing or 0, an amount with its cents, and a day with a time behind it. */
const plain = (value: unknown) => {
  const text = String(value ?? '')
  const number = Number(text)
  return Number.isNaN(number) ? formatDateTime(text).replace(/ 00:00:00$/, '') || text : number || ''
}
/** Whether a stored record is the one that was sent, by these of its fields; one that wasn't sent may hold anything. */
export const sameFields = <Key extends string>(
  fields: readonly Key[],
  sent: { readonly [Field in Key]?: unknown },
  stored: { readonly [Field in Key]?: unknown },
): boolean => fields.every((field) => !(field in sent) || plain(sent[field]) === plain(stored[field]))
