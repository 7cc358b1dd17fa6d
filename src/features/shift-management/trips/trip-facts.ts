import type { StationCrossingRecord } from '@/clients/dispatch/dispatch'
import type { DispatchTripRecord } from '@/clients/dispatch/records'

type Fact = [label: string, value: string]

/** All that is known of a trip, in its order. */
const TRIP: readonly [label: string, field: keyof DispatchTripRecord][] = [
  ['任务号', 'i_Taskid'],
  ['班次号', 'i_Seq'],
  ['车号', 'VehicleCode'],
  ['车牌号', 'VehicleNoCode'],
  ['计划司机', 'DriverNamePlan'],
  ['实际司机', 'DriverName'],
  ['始发站', 'DName'],
  ['终点站', 'EName'],
  ['原始规定发车时间', 'ATimeSD_Original'],
  ['规定发车时间', 'ATimeSD'],
  ['短信状态', 'msg_send'],
  ['实际发车时间', 'ATimeST'],
  ['班次状态', 'Status'],
  ['异常状态', 'ExceptionStatus'],
  ['是否违规', 'AgainstRule'],
  ['处理状态', 'HandleStatus'],
  ['操作员', 'c_oprator_last'],
  ['规定到达时间', 'ATimeAD'],
  ['实际到达时间', 'ATimeAT'],
  ['人工备注', 'c_Bz'],
  ['备注类型', 'RemarkType'],
  ['计划时长', 'dispatchRuntime'],
  ['运行时长', 'Runtime'],
  ['平均速度', 'AveSpeed'],
  ['理论里程(KM)', 'AOdometer'],
  ['实际里程(KM)', 'TrueOdometer'],
  ['中途站考核', 'MiddleStationCheck'],
  ['系统备注', 'SysReamrk'],
  ['实到站/应到站', 'ArriveStationState'],
  ['排班时间', 'd_create'],
]

/** Planned shifts name the plate and leave blank what is missing; a vehicle's own trips name the state and say "-". */
const TRIP_VIEWS = {
  planned: { without: 'Status', worded: (label: string) => label, read: (value: unknown) => String(value ?? '') },
  ofVehicle: {
    without: 'VehicleNoCode',
    worded: (label: string) => label.replace('(KM)', '（KM）'),
    read: (value: unknown) => String(value || '-'),
  },
}

export function tripFacts(trip: Partial<DispatchTripRecord>, view: keyof typeof TRIP_VIEWS): Fact[] {
  const { without, worded, read } = TRIP_VIEWS[view]
  return TRIP.filter(([, field]) => field !== without).map(([label, field]) => [worded(label), read(trip[field])])
}

const CROSSING: readonly (keyof StationCrossingRecord)[] = [
  ...(['veh_no_code', 'lname', 'LineTypeName', 'name'] as const),
  ...(['edate', 'odate', 'stoptime', 'runtime', 'mileage'] as const),
]
/** The same fields go by other labels beside a planned shift than beside a trip that is being corrected. */
const CROSSING_LABELS = {
  planned: ['车牌号', '所属线路', '线路类型', '站点名称', '进站时间', '出站时间', '停站时间', '实际运行时长', "里程数(KM)'"],
  corrected: ['车牌号', '所属路线', '路线类型', '站点名称', '进站时间', '出站时间', '停站时长', '实际运行时长', '里程数(公里)'],
}

export const crossingFacts = (crossing: StationCrossingRecord, view: keyof typeof CROSSING_LABELS): Fact[] =>
  CROSSING.map((field, at) => [CROSSING_LABELS[view][at] ?? '', crossing[field] ?? ''])
