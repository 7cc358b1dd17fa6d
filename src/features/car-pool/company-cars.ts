import { type Ref, shallowRef } from 'vue'
import { CarPoolApi, type PoolCar } from '@/clients/erp/car-pool'
import { answered } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { describle, isOk, sameId } from '@/clients/reply'
import { untilItComes } from '@/shell/missing'
import { listOf } from '@/utils/list-of'
import { choice, type Field } from '@/widgets/fields'

/**
 * A car of the pool, chosen by its plate. The form keeps the car's id; `plate` is what a draft calls it, which shows until
 * the pool has come. `take` gets the chosen car. The pool isn't asked for while `isWanted` says no.
 */
export function companyCar(
  id: Ref<Id | null>,
  plate: () => string | undefined,
  take: (car: PoolCar) => void = () => {},
  isWanted = () => true,
): Field {
  const cars = shallowRef<readonly PoolCar[]>([])
  untilItComes(async () => {
    if (!isWanted()) return false
    const reply = await answered(CarPoolApi['BusManage/GetByPage']({ page_index: 1, page_size: 0 }))
    if (isOk(reply)) cars.value = listOf(reply.context)
    return isOk(reply) || describle(reply)
  })

  const plates = () => cars.value.map((car) => ({ id: car.id, name: car.code }))
  const chosen = (chosenId: Id) => {
    const car = cars.value.find((one) => sameId(one.id, chosenId))
    if (car) take(car)
  }
  return () => choice('车牌号', id, '请选择', plates, { stored: plate(), onConfirm: chosen })()
}
