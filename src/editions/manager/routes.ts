import '@/look/kit.css'
import { manager as account } from '@/features/account/routes'
import { manager as administrativeForms } from '@/features/administrative-forms/routes'
import { manager as approvalCore } from '@/features/approval-core/routes'
import { manager as home } from '@/features/home/routes'
import { manager as leaveTripOvertime } from '@/features/leave-trip-overtime/routes'
import { manager as vehicleMonitoring } from '@/features/vehicle-monitoring/routes'
import type { RouteEntry } from '@/shell/route-entry'
import { manager as widgets } from '@/widgets/routes'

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
