/** A part of a store, under a prefix of its own, that behaves like a whole one. */
export function partOf(store: Storage, prefix: string): Storage {
  const keys = () => Object.keys(store).filter((key) => key.startsWith(prefix))
  return {
    get length() {
      return keys().length
    },
    key: (n) => keys()[n]?.slice(prefix.length) ?? null,
    getItem: (key) => store.getItem(prefix + key),
    setItem: (key, text) => store.setItem(prefix + key, text),
    removeItem: (key) => store.removeItem(prefix + key),
    clear: () => {
      for (const key of keys()) store.removeItem(key)
    },
  }
}
