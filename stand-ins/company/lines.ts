export interface Point {
  lat: number
  lng: number
}

/** 1 "上行", 2 "下行" */
export type Direction = 1 | 2

export interface Station extends Point {
  id: number
  name: string
  lineId: number
  direction: Direction
  /** Place in its direction, from 1. */
  seq: number
  /** Metres from the first station. */
  at: number
}

export interface Line {
  id: number
  name: string
  companyId: number
  firstBus: string
  lastBus: string
  /** The road of each direction, in satellite coordinates. */
  path: Record<Direction, Point[]>
}

/** The high bits of an id tell what it stands for: 14 (of 23) a company, 20 (of 24) a line, 12 (of 23) a vehicle. */
const companyId = (n: number): number => (14 << 23) + n
const lineId = (n: number) => (20 << 24) + n
export const vehicleId = (n: number): number => (12 << 23) + n

/** The dispatch service's own tree of companies; its root is the operator. */
export const companies = [
  { id: companyId(1), name: '清江公交公司' },
  { id: companyId(2), name: '第一分公司' },
  { id: companyId(3), name: '第二分公司' },
]

const CENTRE: Point = { lat: 28.062, lng: 115.546 }
const DEGREE = 111_320
const narrow = Math.cos((CENTRE.lat * Math.PI) / 180)

export const metresBetween = (a: Point, b: Point): number => Math.hypot(b.lat - a.lat, (b.lng - a.lng) * narrow) * DEGREE

/** A road through a few corners (metres east and north of the centre), bent the way roads are. */
function road(corners: [east: number, north: number][]): Point[] {
  const at = (i: number) => corners[Math.min(Math.max(i, 0), corners.length - 1)] as [number, number]
  const points: Point[] = []
  for (let i = 0; i < corners.length - 1; i++)
    for (let t = 0; t < 1; t += 0.05) {
      const [east, north] = [0, 1].map((axis) => {
        const [a, b, c, d] = [at(i - 1), at(i), at(i + 1), at(i + 2)].map((corner) => corner[axis] as number) as [
          number,
          number,
          number,
          number,
        ]
        return b + t * ((c - a) / 2 + t * (a - 2.5 * b + 2 * c - d / 2 + t * (1.5 * (b - c) + (d - a) / 2)))
      }) as [number, number]
      points.push({ lat: CENTRE.lat + north / DEGREE, lng: CENTRE.lng + east / DEGREE / narrow })
    }
  return points
}

export const lines: Line[] = []
export const stations: Station[] = []

/** The place `metres` along a path, and the way it leads there in degrees from north. */
export function placeOn(path: readonly Point[], metres: number): Point & { angle: number } {
  let left = metres
  for (let i = 1; ; i++) {
    const [a, b] = [path[i - 1] as Point, path[i] as Point]
    const length = metresBetween(a, b)
    if (left <= length || i === path.length - 1) {
      const part = Math.min(left / length, 1)
      const angle = (Math.atan2((b.lng - a.lng) * narrow, b.lat - a.lat) * 180) / Math.PI
      return { lat: a.lat + part * (b.lat - a.lat), lng: a.lng + part * (b.lng - a.lng), angle: (angle + 360) % 360 }
    }
    left -= length
  }
}

function addLine(n: number, company: number, hours: [string, string], corners: [number, number][], names: string): void {
  const up = road(corners)
  const line: Line = {
    id: lineId(n),
    name: `${n}路`,
    companyId: companyId(company),
    firstBus: hours[0],
    lastBus: hours[1],
    path: { 1: up, 2: [...up].reverse() },
  }
  lines.push(line)
  const length = up.reduce((sum, point, i) => sum + metresBetween(up[i - 1] ?? point, point), 0)
  for (const direction of [1, 2] as const) {
    const order = names.split(' ')
    if (direction === 2) order.reverse()
    order.forEach((name, i) => {
      // Never quite even: a rule that counts stations in place of metres shows.
      const inner = i > 0 && i < order.length - 1 ? 0.25 * Math.sin(i * 2.3) : 0
      const at = Math.round((length * (i + inner)) / (order.length - 1))
      const { lat, lng } = placeOn(line.path[direction], at)
      stations.push({ id: n * 1000 + direction * 100 + i + 1, name, lineId: line.id, direction, seq: i + 1, at, lat, lng })
    })
  }
}

addLine(
  1,
  2,
  ['06:00', '21:30'],
  [
    [-4200, -900],
    [-2600, -700],
    [-1200, 300],
    [400, 200],
    [1900, 900],
    [3900, 700],
  ],
  '火车站 站前广场 胜利路口 药都大道 人民医院 百货大楼 中心广场 实验小学 市政府 江滨公园 大桥东 滨江花园 体育馆 科技园 东客站',
)
addLine(
  2,
  2,
  ['06:10', '21:00'],
  [
    [-800, 4100],
    [-300, 2500],
    [-700, 900],
    [200, -600],
    [100, -2300],
    [900, -3900],
  ],
  '北门停车场 北门市场 文化宫 第三中学 邮电大楼 中心广场 老街口 南门桥 药材市场 纺织厂 南湖小区 职业学院 南站 开发区管委会',
)
addLine(
  5,
  3,
  ['06:30', '20:30'],
  [
    [-3300, 2700],
    [-1900, 1500],
    [-500, 1200],
    [900, -300],
    [2300, -1500],
    [3600, -2900],
  ],
  '西郊公园 水厂 建材市场 西门 电影院 邮电大楼 百货大楼 中医院 河东路口 第一中学 电力公司 物流园 家具城 东湖新村 工业园 港口',
)
addLine(
  18,
  3,
  ['05:50', '22:00'],
  [
    [-3900, -2400],
    [-2300, -2700],
    [-900, -1500],
    [700, -1900],
    [2200, -400],
    [2700, 1600],
    [3500, 3300],
  ],
  '机场快线站 会展中心 奥体中心 高新大道 南湖小区 药材市场 疾控中心 河东路口 滨江花园 体育馆 图书馆 大学城南 大学城 大学城北 植物园 森林公园 温泉度假区',
)

export const lineById = (id: unknown): Line | undefined => lines.find((line) => String(line.id) === String(id))

export const stationsOf = (line: unknown, direction: unknown): Station[] =>
  stations.filter((station) => String(station.lineId) === String(line) && String(station.direction) === String(direction))
