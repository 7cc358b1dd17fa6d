import type { RouteComponent, RouteLocationNormalized } from 'vue-router'

export interface RouteMeta {
  /** Depth: a deeper screen slides in from the right, a shallower one from the left. */
  index?: number
  title?: string
  /** Whether the screen lives on when it is left; a function decides by the route entered next. */
  keepAlive?: boolean | ((next: RouteLocationNormalized) => boolean)
  /** Menu code under which the user's rights on this screen are kept. */
  code?: string
  /** Something is chosen there for the screen before: its form isn't sent off meanwhile. */
  isChooser?: true
}

/** A screen: one line in its feature's `routes.ts`. */
export interface RouteEntry {
  path: string
  /** The path without its "/" unless given. */
  name?: string
  component: RouteComponent | (() => Promise<unknown>)
  meta?: RouteMeta
  children?: RouteEntry[]
}

declare module 'vue-router' {
  // biome-ignore lint/suspicious/noExplicitAny: the router's own type is widened here
  interface RouteMeta extends Record<string | number | symbol, any> {
    index?: number
    title?: string
    code?: string
  }
}
