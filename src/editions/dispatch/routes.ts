import '@/look/kit.css'
import { dispatch as account } from '@/features/account/routes'
import { dispatch as administrativeForms } from '@/features/administrative-forms/routes'
import { dispatch as approvalCore } from '@/features/approval-core/routes'
import { dispatch as home } from '@/features/home/routes'
import { dispatch as leaveTripOvertime } from '@/features/leave-trip-overtime/routes'
import { dispatch as vehicleMonitoring } from '@/features/vehicle-monitoring/routes'
import type { RouteEntry } from '@/shell/route-entry'
import { dispatch as widgets } from '@/widgets/routes'

/** Every screen of this edition: one line for each feature. */
export const routes: RouteEntry[] = [
  ...account,
  ...administrativeForms,
  ...approvalCore,
  ...home,
  ...leaveTripOvertime,
  ...vehicleMonitoring,
  ...widgets,
]
