import type { Edition } from '@/clients/runtime-config'
import { first as firstDispatch } from '@/editions/dispatch/first-routes'
import { routes as dispatch } from '@/editions/dispatch/routes'
import { first as firstEnterprise } from '@/editions/enterprise/first-routes'
import { routes as enterprise } from '@/editions/enterprise/routes'
import { first as firstManager } from '@/editions/manager/first-routes'
import { routes as manager } from '@/editions/manager/routes'
import type { RouteEntry } from '@/shell/route-entry'

/** Children count by their whole path. Their names are those that the router gives them. */
const all = (routes: readonly RouteEntry[], above = ''): RouteEntry[] =>
  routes.flatMap((route) => {
    const path = above + route.path
    return [{ ...route, path, name: route.name ?? route.path.replace('/', '') }, ...all(route.children ?? [], `${path}/`)]
  })

/** Every screen of each edition. */
export const allRoutes: [Edition, RouteEntry[]][] = [
  ['enterprise', all([...firstEnterprise, ...enterprise])],
  ['manager', all([...firstManager, ...manager])],
  ['dispatch', all([...firstDispatch, ...dispatch])],
]
