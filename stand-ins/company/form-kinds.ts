/*
 * Holds one record per approval form, with the endpoints that submit, draft and read it, the way
 * its approval takes, and functions that work out the texts its screens show. `kind` builds the
 * records from short lines, and the small helpers above the list turn stored codes, ids and
 * amounts into names or capitals. Those helpers answer an empty text or list for a value they
 * don't find, so a half-filled form can still be shown. The tables after the list add rules for
 * single forms and point back to the records by `object_id`.
 */
import { spellAmount } from '../../src/utils/spell-amount.ts'
import { dictionary } from './dictionary.ts'
import type { Way } from './flows.ts'
import { staff } from './people.ts'
import { poolCarById } from './pool-cars.ts'
import { vehicleRecords } from './records.ts'

// biome-ignore lint/suspicious/noExplicitAny: forms have their own fields
type Form = Record<string, any>

/**
 * Records come out of `kind`, which sets neither `isFree` nor `agreed`. An entry that needs one of
 * these spreads the result of `kind` and adds it.
 */
export interface FormKind {
  /**
   * Key of the form in `decisiveAmounts` and `fieldRights`, and the value in `changeEndpoints`. A
   * number changed here must be changed in those tables too.
   */
  object_id: number
  name: string
  /** Endpoints, beginning with the service's part that holds them all. */
  submit: string
  /**
   * Second place of an endpoint list, for instance 'TripRecord/SaveDraft'.
   */
  draft: string
  /**
   * Third place of an endpoint list. Under the `set` style this is GetByUser, so the name alone
   * doesn't tell that it reads a draft.
   */
  readDraft: string
  /** Those that end in GetByPage answer a list. */
  look: string
  /**
   * Doesn't follow from the subject of the form: fuel, repair and upkeep of pool cars go by
   * 'finance', while borrowing and returning a car go by 'leave'.
   */
  way: Way
  /** Names of what the form holds as codes. */
  names?: (form: Form) => Form
  /** Needs no approval. */
  isFree?: (form: Form) => boolean
  /** What the service adds once the form has been agreed to. */
  agreed?: (id: number) => Form
}

/** The services name their endpoints after one of these patterns. */
const STYLES = {
  set: ['SetRecord', 'SetDraftRecord', 'GetByUser', 'GetByPage'],
  req: ['CreateOrUpdateReq', 'SaveDraft', 'LookDraft', 'LookDetail'],
  create: ['Create', 'SaveDraft', 'LookDraft', 'LookDetail'],
}

/**
 * `endpoints` is the key of a style or, for a service that fits none, its own list of four.
 * `names` stays undefined for a form without codes to spell out.
 */
function kind(
  object_id: number,
  name: string,
  service: string,
  endpoints: keyof typeof STYLES | string[],
  way: Way,
  names?: FormKind['names'],
): FormKind {
  // The order submit, draft, readDraft, look is fixed, as the places are taken apart by position.
  // With 'OaSealReq' and 'req' the first becomes 'OaSealReq/CreateOrUpdateReq' and the last
  // 'OaSealReq/LookDetail'. An empty entry still yields a text, such as 'VehicleCheck/', so it
  // can't be told by testing for an empty endpoint.
  const [submit, draft, readDraft, look] = (Array.isArray(endpoints) ? endpoints : STYLES[endpoints]).map((one) => `${service}/${one}`)
  // The cast keeps the compiler from noticing a list with fewer than four endpoints, so count them
  // when adding a form.
  return { object_id, name, submit, draft, readDraft, look, way, names } as FormKind
}

/**
 * Asks for a single code and takes the first answer. An unknown code gives an empty list, which
 * lets `named` and `atPlaces` go on without a check.
 */
const entries = (code: string) => dictionary([code])[0]?.dic_details ?? []
/**
 * Looks an entry up by its own id, unlike `atPlaces`, which counts positions from 1. Both ids are
 * compared as text, so 2 and "2" find the same entry.
 */
const named = (code: string, id: unknown) => entries(code).find(({ i_id }) => String(i_id) === String(id))?.c_name ?? ''
/** "1,3" → the names at these places. */
const atPlaces = (code: string, places: string) =>
  places
    .split(',')
    .filter(Boolean)
    .map((place) => entries(code)[Number(place) - 1]?.c_name)
    .join()

/**
 * Takes numbers as well as numeric text. Zero, a missing amount and text that isn't a number all
 * give an empty text and never reach `spellAmount`.
 */
const capitals = (amount: unknown) => (Number(amount) ? spellAmount(Number(amount)) : '')
/** Persons whom a form names by their ids, each with the department in which they are found. */
const personInfos = (ids: unknown[] = []) =>
  ids.flatMap((id) => {
    // Compared as text, because ids may arrive as numbers or as strings.
    const person = staff.find((one) => String(one.id) === String(id))
    // An unknown id adds nothing, so the result can be shorter than the list of ids. Order and
    // duplicates are kept.
    return person ? [{ user_id: person.id, dep_id: person.deptId, user_name: person.name }] : []
  })
/**
 * A missing list gives an empty text through the default in `personInfos`. That default doesn't
 * cover null. A form with one person wraps the id in a list, as 工会合同审批 does with `handle_user`.
 */
const personNames = (ids?: unknown[]) =>
  personInfos(ids)
    .map(({ user_name }) => user_name)
    .join('、')

/**
 * Shared by the three forms on fuel, repair and upkeep. A car that isn't found gives an empty
 * code.
 */
const carNames = ({ bus_id }: Form) => ({ code: poolCarById(bus_id)?.code ?? '' })

/**
 * Needs an exact 0. An unknown car yields undefined, which isn't 0, so its form still goes through
 * approval.
 */
const isFree = ({ bus_id }: Form) => poolCarById(bus_id)?.is_audit === 0

/**
 * Indexed by the stored half of the day: 1 gives the morning, 2 the afternoon, 0 nothing. The
 * leading space lets the text be put straight after a date.
 */
const HALVES = ['', ' 上午', ' 下午']
/**
 * Place 0 is empty because the stored numbers count from 1, so a new way belongs at the end.
 */
const WAYS = ['', '自驾出行', '铁路出行', '飞机出行', '汽车大巴出行']
/**
 * `way_ids` [2, 3] gives '铁路出行、飞机出行' and a `duration` of 2 gives '2天'. The dates keep their names
 * but are cut to their first ten characters, which drops a time of day behind them; an empty date
 * becomes null.
 */
const tripTexts = ({ way_ids, duration, start_date, end_date, start_time, end_time }: Form) => ({
  str_ways: (way_ids ?? []).map((way: number) => WAYS[way]).join('、'),
  str_duration: `${duration}天`,
  start_date: start_date ? start_date.slice(0, 10) : null,
  end_date: end_date ? end_date.slice(0, 10) : null,
  str_start_time: HALVES[start_time],
  str_end_time: HALVES[end_time],
})

/** Every approval form that the ERP service stores: one line each. */
export const formKinds: FormKind[] = [
  kind(1000, '请假单', 'RestManage', ['SetRecord', 'SetDraft', 'GetByUser', 'GetByPage'], 'leave'),
  kind(1010, '加班单', 'OaWorkOvertime', 'req', 'leave', ({ fee, totalAmount = fee }) => ({ fee: totalAmount })),
  kind(1060, '出差单', 'TripRecord', ['Create', 'SaveDraft', 'GetByUser', 'LookDetail'], 'leave', tripTexts),
  kind(1190, '公出', 'OaOfficeTravel', 'set', 'leave'),

  kind(1070, '工作处理单', 'WorkDeal', ['Create', 'SaveDraft', 'GetDraftByUser', 'LookDetail'], 'office'),
  kind(1080, '用印申请单', 'OaSealReq', 'req', 'office', ({ event_importance, type }) => ({
    event_importance_name: named('oa_event_importance_info', event_importance),
    type_name: atPlaces('oa-seal-type', type ?? ''),
  })),
  kind(1180, '人事档案借阅单', 'OaFormArchivesBorrow', 'set', 'office', ({ borrow_type, obj_ids }) => ({
    type_name: named('method_borrowing', borrow_type),
    user_Infos: personInfos(obj_ids),
    obj_names: personNames(obj_ids),
  })),
  kind(1150, '档案借阅单', 'OaFormBorrow', 'set', 'office'),
  kind(1140, '合同审批', 'OaFormContract', 'set', 'office', ({ contract_type, contract_fee }) => ({
    type_name: ['', '常规合同', '重大合同'][contract_type] ?? '',
    fee_upper: capitals(contract_fee),
  })),
  kind(1090, '项目业务审批单', 'OaProjectReq', 'req', 'office'),
  kind(1170, '企业证照借用', 'OaFormCertificate', 'set', 'office', ({ leave, borrow_type }) => ({
    leave_name: ['', '一般事项', '重大事项'][leave] ?? '',
    type_name: ['', '复印', '外带'][borrow_type] ?? '',
  })),
  kind(1160, '新闻信息单', 'OaFormNews', 'req', 'office', ({ type }) => ({
    type_name: ['', '常规类信息', '经营类信息', '人事类信息'][type] ?? '',
  })),

  kind(1100, '报销单', 'Reimbursement', 'set', 'finance', ({ fee }) => ({ fee_upper: capitals(fee) })),
  kind(1130, '业务招待单', 'OaFormEntertain', 'set', 'finance', ({ type, entertain_ids }) => ({
    type_name: named('reception_type', type),
    user_Infos: personInfos(entertain_ids),
    entertain_names: personNames(entertain_ids),
  })),
  kind(1210, '费用支出', 'OaFormFee', ['CreateOrUpdate', 'SaveDraft', 'LookDraft', 'LookDetail'], 'finance'),
  kind(1240, '预支款申请', 'OaFormAdvanceFee', 'create', 'finance'),
  kind(1220, '公车加油申请', 'OaFormOilReq', 'set', 'finance', carNames),
  kind(1230, '公车维修申请', 'OaFormRepairReq', 'set', 'finance', carNames),
  kind(1260, '公车保养申请', 'OaFormBusMaintain', 'create', 'finance', carNames),

  kind(1200, '工会工作处理单', 'OaTradeWork', 'req', 'union'),
  kind(1110, '工会议案', 'OaTradeBill', 'req', 'union'),
  kind(1120, '党委会议案', 'OaPartyBill', 'req', 'union'),
  kind(1380, '工会会议纪要', 'TradeWorkSummary', 'set', 'union'),
  {
    ...kind(1370, '工会合同审批', 'TradeContract', 'set', 'union', ({ handle_user }) => ({ handle_name: personNames([handle_user]) })),
    // Derived from the id alone, so the same contract gets the same code each time: id 57 gives
    // 'GH-57'.
    agreed: (id) => ({ contract_code: `GH-${id}` }),
  },
  kind(1390, '工会领款单', 'TradeDrawMoney', 'set', 'union', ({ draw_fee }) => ({ fee_upper: capitals(draw_fee) })),
  kind(1360, '工会报销单', 'TradeReimbursement', 'set', 'union', ({ detail_create }) => ({ details: detail_create })),

  kind(1050, '车辆例检', 'VehicleCheck', ['Add', '', '', 'GetById'], 'leave', ({ driver_id, vehicle_id }) => ({
    driver_name: personNames([driver_id]),
    vehicle_name: vehicleRecords().find(({ id }) => String(id) === String(vehicle_id))?.lp_num ?? '',
  })),
  { ...kind(20, '借车申请单', 'BusManage', ['CreateBorrow', 'SaveBorrowDraft', 'LookBorrowDraft', 'LookBorrowDetail'], 'leave'), isFree },
  { ...kind(21, '还车申请单', 'BusManage', ['CreateBack', 'SaveBackDraft', 'LookBackDraft', 'LookBackDetail'], 'leave'), isFree },
  kind(
    1340,
    '公车预约',
    'BusManage',
    ['CreateBusRequest', 'SaveBusRequestDraft', 'GetBusRequestDraftByUser', 'GetBusRequestDetail'],
    'leave',
  ),
]

/** Forms whose amount decides who must approve. Their screens ask for the way again when it changes. */
export const decisiveAmounts: Record<number, string> = {
  1210: 'fee_lower',
  1230: 'repair_total_fee',
  1260: 'total_fee_lower',
  1360: 'total_fee',
}

/** What the approver of an open step may do with fields of a form: 1 read, 2 change, 3 not see. */
export const fieldRights: Record<number, Record<string, 1 | 2 | 3>> = {
  1090: { fee: 2 },
  1100: { fee: 2 },
  1110: { bill_name: 2 },
  1120: { party_name: 2 },
  1130: { entertain_date: 2, type: 2, entertain_address: 2, entertain_ids: 2, fee: 2 },
  1140: { contract_title: 2, contract_fee: 2 },
  1370: { contract_title: 2, contract_fee: 2 },
  1380: { work_title: 2 },
  1390: { contract_fee: 3 },
}

/** Endpoints that only take changes; some forms take them through their submit. */
export const changeEndpoints: Record<string, number> = {
  'Reimbursement/UpdateFee': 1100,
  'OaFormContract/UpdateContract': 1140,
  'OaFormEntertain/UpdateEntertain': 1130,
  'TradeContract/UpdateContract': 1370,
  'TradeWorkSummary/EditRecord': 1380,
}
