import type { FeatureItem } from '@/clients/dispatch/driver-stats'

export interface FeatureSection {
  title: string
  list: readonly FeatureItem[]
}

/** All features by type, types and features in the service's order. */
export function sectionsOf(features: readonly FeatureItem[]): FeatureSection[] {
  const sections = new Map<string, FeatureItem[]>()
  for (const feature of features) {
    const list = sections.get(feature.type_name)
    if (list) list.push(feature)
    else sections.set(feature.type_name, [feature])
  }
  return [...sections].map(([title, list]) => ({ title, list }))
}

/** A feature stands among the user's own or in its section, never in both. */
export function withoutOwn(sections: readonly FeatureSection[], own: readonly FeatureItem[]): FeatureSection[] {
  const names = new Set(own.map(({ name }) => name))
  return sections.map(({ title, list }) => ({ title, list: list.filter(({ name }) => !names.has(name)) }))
}
