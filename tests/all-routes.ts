import type { Edition } from '@/clients/runtime-config'
import { first as firstDispatch } from '@/editions/dispatch/first-routes'
import { routes as dispatch } from '@/editions/dispatch/routes'
import { first as firstEnterprise } from '@/editions/enterprise/first-routes'
import { routes as enterprise } from '@/editions/enterprise/routes'
import { first as firstManager } from '@/editions/manager/first-routes'
import { routes as manager } from '@/editions/manager/routes'
import type { RouteEntry } from '@/shell/route-entry'

const withChildren = (routes: readonly RouteEntry[]): RouteEntry[] =>
  routes.flatMap((route) => [
    route,
    ...withChildren(route.children ?? []).map((child) => ({ ...child, path: `${route.path}/${child.path}` })),
  ])

/** Every screen of each edition, with its whole path. */
export const allRoutes: [Edition, RouteEntry[]][] = [
  ['enterprise', withChildren([...firstEnterprise, ...enterprise])],
  ['manager', withChildren([...firstManager, ...manager])],
  ['dispatch', withChildren([...firstDispatch, ...dispatch])],
]
