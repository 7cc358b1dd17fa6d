import { type Ref, shallowRef } from 'vue'
import type { PoolCar } from '@/clients/erp/car-pool'
import type { Id } from '@/clients/erp/types'
import { sameId } from '@/clients/reply'
import type { Field } from '@/widgets/fields'
import { carInHand, takeCar } from './car-in-hand'
import { companyCar } from './company-cars'

/** Whole minutes on offer. */
export const WHEEL = { seconds: 'sent', opensAtValue: true, min: new Date(2022, 1, 1), max: new Date(2030, 1, 1) } as const

/** A draft's moment. One without a time of day has to be chosen again; none leaves the form as it begins. */
export const momentOf = (drafted: string | undefined, begun: string): string => (drafted ? (drafted.length < 16 ? '' : drafted) : begun)

/** One chosen by its plate, in this form or an earlier one, can be changed for another. */
type FormCar = PoolCar & { isChosen?: true }

const standOf = (car?: PoolCar) => car && [car.id, car.name, car.code, car.last_mile, car.last_position, car.is_audit].join()

/** The car that a form is about: the one in hand, or one chosen by its plate where the form was opened without. */
export function useCarOfForm(bus_id: Ref<Id | null>, plate: () => string | undefined, take: (car: PoolCar) => void) {
  const car = shallowRef<FormCar | undefined>(carInHand())
  const isGiven = () => !!car.value && !car.value.isChosen
  const chosen = (next: PoolCar) => {
    if (sameId(next.id, car.value?.id)) return
    car.value = { ...next, isChosen: true }
    // The list of its reservations opens for the car in hand.
    takeCar(car.value)
    take(next)
  }
  const choose = companyCar(bus_id, plate, chosen, () => !isGiven())
  return {
    /** Some cars are lent without it. */
    needsApproval: (): boolean => Number(car.value?.is_audit ?? 1) === 1,
    /** The car as the form shows it: another one, or the same after a journey, is a new form. */
    subject(): string | undefined {
      const next = carInHand()
      if (!next || (!isGiven() && standOf(next) === standOf(car.value))) return undefined
      car.value = next
      return standOf(next)
    },
    /** The next form is about the same car, whichever is in hand when the answer comes: another form may be open for that one. */
    own: (): PoolCar | undefined => car.value,
    /** `given` shows the plate of a car in hand. */
    plateField:
      (given?: Field): Field =>
      () =>
        isGiven() ? given?.() : choose(),
  }
}
