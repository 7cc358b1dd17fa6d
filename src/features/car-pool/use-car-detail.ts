import { shallowRef } from 'vue'
import { useRoute } from 'vue-router'
import { CarPoolApi, type CarReservation, type CarUseRecord, type PoolCar } from '@/clients/erp/car-pool'
import type { Id } from '@/clients/erp/types'
import { describle, isOk, sameId } from '@/clients/reply'
import { signedInUser } from '@/clients/user'
import { leaveFlag, readFlag, takeFlag } from '@/shell/flags'
import { cameFrom } from '@/shell/hand-back'
import { onLateStore, useLeaving } from '@/shell/screen'
import { answeredOrTold, tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { withWait } from '@/widgets/wait'
import { carInHand, recordInHand, takeCar } from './car-in-hand'
import { isReservation, latestRecord } from './car-sections'

const FORMS = ['/BorrowCarApplication', '/carReturnForm']
/** What was done there may have changed the car. */
const CHANGING = [...FORMS, '/borrowCarDetail', '/carReturnDetail']

const asked = <Reply extends object>(call: Promise<Reply>) => withWait(answeredOrTold(call), 10_000)

/** A car, with the use or the reservation through which the user came to it. */
export function useCarDetail() {
  const { name, user_id, bus_id, object_id, id } = useRoute().query as Partial<Record<string, string>>
  const car = shallowRef<PoolCar>()
  const record = shallowRef<CarUseRecord>()
  const reservation = shallowRef<CarReservation>()
  /** Why there is nothing to show: the server's words when it refused, '' when it didn't answer; or there is no such thing. */
  const missing = shallowRef<{ refused?: string; words?: string }>()
  const { stillHere } = useLeaving()
  /** Opened from the pool: the car itself says who uses it. */
  const isPlain = shallowRef(name === '详情')
  /** The way here names the user until the login does. */
  const user = shallowRef<Id>(user_id ?? '')
  const known = signedInUser().then((found) => void (user.value = found?.basic_info.i_id ?? user.value))

  function lacks(why: { refused?: string; words?: string }): undefined {
    missing.value = why
    tell(why.refused ?? why.words ?? '')
  }
  async function askCar(carId: Id): Promise<PoolCar | undefined> {
    const query = { page_index: 1, page_size: 1, is_borrow: 2, id: Number(carId) } as const
    const reply = await asked(CarPoolApi['BusManage/GetByPage'](query))
    return isOk(reply) ? (reply.context?.[0] ?? lacks({ words: '暂无车辆信息' })) : lacks({ refused: describle(reply) })
  }
  function show(found: PoolCar | undefined): void {
    // By now the user may have another car before them.
    if (!found || !stillHere()) return
    takeCar(found)
    const inHand = record.value
    // A loan goes on with its car. Reservations are numbered by themselves.
    if (inHand && !isReservation(inHand) && sameId(found.record?.id, inHand.id)) record.value = { ...inHand, ...found.record }
    car.value = found
  }

  async function askReservation(reservationId: Id): Promise<CarReservation | undefined> {
    const reply = await asked(CarPoolApi['BusManage/GetBusRequestDetail']({ id: reservationId }))
    return isOk(reply) ? (reply.context ?? lacks({ words: '消息已被删除' })) : lacks({ refused: describle(reply) })
  }
  async function takeRecord(found: CarUseRecord | undefined): Promise<void> {
    record.value = found
    if (found && isReservation(found)) reservation.value = await askReservation(found.id)
  }

  /** The record that led here, as it stands now: a form may have ended it, or begun the next loan. */
  async function recordNow(carId: Id): Promise<CarUseRecord | undefined> {
    const [before, form] = [recordInHand(), cameFrom()]
    if (!FORMS.includes(form)) return before
    await known
    const reply = await asked(CarPoolApi['BusManage/GetUseRecord']({ user_id: user.value, bus_id: carId }))
    const { reserved, finished } = (isOk(reply) && reply.context) || {}
    const next = form === '/BorrowCarApplication' ? listOf(reserved).find((one) => !isReservation(one)) : undefined
    const isBefore = (one: CarUseRecord) => isReservation(one) === isReservation(before) && sameId(one.id, before?.id)
    return next ?? [...listOf(reserved), ...listOf(finished)].find(isBefore) ?? before
  }

  /** Something has changed the pool: the user's latest record of the car counts now. */
  async function reload(inHand: PoolCar): Promise<void> {
    isPlain.value = false
    await known
    const [reply, found] = await Promise.all([
      user.value ? asked(CarPoolApi['BusManage/GetUseRecord']({ user_id: user.value, bus_id: inHand.id })) : undefined,
      askCar(bus_id ?? inHand.id),
    ])
    leaveFlag('resh', '0')
    if (!isOk(reply)) tell(describle(reply))
    else if (found) void takeRecord(latestRecord(reply.context ?? {}, found, takeFlag('back') === '1'))
    show(found)
  }

  async function open(): Promise<void> {
    missing.value = undefined
    const inHand = carInHand()
    if (readFlag('resh') === '1' && inHand) return reload(inHand)
    if (name === '详情' && inHand) return show(CHANGING.includes(cameFrom()) ? await askCar(inHand.id) : inHand)
    if (name !== '记录') return
    if (object_id) {
      reservation.value = await askReservation(id ?? '')
      if (reservation.value) show(await askCar(reservation.value.bus_id))
    } else if (bus_id) {
      void takeRecord(await recordNow(bus_id))
      show(await askCar(bus_id))
    }
  }
  void open()
  onLateStore(async () => car.value && show(await askCar(car.value.id)))

  return { car, record, reservation, isPlain, user, missing, open }
}
