import { shallowRef } from 'vue'
import type { RepairOrderQuery } from '@/clients/erp/repair-order'
import { untilItComes, untilRowsCome } from '@/shell/missing'
import type { SubState } from './order-state'
import { type CodeTable, loadTable, loadWorkshops, type Workshop } from './repair-sources'
import type { OrderPicks } from './Screen.vue'

type OrderFilter = Required<Pick<RepairOrderQuery, 'work_code' | 'type_child' | 'maint_depts'>>

/** What the filter panel offers, what is marked in it, and what was confirmed last. */
export function useOrderFilter() {
  const categories = shallowRef<CodeTable>()
  const workshops = shallowRef<readonly Workshop[]>([])
  untilItComes(async () => {
    const table = await loadTable('repair-management')
    if (typeof table === 'string') return table
    categories.value = table
    return true
  })
  untilRowsCome(loadWorkshops, (found) => (workshops.value = found))

  const picks = shallowRef<OrderPicks>({})
  const filter = shallowRef<OrderFilter>({ work_code: null, type_child: null, maint_depts: [] })
  return {
    ...{ categories, workshops, picks, filter },
    confirm({ category, workshop }: OrderPicks, work_code: string | null) {
      filter.value = { work_code, type_child: category?.c_code ?? null, maint_depts: workshop?.id == null ? [] : [workshop.id] }
    },
  }
}

/** What orders in repair may wait for, behind the whole group, which is chosen at first. */
export function useSubStates() {
  const subStates = shallowRef<readonly SubState[]>([])
  const subState = shallowRef<SubState>()
  untilItComes(async () => {
    const table = await loadTable('repairing')
    if (typeof table === 'string') return table
    // The answer to an earlier question may come when something has been chosen.
    if (subState.value) return true
    subStates.value = [{ c_name: table.c_name }, ...table.entries]
    subState.value = subStates.value[0]
    return true
  })
  return { subStates, subState }
}
