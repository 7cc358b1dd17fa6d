import { h, type Ref } from 'vue'
import type { LinkItem } from '@/clients/erp/forms/form-endpoints'
import type { Id } from '@/clients/erp/types'
import { takeBack } from '@/shell/hand-back'
import { openScreen } from '@/shell/navigation'
import { onShow } from '@/shell/screen'
import { listOf } from '@/utils/list-of'
import { type Field, tapped } from '@/widgets/fields'
import type { DetailRow } from '../detail/detail-form'

/** A work order that a form names. */
interface LinkedOrder {
  work_deal_id: Id
  flow_code: string
}

/** Work orders chosen on a list of their own: what is ticked there takes the place of the present ones. */
export function linkField(label: string, links: Ref<LinkedOrder[]>, objectId: number): Field {
  onShow(() => {
    const chosen = takeBack<LinkItem[]>('linkItemInfo')
    if (chosen) links.value = chosen.map(({ id, flow_code }) => ({ work_deal_id: id, flow_code }))
  })
  const codes = () => links.value.map(({ flow_code }) => flow_code).join(', ')
  return tapped(label, codes, '请选择', () => void openScreen('/linkFormRecordList', { objectId }), false)
}

/** The same in a record; a tap on a code opens that order. No row where there are none. */
export function linkRow(label: string, links: readonly LinkedOrder[] | null, path: string): DetailRow | undefined {
  const buttons = listOf(links).map(({ work_deal_id: detail_id, flow_code }) =>
    h('button', { type: 'button', class: 'ui-more', onClick: () => void openScreen(path, { detaile: { detail_id } }) }, flow_code),
  )
  return buttons.length ? [label, buttons] : undefined
}
