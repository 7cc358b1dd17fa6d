/*
 * Works out who has which company car and guards the forms that borrow, return or reserve one. No
 * car state is stored here: loans joins the fixed early uses with the borrow and return forms at
 * every call, and the car states, use records and checks are all derived from that. A change in a
 * form's approval therefore shows on the next request. carPool answers lists and details, while
 * withCars wraps form answers of the same name to check the car first or add fields to the record.
 */
import { type Answers, type Ask, Refusal } from '../answers.ts'
import { type CompanyCar, poolCarById, poolCars } from '../company/pool-cars.ts'
import { type Form, forms, recordsOf } from './forms.ts'

const [BORROW, RETURN, RESERVE] = [20, 21, 1340]

/** Cars that went out before the first visit; the last one is still away. */
const EARLIER: [bus: number, who: [number, string], out: string, due: string, purpose: string, to: string, back?: [string, number]][] = [
  [501, [1001, '王建国'], '2024-05-13 08:30:00', '2024-05-13 17:00:00', '报送年检材料', '市交通运输局', ['2024-05-13 16:20:00', 68_420]],
  [505, [1003, '张伟'], '2024-05-21 09:00:00', '2024-05-21 12:00:00', '线路踏勘', '东站', ['2024-05-21 11:45:00', 55_018]],
  [502, [1001, '王建国'], '2024-06-03 08:00:00', '2024-06-05 18:00:00', '接待来访单位', '高铁站'],
]

interface Loan {
  id: number
  bus_id: number
  borrow: Form
  back?: Form
}
/**
 * A use ends when its borrowing is refused or taken back (3, 4) or its return is approved (2). A
 * refused return leaves the use running.
 */
const isOver = ({ borrow, back }: Loan) => [3, 4].includes(borrow.state) || back?.state === 2
/**
 * A borrowing that still waits for approval is neither over nor out.
 */
const isOut = (loan: Loan) => loan.borrow.state === 2 && !isOver(loan)

/** Every use of a car, from its request to its return, as the approvals stand now. */
function loans(): Loan[] {
  const all: Loan[] = EARLIER.map(([bus_id, [borrow_id, borrow_name], borrow_time, expect_back_time, purpose, to_address, back], at) => ({
    id: at + 1,
    bus_id,
    borrow: { borrow_id, borrow_name, borrow_time, expect_back_time, purpose, from_address: '总公司', to_address, state: 2 },
    back: back && {
      back_id: borrow_id,
      back_name: borrow_name,
      back_time: back[0],
      back_mile: back[1],
      back_position: '总公司停车场',
      state: 2,
    },
  }))
  for (const borrow of recordsOf(BORROW)) all.push({ id: borrow.id, bus_id: Number(borrow.bus_id), borrow })
  // A return names only its car, so it joins the last approved borrowing of that car in the list
  // with a smaller id: with loans 10 and 14 in that order, return 16 goes to 14. This relies on
  // ids growing with time. A later return replaces one that is pending or refused, but not one
  // already approved.
  for (const back of recordsOf(RETURN)) {
    const loan = all.filter((one) => one.bus_id === Number(back.bus_id) && one.id < back.id && one.borrow.state === 2).pop()
    // A return that was taken back never was.
    if (loan && back.state !== 4 && loan.back?.state !== 2) loan.back = back
  }
  return all
}

const STAGES = ['', '借车审批中', '借车通过', '借车拒绝', '还车审批中', '还车通过', '还车拒绝', '撤销借车']
/**
 * The result is an index into STAGES. A return adds 3 to its own state, so its states 1 to 3
 * become 4 to 6; a borrowing taken back has state 4 and must move to 7, as 4 already belongs to a
 * pending return.
 */
const stageOf = ({ borrow, back }: Loan) => (back ? back.state + 3 : borrow.state === 4 ? 7 : borrow.state)

function stateOf(car: CompanyCar) {
  const own = loans().filter(({ bus_id }) => bus_id === car.id)
  const running = own.filter((loan) => !isOver(loan)).pop()
  const last = own.filter(({ back }) => back?.state === 2).pop()?.back
  // Only returns made by a form have an id. The early ones built in loans have none, so after them
  // the car keeps its own mileage and position.
  const moved = last?.id && { last_mile: Number(last.back_mile), last_position: last.back_position }
  // Stages 1 and 4 wait for a decision on the borrowing or the return. Any other running stage,
  // such as 6 after a refused return, counts as lent.
  const asked = running && [1, 4].includes(stageOf(running))
  const [state, state_name] = asked ? [2, '审批中'] : running ? [1, '已借出'] : [0, '空闲']
  // A reservation below state 3 is pending or granted, which is why the names further down need
  // entries only for 1 and 2.
  const reserved = recordsOf(RESERVE).find((one) => Number(one.bus_id) === car.id && one.state < 3)
  return {
    ...car,
    ...moved,
    state,
    state_name,
    use_state_name: '',
    ...(reserved && { request_state: reserved.state, request_state_name: ['', '预约审批中', '已预约'][reserved.state] }),
    ...(running && {
      state_child: stageOf(running),
      user_name: running.borrow.borrow_name,
      borrow_time: running.borrow.borrow_time,
      expect_back_time: running.borrow.expect_back_time,
    }),
    ...(!running && last && { back_name: last.back_name, back_time: last.back_time, back_mile: last.back_mile }),
    running,
  }
}

function useRecord(loan: Loan) {
  // running is taken out so that the raw loan doesn't end up in the answer. The loan's own fields
  // are spread after car, because id, borrow_time and state_child in car speak of the car and its
  // current use, which may be a different loan.
  const { running: _, ...car } = stateOf(poolCarById(loan.bus_id) as CompanyCar)
  const { borrow, back } = loan
  const stage = stageOf(loan)
  return {
    ...car,
    ...Object.fromEntries(
      ['borrow_id', 'borrow_name', 'borrow_time', 'expect_back_time', 'purpose', 'from_address', 'to_address'].map((key) => [
        key,
        borrow[key],
      ]),
    ),
    ...Object.fromEntries(['back_id', 'back_name', 'back_time', 'back_mile', 'back_position'].map((key) => [key, back?.[key] ?? ''])),
    id: loan.id,
    bus_id: loan.bus_id,
    borrow_flow_id: borrow.flow_id ?? '',
    borrow_flow_code: borrow.flow_code ?? '',
    back_flow_id: back?.flow_id ?? '',
    back_flow_code: back?.flow_code ?? '',
    request_state: 0,
    request_state_name: '',
    state_child: stage,
    state_child_name: STAGES[stage],
  }
}
const carAnswer = (car: CompanyCar) => {
  const { running, ...state } = stateOf(car)
  return { ...state, record: running ? useRecord(running) : null }
}

const reservationRecord = (one: Form) => {
  const { running: _, ...car } = stateOf(poolCarById(one.bus_id) as CompanyCar)
  return { ...car, ...reservation(one), id: one.id, request_state: one.state, request_state_name: `预约${one.state_name}` }
}
const reservation = (one: Form) => ({ ...one, str_state: one.state_name })

/** Company cars and who uses them. */
export const carPool: Answers = {
  'BusManage/GetByPage': ({ data: { id, page_index, page_size } }) => {
    const found = poolCars.filter((car) => !id || car.id === Number(id))
    // Without a page_size the whole list goes out and first isn't used, even if it is NaN.
    const first = (page_index - 1) * page_size
    return (page_size ? found.slice(first, first + page_size) : found).map(carAnswer)
  },
  'BusManage/GetUseRecord': ({ data: { bus_id }, person }) => {
    const own = (one: Form) => !bus_id || Number(one.bus_id) === Number(bus_id)
    // Both the borrower and the one who returned the car see the use. A loan without a return
    // gives NaN here, which can't match the 0 used when there is no person.
    const mine = loans().filter((loan) => own(loan) && [loan.borrow.borrow_id, loan.back?.back_id].map(Number).includes(person?.id ?? 0))
    // Reservations for cars outside the pool are dropped, since reservationRecord hands the car to
    // stateOf, which can't work with undefined.
    const asked = recordsOf(RESERVE, person?.id ?? 0).filter((one) => own(one) && poolCarById(one.bus_id))
    const newest = [...mine].reverse()
    return {
      reserved: [
        ...newest.filter((loan) => !isOver(loan)).map(useRecord),
        ...asked.filter(({ state }) => state < 3).map(reservationRecord),
      ],
      finished: [...newest.filter(isOver).map(useRecord), ...asked.filter(({ state }) => state > 2).map(reservationRecord)],
    }
  },
  'BusManage/Detail': ({ data: { id } }) => {
    // Either id leads to the use: that of the loan or that of its return form.
    const found = loans().find((loan) => [loan.id, loan.back?.id].map(String).includes(String(id)))
    if (!found) throw new Refusal('借车记录不存在')
    return useRecord(found)
  },
  'BusManage/GetBusRequest': ({ data: { bus_id } }) =>
    recordsOf(RESERVE)
      .filter((one) => String(one.bus_id) === String(bus_id))
      .map(reservation),
  'BusManage/CancelBusRequest': () => null,
}

/** The form's own answer, once the car allows it. */
const ifCar = (name: string, refuse: (car: CompanyCar, form: Form) => string | false | undefined) => (ask: Ask) => {
  const { form_data } = ask.data.context
  const car = poolCarById(form_data.bus_id)
  // An unknown car is refused before refuse runs, so the checks can rely on having one. Any falsy
  // result from them means consent, and the form's own answer follows.
  const refusal = car ? refuse(car, form_data) : '请选择车辆'
  if (refusal) throw new Refusal(refusal)
  return forms[name]?.(ask)
}
const look = (name: string, change: (record: Form) => Form) => (ask: Ask) => change(forms[name]?.(ask) as Form)

/** The forms of the pool know their car. */
export const withCars: Answers = {
  'BusManage/CreateBorrow': ifCar('BusManage/CreateBorrow', (car) => {
    const { state, state_name } = stateOf(car)
    // For a free car the last part is false, which ifCar takes as consent.
    return car.bus_state === 3 ? `车辆${car.bus_state_name}` : state !== 0 && `车辆${state_name}`
  }),
  'BusManage/CreateBack': ifCar('BusManage/CreateBack', (car, { back_mile }) => {
    const { running, last_mile } = stateOf(car)
    // The borrowing must be approved and no return may be waiting for a decision. After a refused
    // return, state 3, another attempt is let through.
    if (!running || !isOut(running) || running.back?.state === 1) return '车辆未借出或正在还车'
    // An equal mileage passes. last_mile comes from the car's latest approved return form, or else
    // from the car itself.
    return Number(back_mile) < last_mile && '还车里程不能小于出车里程'
  }),
  'BusManage/CreateBusRequest': ifCar('BusManage/CreateBusRequest', () => undefined),
  'BusManage/LookBorrowDetail': look('BusManage/LookBorrowDetail', (one) => ({
    ...one,
    borrow_flow_id: one.flow_id,
    borrow_flow_code: one.flow_code,
  })),
  'BusManage/LookBackDetail': (ask) => {
    // The record of a car's use is named by its loan.
    const id = loans().find((loan) => String(loan.id) === String(ask.data.id))?.back?.id ?? ask.data.id
    // If the given id named a loan with a return, id is now that return's; otherwise it goes on
    // unchanged, as it may already be the id of a return form.
    const one = forms['BusManage/LookBackDetail']?.({ ...ask, data: { id } }) as Form
    return { ...one, back_flow_id: one.flow_id, back_flow_code: one.flow_code }
  },
  // A message stays longer than the reservation that it is about.
  'BusManage/GetBusRequestDetail': (ask) =>
    recordsOf(RESERVE).some(({ id }) => String(id) === String(ask.data.id))
      ? look('BusManage/GetBusRequestDetail', reservation)(ask)
      : null,
}
