/** What "清空所选" reports in place of an entry. Its texts are hints for the emptied fields of a form. */
export type Cleared = { id: null | ''; [hint: string]: string | null } | { type: 2 }

const isNo = (id: unknown) => id == null || id === ''

/**
 * Whether a search list reported "清空所选": nothing, something with an empty `id`, or `type` 2 alone.
 * Departments and dictionary entries carry a `type` of their own, so that alone says nothing.
 */
export function isClearEntry<T>(entry: T | Cleared | null | undefined): entry is Cleared | null | undefined {
  if (!entry) return true
  const { id, i_id, type, name, c_name } = entry as Record<string, unknown>
  if (!isNo(id) || !isNo(i_id)) return false
  return id !== undefined || (Number(type) === 2 && !name && !c_name)
}
