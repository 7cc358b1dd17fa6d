type Entry = { id?: unknown; i_id?: unknown; type?: unknown; name?: unknown; c_name?: unknown } | null | undefined

const isNo = (id: unknown) => id == null || id === ''

/**
 * Whether a search list reported "清空所选" in place of an entry: nothing, one with an empty `id`, or `type` 2 alone.
 * Departments and dictionary entries carry a `type` of their own, so that alone says nothing.
 */
export function isClearEntry(entry: Entry): boolean {
  if (!entry) return true
  if (!isNo(entry.id) || !isNo(entry.i_id)) return false
  return 'id' in entry || (Number(entry.type) === 2 && !entry.name && !entry.c_name)
}
