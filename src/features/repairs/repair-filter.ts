import { computed } from 'vue'
import type { RepairReportQuery } from '@/clients/erp/repair-record'
import type { DictionaryItem, Id } from '@/clients/erp/types'
import { storedRecord } from '@/clients/settings'
import { untilItComes, untilRowsCome } from '@/shell/missing'
import { useSharedState } from '@/shell/shared-state'
import { loadTable, loadWorkshops, type Workshop } from './repair-sources'

export type Category = Partial<Omit<DictionaryItem, 'c_code'>> & { c_code: string | null }

/** The choice of the filter panel, which the device keeps; null stands for all. */
export interface RepairFilter {
  flowRecord: Partial<Workshop> & { id: Id | null }
  repairType: Category
}
export const NO_FILTER: RepairFilter = { flowRecord: { id: null }, repairType: { c_code: null } }

export function storedFilter(): RepairFilter {
  const { flowRecord, repairType } = storedRecord<Partial<RepairFilter>>('warrantytype', {})
  return { flowRecord: flowRecord ?? NO_FILTER.flowRecord, repairType: repairType ?? NO_FILTER.repairType }
}

const ALL = { repairType: { c_code: null, c_name: '全部' }, flowRecord: { id: null, name: '全部' } }

/** What the panel offers. The form finds the same lists in the shared state. */
export function useFilterOptions() {
  const shared = useSharedState()
  const withAll = <T>(all: T, found: readonly T[]) => (found.length ? [all, ...found] : [])
  return {
    repairType: computed(() => withAll<Category>(ALL.repairType, shared.repair_category)),
    flowRecord: computed(() => withAll<Workshop>(ALL.flowRecord, shared.repair_address)),
    /** Asks for what hasn't been loaded before. */
    load(): void {
      untilItComes(async () => {
        const table = shared.repair_category.length ? undefined : await loadTable('repair-management')
        if (typeof table === 'string') return table
        if (table) shared.repair_category = [...table.entries]
        return true
      })
      untilRowsCome(
        async () => (shared.repair_address.length ? shared.repair_address : loadWorkshops()),
        (found) => (shared.repair_address = [...found]),
      )
    },
  }
}

/** Tabs of the reports and the state that each asks for; the first code goes out as text. */
export const REPORT_TABS: readonly { title: string; check_state?: Id }[] = [
  { title: '全部' },
  { title: '未检验', check_state: '0' },
  { title: '已检验', check_state: 1 },
  { title: '检验未通过', check_state: 2 },
]
export const tabOf = (check_state: unknown): number =>
  Math.max(
    0,
    REPORT_TABS.findIndex((tab) => tab.check_state !== undefined && String(tab.check_state) === String(check_state)),
  )

export interface ReportConditions {
  period: readonly [start: string, end: string]
  vehicle_ids?: Id[] | undefined
  filter: RepairFilter
  tab: number
}
export function reportQuery({ period, vehicle_ids, filter, tab }: ReportConditions, page_index: number): RepairReportQuery {
  const { flowRecord, repairType } = filter
  const check_state = REPORT_TABS[tab]?.check_state
  return {
    start_date: period[0],
    end_date: `${period[1]} 23:59:59`,
    page_index,
    page_size: 10,
    ...(vehicle_ids && { vehicle_ids }),
    ...(flowRecord.id != null && { department_id: flowRecord.id }),
    ...(repairType.c_code != null && { type_child: repairType.c_code }),
    ...(check_state !== undefined && { check_state }),
  }
}
