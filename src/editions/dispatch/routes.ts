import '@/look/kit.css'
import type { RouteEntry } from '@/shell/route-entry'

const lists = import.meta.glob<RouteEntry[]>(['/src/features/*/routes.ts', '/src/widgets/routes.ts'], { eager: true, import: 'dispatch' })

/** Every screen of this edition, as the features' `routes.ts` list them. */
export const routes: RouteEntry[] = ([] as RouteEntry[]).concat(...Object.values(lists))
