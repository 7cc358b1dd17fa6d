/** Where those belong who share their name with others in the list; '' for everybody else. */
export function toldApart<T>(all: readonly T[], nameOf: (one: T) => string, placeOf: (one: T) => string): (one: T) => string {
  const [seen, shared] = [new Set<string>(), new Set<string>()]
  for (const name of all.map(nameOf)) (seen.has(name) ? shared : seen).add(name)
  return (one) => (shared.has(nameOf(one)) ? placeOf(one) : '')
}
