import type { Component } from 'vue'

/** A widget as the page shows it. All its events are written down below it. */
interface Entry {
  widget: Component
  /** What it gets, by the name of the case; none: one case without inputs. */
  cases?: Record<string, Record<string, unknown>>
  /** For widgets that don't declare theirs. */
  events?: string[]
}
export type Entries = Record<string, Entry>
