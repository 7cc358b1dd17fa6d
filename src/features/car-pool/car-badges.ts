import type { CarUseRecord, PoolCar } from '@/clients/erp/car-pool'

type Badge = readonly [text: string, tone: 'is-red' | 'is-blue']

/** Where a car's latest request stands, by `state_child`. */
const STAGES = ['', '借车审批中', '借车通过', '借车拒绝', '还车审批中', '还车通过', '还车拒绝', '撤销借车']

/** What a car's card says about its state. */
export function badgesOf(car: Partial<PoolCar | CarUseRecord>): Badge[] {
  const { state_name, use_state_name, request_state_name, state_child_name } = car
  const stage = STAGES[Number(car.state_child)]
  const ownStage = state_child_name !== stage && state_child_name
  const isReserved = Number(car.request_state) > 0
  const red = (text: string | false | undefined) => !!text && ([text, 'is-red'] as const)
  const blue = (text: string | false | undefined) => !!text && ([text, 'is-blue'] as const)

  const badges = {
    // Free, lent.
    usual: () => [
      red(Number(car.is_audit) === 1 && !isReserved && '需审批'),
      blue(state_name && (use_state_name || state_name)),
      red(request_state_name),
      blue(ownStage),
      red(!state_child_name && !request_state_name && stage),
    ],
    // Asked for: only the requests count.
    requested: () => [red(request_state_name), blue(ownStage), red(!request_state_name && stage)],
  }
  const kind = ({ 0: 'usual', 1: 'usual', 2: 'requested' } as const)[String(car.state)]
  return kind ? badges[kind]().filter((badge) => !!badge) : []
}
