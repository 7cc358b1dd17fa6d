import { DispatchCommandClient } from '@/clients/dispatch/dispatch'
import type { DispatchTripRecord } from '@/clients/dispatch/records'
import { answeredOrTold } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { pageOf } from '@/widgets/lists'
import { crossingFacts } from '../shift-management/trips/trip-facts'
import type { TripForm } from '../shift-management/trips/trip-form'

/** The pages of one trip, by title, with their icons. */
export const TRIP_PAGES = { 班次编辑: 'edit', 过站明细: 'station', 变更日志: 'history', 短信记录: 'message' }
export type TripPage = keyof typeof TRIP_PAGES

/** What was typed into a trip's form, kept while its messages are read. It belongs to this trip alone. */
export interface TripEditSnapshot {
  id: string
  sysMesage: string
  form: TripForm
}

type Facts = [label: string, value: string][]
const factsBy = (labels: Record<string, string>) => (row: Record<string, string>) =>
  Object.entries(labels).map(([field, label]): Facts[number] => [label, row[field] ?? ''])

const CHANGE = { c_modifier: '变更人', ModiDate: '变更日期', LineName: '原路线', i_taskid: '原任务号', Modify_Info: '变更内容' }
const MESSAGE = { VEH_NO_CODE: '车牌号', I_SMSSRTYPE: '发送结果', DT_SMSSRDATETIME: '发送时间', C_SMSSRNR: '发送内容' }

const drivenBy = ({ VehicleId, ATimeSD, ATimeAD }: DispatchTripRecord) => ({
  vehicle_id: VehicleId,
  begin_time: ATimeSD,
  end_time: ATimeAD,
})

/** The records that each page reads, one list of facts for each. */
export const TRIP_RECORDS = {
  async 过站明细(trip: DispatchTripRecord) {
    if (!trip.VehicleId) return { rows: [] }
    const asked = DispatchCommandClient.get_station_crossing_info({ ...drivenBy(trip), page_index: '1', page_size: '100' })
    return pageOf(await answeredOrTold(asked), ({ items }) => listOf(items).map((row): Facts => crossingFacts(row, 'corrected')))
  },
  async 变更日志({ AId: id }: DispatchTripRecord) {
    const asked = DispatchCommandClient.get_dispatch_record_modify({ id })
    return pageOf(await answeredOrTold(asked), ({ items }) => listOf(items).map(factsBy(CHANGE)))
  },
  async 短信记录(trip: DispatchTripRecord) {
    if (!trip.VehicleId) return { rows: [] }
    const asked = DispatchCommandClient.get_send_record_info(drivenBy(trip))
    return pageOf(await answeredOrTold(asked), ({ items }) => listOf(items).map(factsBy(MESSAGE)))
  },
}
