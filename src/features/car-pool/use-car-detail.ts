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
import { withWait } from '@/widgets/wait'
import { carInHand, recordInHand, takeCar, takeRecord } from './car-in-hand'
import { isReservation, latestRecord, recordAfterForm } from './car-sections'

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
  async function showRecord(found: CarUseRecord | undefined): Promise<void> {
    record.value = found
    // The next form, or the page loaded anew, goes on from this one. By now the user may have another record before them.
    if (found && stillHere()) takeRecord(found)
    reservation.value = found && isReservation(found) ? await askReservation(found.id) : undefined
  }

  /** The user's uses and reservations of one car. */
  async function askRecords(carId: Id) {
    await known
    return user.value ? asked(CarPoolApi['BusManage/GetUseRecord']({ user_id: user.value, bus_id: carId })) : undefined
  }
  /** The record that led here; after a form the one that it has begun or ended. */
  async function recordNow(carId: Id): Promise<CarUseRecord | undefined> {
    const before = recordInHand()
    if (!FORMS.includes(cameFrom())) return before
    const reply = await askRecords(carId)
    return isOk(reply) ? recordAfterForm(reply.context ?? {}, before) : before
  }

  /** Something has changed the pool: the user's latest record of the car counts now. */
  async function reload(inHand: PoolCar): Promise<void> {
    isPlain.value = false
    const [reply, found] = await Promise.all([askRecords(inHand.id), askCar(bus_id ?? inHand.id)])
    leaveFlag('resh', '0')
    if (!isOk(reply)) tell(describle(reply))
    else if (found) void showRecord(latestRecord(reply.context ?? {}, found, takeFlag('back') === '1'))
    show(found)
  }

  async function open(hasChanged = CHANGING.includes(cameFrom())): Promise<void> {
    missing.value = undefined
    const inHand = carInHand()
    if (readFlag('resh') === '1' && inHand) return reload(inHand)
    if (name === '详情' && inHand) return show(hasChanged ? await askCar(inHand.id) : inHand)
    if (name !== '记录') return
    if (object_id) {
      reservation.value = await askReservation(id ?? '')
      if (reservation.value) show(await askCar(reservation.value.bus_id))
    } else if (bus_id) {
      void showRecord(await recordNow(bus_id))
      show(await askCar(bus_id))
    }
  }
  void open()
  onLateStore(() => void open(true))

  return { car, record, reservation, isPlain, user, missing, open }
}
