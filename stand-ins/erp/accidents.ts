/*
 * Keeps accidents and their attached files: they are listed, added, corrected, removed and summed
 * up. Both lists are imported and changed in place, so each module that holds them sees the same
 * state. A file belongs to its accident through i_main_id. The list and the summary share one
 * filter, and entries of either kind are removed through take.
 */
import { type Answers, page, Refusal } from '../answers.ts'
import { type Accident, type Attachment, accidents as all, attachments, named } from '../company/accidents.ts'

type Ids = unknown[] | null | undefined
/**
 * No ids at all, whether null or an empty list, means no restriction rather than no match.
 */
const has = (ids: Ids, id: unknown) => !ids?.length || ids.map(String).includes(String(id))

/** Takes what the ids name out of a list. */
function take<T extends { i_id: number }>(list: T[], ids: unknown[]): void {
  // Entries are cut out of the given array itself, because others share it. The position is looked
  // up anew for each id, as each cut shifts those behind it, and an unknown id is skipped.
  for (const id of ids) {
    const at = list.findIndex(({ i_id }) => String(i_id) === String(id))
    if (at >= 0) list.splice(at, 1)
  }
}
/**
 * One more than the highest id: 1, 2 and 5 give 6, and an empty list gives 1.
 */
const nextId = (list: readonly { i_id: number }[]) => Math.max(0, ...list.map(({ i_id }) => i_id)) + 1

interface Wanted {
  i_id?: unknown
  begin?: string
  end?: string
  i_vehicle_id?: Ids
  i_driver_id?: Ids
  i_accident_duty?: Ids
}
/**
 * Dates are compared as text, which works when the year comes first; the default end '9' sorts
 * after the years in use. An end of ten characters is a bare day and is stretched to its last
 * second, so 2024-05-31 still takes in 2024-05-31 14:20:00.
 */
const found = ({ i_id, begin = '', end = '9', i_vehicle_id, i_driver_id, i_accident_duty }: Wanted) =>
  all
    .filter((one) => !i_id || String(one.i_id) === String(i_id))
    .filter(({ d_accident_date: date }) => date >= begin && date <= (end.length === 10 ? `${end} 23:59:59` : end))
    .filter((one) => has(i_vehicle_id, one.i_vehicle_id) && has(i_driver_id, one.i_driver_id) && has(i_accident_duty, one.i_accident_duty))

function addFiles(i_main_id: number, files: Partial<Attachment>[]): void {
  for (const { c_path = '', c_name = '' } of files) attachments.push({ i_id: nextId(attachments), i_main_id, i_type: 1, c_path, c_name })
}

/** Accidents and their files. */
export const accidents: Answers = {
  'AccidentManage/List': ({ data }) =>
    page(
      found(data)
        .sort((a, b) => b.i_id - a.i_id)
        .map(named),
      data,
    ),
  'AccidentManage/AddAccident': ({ data }) => {
    // The id and the files are split off so that Object.assign below cannot overwrite the id or
    // store the files on the accident.
    const { i_id, accident_datas, ...own } = data.context
    if (!own.i_vehicle_id) throw new Refusal('请选择车辆')
    const before = all.find((one) => String(one.i_id) === String(i_id))
    if (i_id && !before) throw new Refusal('事故记录不存在')
    const accident = before ?? ({ state: '1', check_state: 0, i_id: nextId(all) } as Accident)
    Object.assign(accident, own)
    if (!before) all.push(accident)
    // Without accident_datas the files stay as they are. With it, even as an empty list, the old
    // files are all replaced; their ids are gathered in a new array before take starts cutting.
    if (!accident_datas) return
    take(
      attachments,
      attachments.filter(({ i_main_id }) => i_main_id === accident.i_id).map((one) => one.i_id),
    )
    addFiles(accident.i_id, accident_datas)
  },
  'AccidentManage/AddAccidentData': ({ data }) => addFiles(Number(data.context.i_main_id), [data.context]),
  'AccidentManage/BatchDeleteData': ({ data }) => take(attachments, data.context),
  'AccidentManage/QueryAccidentData': ({ data }) => attachments.filter(({ i_main_id }) => String(i_main_id) === String(data.id)),
  'AccidentManage/BatchDelete': ({ data }) => take(all, data.context),
  // A void one is kept, but no list shows it.
  'AccidentManage/InvalidAccident': ({ data }) => take(all, data.context),
  'AccidentAnalysis/GetAccidentSummary': ({ data }) => {
    const { vehicle_ids, driver_id, accident_dutys, ...period } = data
    const rows = found({ ...period, i_vehicle_id: vehicle_ids, i_driver_id: driver_id ? [driver_id] : [], i_accident_duty: accident_dutys })
    const free = rows.filter(({ i_accident_duty }) => String(i_accident_duty) === '5').length
    // Fees are added in hundredths because decimals don't add up exactly: 0.1 and 0.2 become 10 +
    // 20, which gives 0.3. A fee that is no number counts as 0.
    const loss = rows.reduce((sum, { n_loss_fee }) => sum + Math.round(100 * (Number(n_loss_fee) || 0)), 0) / 100
    // The entries carry no names, so their order must be kept: all accidents, those without duty
    // 5, those with it, two zeros, and the loss.
    return [rows.length, rows.length - free, free, 0, 0, loss].map((count) => ({ count }))
  },
}
