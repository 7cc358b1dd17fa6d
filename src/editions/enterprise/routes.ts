import '@/look/kit.css'
import { enterprise as account } from '@/features/account/routes'
import { enterprise as administrativeForms } from '@/features/administrative-forms/routes'
import { enterprise as approvalCore } from '@/features/approval-core/routes'
import { enterprise as home } from '@/features/home/routes'
import { enterprise as leaveTripOvertime } from '@/features/leave-trip-overtime/routes'
import { enterprise as vehicleMonitoring } from '@/features/vehicle-monitoring/routes'
import type { RouteEntry } from '@/shell/route-entry'
import { enterprise as widgets } from '@/widgets/routes'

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
