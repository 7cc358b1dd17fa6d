import type { DispatchTripRecord } from '@/clients/dispatch/records'

type Times = Partial<Pick<DispatchTripRecord, 'ATimeST' | 'ATimeAT'>>

/** A trip under way, or one without a recorded departure, is neither done nor still to come. */
const VIEWS = {
  全部班次: () => true,
  已完成班次: ({ ATimeST, ATimeAT }: Times) => !!ATimeST && !!ATimeAT,
  未执行班次: ({ ATimeST, ATimeAT }: Times) => !ATimeST && !ATimeAT,
}
export type TripView = keyof typeof VIEWS

/** The views that can be changed to. */
export const otherViews = (view: TripView): TripView[] => (Object.keys(VIEWS) as TripView[]).filter((name) => name !== view)
export const tripsIn = <T extends Times>(view: TripView, trips: readonly T[]): readonly T[] => trips.filter(VIEWS[view])
