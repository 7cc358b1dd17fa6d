interface Branch<T> {
  id?: unknown
  children?: readonly T[] | null
}

/** The first node with this id (12 and "12" are equal): the list itself first, then what lies below each of its nodes. */
export function findNodeById<T extends Branch<T>>(id: unknown, nodes: readonly T[]): T | undefined {
  const here = nodes.find((node) => String(node.id) === String(id))
  if (here) return here
  for (const { children } of nodes) {
    const below = children && findNodeById(id, children)
    if (below) return below
  }
  return undefined
}
