import { computed, shallowRef, watch } from 'vue'
import { type DepartureTask, type DepartureTemplate, ScheduleCommandClient } from '@/clients/dispatch/schedule'
import { answered, atMost } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { describle, isOk, sameId } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { useSharedState } from '@/shell/shared-state'
import { tell, tellMissing } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { pageOf, usePagedList } from '@/widgets/lists'
import { withWait } from '@/widgets/wait'

/**
 * The templates of a line, the chosen one and the tasks of its timetable. `cover` may hold the screen while these come.
 * A page that was loaded anew goes on with the template chosen on this `screen`.
 */
export function useTimetable(screen: 'duties' | 'timetable', cover: <T>(work: Promise<T>) => Promise<T> = (work) => work) {
  const shared = useSharedState()
  let before: Id | undefined
  const KindList = shallowRef<readonly DepartureTemplate[]>([])
  const chosekindindex = shallowRef(0)
  const choseItem = computed(() => KindList.value[chosekindindex.value])
  watch(choseItem, (chosen) => void (shared.Schedule = { ...shared.Schedule, [screen + line_id]: chosen?.ID }))
  let line_id: Id = ''

  const ask = newestOnly()
  const tasks = usePagedList<DepartureTask>({
    more: 'never',
    emptyAtOnce: true,
    async load() {
      const isNewest = ask()
      if (!choseItem.value) {
        const kinds = await answered(atMost(30_000, ScheduleCommandClient.get_departure_time_kind({ line_id })))
        if (!isOk(kinds)) return { refused: describle(kinds) }
        if (isNewest()) {
          KindList.value = listOf(kinds.content.items)
          const at = KindList.value.findIndex(({ ID }) => sameId(ID, before))
          chosekindindex.value = Math.max(at, 0)
        }
      }
      if (!choseItem.value || !isNewest()) return { rows: [] }
      const asked = ScheduleCommandClient.get_departure_time_detail({ line_id, departurekind_id: choseItem.value.ID })
      return pageOf(await cover(answered(atMost(30_000, asked))), ({ items }) => items?.[0]?.departureTimeTaskModels)
    },
  })

  const showmeun = shallowRef(false)

  return {
    KindList,
    chosekindindex,
    choseItem,
    tasks,
    /** The menu of templates. */
    showmeun,
    /** Opens or closes the menu; without templates they are asked for again. */
    async choseKind() {
      if (KindList.value.length) showmeun.value = !showmeun.value
      else if (line_id && !(await withWait(tasks.reload()))) tellMissing(tasks.refused)
      else if (!KindList.value.length) tell('暂无数据')
    },
    /** Begins anew with a line and its first template. */
    begin(line: Id) {
      // Lines may share their templates: each has its own choice.
      before = line_id ? undefined : shared.Schedule[screen + line]
      line_id = line
      showmeun.value = false
      KindList.value = []
      chosekindindex.value = 0
      void tasks.reload()
    },
    selectItem(index: number) {
      showmeun.value = false
      const before = choseItem.value?.ID
      chosekindindex.value = index
      if (!sameId(choseItem.value?.ID, before)) void tasks.reload()
    },
  }
}
