import { defineStore } from 'pinia'
import { shallowReactive, toRefs } from 'vue'
import type { TrackedVehicle, TrackReply, TrackSpan } from '@/clients/dispatch/track'

// biome-ignore lint/suspicious/noExplicitAny: each field's record type belongs to the feature that hands it over
type HandedOver = any

/** What screens hand to the next one. */
const fields = () => ({
  cartList: [] as HandedOver[],
  SelectCar: [] as HandedOver[],
  username: '',
  recovery: undefined as HandedOver,
  sms: {} as Record<string, string>,
  DateSelect: null as { startDate: string; startTime: string; endDate: string; endTime: string } | null,
  LineId: null as HandedOver,
  PlannedShift: null as HandedOver,
  Schedule: {} as HandedOver,
  abnormalNum: 0,
  content: null as HandedOver,
  shiftMessage: null as HandedOver,
  shiftChange: null as HandedOver,
  siteCollectionList: [] as HandedOver[],
  anchorPointList: [] as HandedOver[],
  surveyed: null as HandedOver,
  carMes: null as TrackedVehicle | null,
  carTrajectory: null as TrackReply | null,
  TrajectoryCar: null as TrackSpan | null,
  MapScreen: null as HandedOver,
  RequestState: 0,
  AttendanceStatistics: [] as HandedOver,
  detailItem: {} as HandedOver,
  responsibility: {} as HandedOver,
  carinfoList: [] as HandedOver[],
  userinfo_List: [] as HandedOver[],
  Employee_List: [] as HandedOver[],
  repair_category: [] as HandedOver[],
  repair_address: [] as HandedOver[],
  RepairItem: null as HandedOver,
  dispatchItem: null as HandedOver,
  Feedback: {} as HandedOver,
  WageItem: {} as HandedOver,
  c_savedata: {} as HandedOver,
  c_Recorddata: {} as HandedOver,
  Line_revenue: {} as HandedOver,
  vehicle_revenue: {} as HandedOver,
  coinOperated_Obj: {} as HandedOver,
})

/**
 * `SharedStateStore`: one flat store that lives as long as the page. Assign a field anew, a list too, for others to notice:
 * inside it nothing is watched, since tracks are long and records hold their markers on the map.
 */
export const useSharedState = defineStore('shared', () => toRefs(shallowReactive(fields())))

export const emptySharedState = (): void => void Object.assign(useSharedState(), fields())
