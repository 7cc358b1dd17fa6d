import type { RouteEntry } from '@/shell/route-entry'

const common: RouteEntry[] = [
  { path: '/abnormal-shift', component: () => import('./ExceptionCentreScreen.vue'), meta: { index: 3 } },
  { path: '/abnormal-shift-details', component: () => import('./ExceptionShiftDetailScreen.vue'), meta: { index: 3 } },
  { path: '/flight-abnormal', component: () => import('./ExceptionShiftStubScreen.vue'), meta: { index: 3 } },
  { path: '/equipment-details', component: () => import('./DeviceExceptionDetailScreen.vue'), meta: { index: 3 } },
  { path: '/change-vehicle', component: () => import('./ReplaceVehicleScreen.vue'), meta: { index: 4 } },
  { path: '/change-vehicle1', component: () => import('./ReplaceVehicleOlderScreen.vue'), meta: { index: 4, keepAlive: true } },
  { path: '/change-shift', component: () => import('./TripCorrectionScreen.vue'), meta: { index: 4 } },
  { path: '/shift-message', component: () => import('./TripMessagesScreen.vue'), meta: { index: 4 } },
  { path: '/flight-information', component: () => import('./VehicleTripsScreen.vue'), meta: { index: 2, title: '班次', keepAlive: true } },
  { path: '/flight-action', component: () => import('./TripActionDemoScreen.vue'), meta: { index: 3 } },
]
const vehicleTrip = () => import('./VehicleTripScreen.vue')

export const enterprise: RouteEntry[] = [...common, { path: '/flight-detiails', component: vehicleTrip, meta: { index: 3, title: '班次' } }]
export const manager: RouteEntry[] = enterprise
export const dispatch: RouteEntry[] = [...common, { path: '/flight-detiails', component: vehicleTrip, meta: { index: 3 } }]
