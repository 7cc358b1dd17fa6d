import { type Answers, joined } from '../answers.ts'
import { account } from './account.ts'
import { alarmsMessages } from './alarms-messages.ts'
import { attendance } from './attendance.ts'
import { dispatchExceptions } from './dispatch-exceptions.ts'
import { driverClockIn } from './driver-clock-in.ts'
import { featureLists } from './features.ts'
import { lineSketch } from './line-sketch.ts'
import { mileage } from './mileage.ts'
import { monitoring } from './monitoring.ts'
import { overviews } from './overviews.ts'
import { scheduling } from './scheduling.ts'
import { shiftManagement } from './shift-management.ts'
import { stationManagement } from './station-management.ts'
import { statistics } from './statistics.ts'
import { trackPlayback } from './track-playback.ts'
import { trips } from './trips.ts'

/** The dispatch command service: one file for each business area. */
export const commandAnswers: Answers = joined(
  account,
  alarmsMessages,
  attendance,
  dispatchExceptions,
  driverClockIn,
  featureLists,
  lineSketch,
  mileage,
  monitoring,
  overviews,
  scheduling,
  shiftManagement,
  stationManagement,
  statistics,
  trackPlayback,
  trips,
)
