import type { StudyProgramRecord } from '@/clients/learning'

/** All items first, then those of each kind of training, in the order in which the kinds occur. One without a kind is only among all. */
export function byTraining(items: readonly StudyProgramRecord[], all: string): [title: string, items: readonly StudyProgramRecord[]][] {
  const kinds = new Map<string, StudyProgramRecord[]>()
  for (const item of items) if (item.trainTypeName) kinds.set(item.trainTypeName, [...(kinds.get(item.trainTypeName) ?? []), item])
  return [[all, items], ...kinds]
}
