import type { RouteEntry } from '@/shell/route-entry'

export const enterprise: RouteEntry[] = []

export const manager: RouteEntry[] = []

export const dispatch: RouteEntry[] = []
