import gcoord from 'gcoord'
import { type Point, stations } from './lines.ts'

/** What one employee was to punch, and did. */
export interface Punch {
  /** 1 comes to work, 2 leaves it. */
  type: 1 | 2
  ls_time: string
  tx_time?: string
  sj_time: string
  state: number
  is_wq: number
  address: string
  xx_kqz: number
  kq_date: string
  kq_date_str: string
  value: number
  wd_minutes?: number
  zd_minutes?: number
}

const OFFICE_DAY = { up_time: '08:30', down_time: '17:30', up_section: ['06:00', '12:00'], down_section: ['12:00', '23:59'] }
const yard = stations[0] as Point
const square = stations[6] as Point
const place = (address: string, range: number, { lat, lng }: Point) => {
  const [lon, mapLat] = gcoord.transform([lng, lat], gcoord.WGS84, gcoord.GCJ02)
  return { address, range, lon, lat: mapLat }
}

const STRICT = {
  ...{ is_tx: 0, tx_up: 0, tx_down: 0, is_yx: 0, yc_up: 0, yc_down: 0 },
  ...{ is_cdkg: 1, cdkg: 120, is_ztkg: 1, ztkg: 120, address_clock: 1, wq_clock: 1, photo_clock: 0, wq_photo_clock: 1 },
  oaKqzAddress: [place('公司大院', 300, yard), place('中心广场调度室', 150, square)],
  oaKqzTsrq: [
    { type: 2, ts_date: '2027-01-01', remark: '元旦' },
    { type: 1, ts_date: '2027-01-03', remark: '调休上班' },
  ],
}
/** Groups and who is in them; drivers clock in with dispatch. */
const groups = [
  { id: 1, name: '综合办公室考勤组', members: [1001], ...STRICT },
  { id: 2, name: '弹性考勤组', members: [1002], ...STRICT, is_tx: 1, tx_up: 30, tx_down: 30, address_clock: 0, wq_clock: 0 },
  { id: 3, name: '调度考勤组', members: [1003], ...STRICT, is_yx: 1, yc_up: 10, yc_down: 10, wq_clock: 2, photo_clock: 1 },
  { id: 4, name: '管理人员考勤组', members: [1005], ...STRICT, is_yx: 1, is_tx: 1, tx_up: 30, tx_down: 30, wq_photo_clock: 0 },
]
export const groupOf = (userId: number) => groups.find(({ members }) => members.includes(userId))
export const hoursOf = (name: string): string | undefined =>
  groups.some((group) => group.name === name)
    ? `周一至周五 ${OFFICE_DAY.up_time} - ${OFFICE_DAY.down_time}<br/>${OFFICE_DAY.up_section[0]} 起可打上班卡`
    : undefined

const dayText = (date: Date) => date.toLocaleDateString('sv')
const WEEKDAYS = '日一二三四五六'
const later = (time: string, minutes: number) =>
  new Date(Date.parse(`2024-01-01T${time}:00Z`) + minutes * 60_000).toISOString().slice(11, 16)

/** What was clocked since the stand-ins began, by person and day. */
const clocked = new Map<string, Punch[]>()

function plan(date: Date): [Punch, Punch] {
  const day = dayText(date)
  const open = { sj_time: '', state: 0, is_wq: 0, address: '', xx_kqz: 0, value: 0 }
  const named = { kq_date: day, kq_date_str: `${day} 星期${WEEKDAYS[date.getDay()]}` }
  return [
    { type: 1, ls_time: OFFICE_DAY.up_time, ...open, ...named },
    { type: 2, ls_time: OFFICE_DAY.down_time, ...open, ...named },
  ]
}

/** What went otherwise than planned on a day of the past: now and then somebody is late, early, elsewhere or away. */
const CHANCES: [at: number, own: Partial<Punch>][][] = [
  [[0, { sj_time: '08:37', state: 2, value: 7 }]],
  [[1, { sj_time: '17:12', state: 3, value: 18 }]],
  [[1, { sj_time: '', state: 5, address: '' }]],
  [[0, { is_wq: 1, address: '市交通运输局' }]],
  [
    [0, { sj_time: '', state: 5, address: '' }],
    [1, { sj_time: '', state: 5, address: '' }],
  ],
]

/** The two punches of a day; none on weekends and on days to come. Today is a working day for everybody. */
export function punchesOn(userId: number, date: Date): Punch[] {
  const day = dayText(date)
  const today = dayText(new Date())
  if (!groupOf(userId) || day > today || (day < today && [0, 6].includes(date.getDay()))) return []
  const key = `${userId} ${day}`
  const known = clocked.get(key)
  if (known) return known
  const punches = plan(date)
  const normal = { state: 1, address: '公司大院' }
  // The clerk has come already.
  if (day < today || userId === 1001) Object.assign(punches[0], normal, { sj_time: '08:21' })
  if (day < today) {
    Object.assign(punches[1], normal, { sj_time: '17:34' })
    const chance = CHANCES[(date.getDate() * 7 + date.getMonth() * 3 + userId) % 17]
    for (const [at, own] of chance ?? []) Object.assign(punches[at] as Punch, own)
  }
  clocked.set(key, punches)
  return punches
}

/** Today's shift; who came late or early under the rule that makes up for it leaves by another time. */
export function shiftOf(userId: number) {
  const group = groupOf(userId)
  if (!group) return undefined
  const { wd_minutes = 0, zd_minutes = 0 } = punchesOn(userId, new Date())[0] ?? {}
  return {
    kqz_id: group.id,
    name: '行政班',
    ...OFFICE_DAY,
    wd_minutes,
    zd_minutes,
    tx_down_time: later(OFFICE_DAY.down_time, wd_minutes - zd_minutes),
  }
}

/** Stores a punch; false when it was there already. */
export function clock(userId: number, date: Date, type: number, own: Partial<Punch>): Punch | false {
  const punches = punchesOn(userId, date)
  const punch = punches.find((one) => one.type === type)
  if (!punch || punch.sj_time) return false
  Object.assign(punch, own)
  const shift = shiftOf(userId)
  if (type === 1 && shift && groupOf(userId)?.is_tx) (punches[1] as Punch).tx_time = shift.tx_down_time
  return punch
}

/** 0 rest, 1 normal, 2 in the field, 3 absent. */
export function dayState(punches: readonly Punch[]): number {
  if (!punches.length) return 0
  if (punches.every(({ state }) => state === 5)) return 3
  return punches.some(({ is_wq }) => is_wq) ? 2 : 1
}
