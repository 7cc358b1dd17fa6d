import { computed, shallowRef } from 'vue'
import { type DepartureTask, type DepartureTemplate, ScheduleCommandClient } from '@/clients/dispatch/schedule'
import { answered, atMost } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { describle, isOk, sameId } from '@/clients/reply'
import { newestOnly } from '@/shell/latest'
import { tell, tellMissing } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { pageOf, usePagedList } from '@/widgets/lists'
import { withWait } from '@/widgets/wait'

/** The templates of a line, the chosen one and the tasks of its timetable. `cover` may hold the screen while these come. */
export function useTimetable(cover: <T>(work: Promise<T>) => Promise<T> = (work) => work) {
  const KindList = shallowRef<readonly DepartureTemplate[]>([])
  const chosekindindex = shallowRef(0)
  const choseItem = computed(() => KindList.value[chosekindindex.value])
  let line_id: Id = ''
  let first: Id | undefined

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
          const all = listOf(kinds.content.items)
          chosekindindex.value = Math.max(
            0,
            all.findIndex(({ ID }) => sameId(ID, first)),
          )
          KindList.value = all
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
    /** Begins anew with a line and the template named, else its first. */
    begin(line: Id, kind?: Id) {
      line_id = line
      first = kind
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
