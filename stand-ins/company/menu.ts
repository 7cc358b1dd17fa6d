/*
 * Builds the menu tree that a person gets, together with the flat list of dispatch features and
 * the icons of both. `menuOf` turns the groups into nodes, gives the person's rights to functions
 * that have a code of their own, and leaves out what the manager edition lacks. Names link the
 * parts: a tile's picture path holds the function's name, and `iconOf` finds the icon by that
 * name.
 */
import type { Person } from './people.ts'

/** Functions of the menus: name, icon, route, menu code. A code is what the rights on a screen are kept under. */
type Entry = [name: string, icon: string, route: string, code?: number]

/** This group only carries rights, which the manager edition doesn't ask for. */
const RIGHTS = 13060000

/** The screens know some groups by their number: one ends the function list, others aren't shown in it. */
const groups: { code: number; id: number; name: string; entries: Entry[] }[] = [
  {
    code: 13010000,
    id: 956600,
    name: '运营管理',
    entries: [
      ['审批单', 'approval', 'ApprovalFor', 13010150],
      ['事故管理', 'accident', 'accident-management', 13010070],
      ['稽查管理', 'violation', 'audit-management', 13010080],
      ['车辆报修', 'repair', 'Warranty', 13010090],
      ['维修工单', 'list', 'repair-order', 13010030],
      ['材料库存', 'parts', 'material-list', 13010020],
      ['加油管理', 'fuel', 'theGasoline', 13010120],
      ['车辆例检', 'inspection', 'routineInspection'],
      ['营收统计', 'revenue', 'revenue-statistics'],
    ],
  },
  {
    code: 13020000,
    id: 956650,
    name: '行政办公',
    entries: [
      ['加班单', 'overtime', 'overtime', 13020020],
      ['请假单', 'leave', 'vacate'],
      ['公文管理', 'document', 'DocumentManagement'],
      ['公司公告', 'notice', 'announcementList'],
      ['公车管理', 'car', 'BusDebit'],
      ['工资条', 'payslip', 'wage'],
      ['考勤管理', 'clock-in', 'AttendanceManagement'],
    ],
  },
  {
    code: 13070000,
    id: 956670,
    name: '应急指挥',
    entries: [
      ['应急消息', 'alarm', 'integratedService', 13070010],
      ['报警统计', 'chart-bar', 'PoliceStatistics'],
    ],
  },
  {
    code: 13030000,
    id: 956689,
    name: '调度系统',
    entries: [
      ['地图监控', 'map', 'mapMonitoring'],
      ['行车示意图', 'line', 'bus-sketch'],
      ['轨迹回放', 'replay', 'track-playback'],
      ['站点采集', 'pin', 'site-collection'],
      ['里程统计', 'gauge', 'MileageStatistics'],
      ['班次管理', 'timetable', 'shift-management'],
      ['排班管理', 'schedule', 'SchedulingManage'],
      ['考勤统计', 'clock-in', 'AttendanceManagement'],
      ['调度异常', 'bell', 'abnormal-shift'],
    ],
  },
  {
    code: RIGHTS,
    id: 956700,
    name: '页面权限',
    entries: [
      ['首页', 'home', 'home', 13060010],
      ['材料详情', 'parts', 'material-detail', 13060020],
      ['报修详情', 'repair', 'Warranty_details', 13060030],
      ['稽查详情', 'violation', 'auditManagement-detail', 13060040],
      ['加油编辑', 'fuel', 'theGasoline-cost', 13060050],
      ['司机报警统计', 'alarm', 'PoliceStatisticsDriver', 13060070],
      ['应急消息详情', 'message', 'integratedService-detail', 13070020],
    ],
  },
  { code: 13040000, id: 956711, name: '后台管理', entries: [['用户管理', 'people', '']] },
]

/** Functions whose screens the manager edition lacks. */
const ENTERPRISE_ONLY =
  'ApprovalFor theGasoline routineInspection revenue-statistics announcementList BusDebit wage integratedService PoliceStatistics'.split(
    ' ',
  )

/** Features of the dispatch service by type. */
const FEATURES: [type: string, entries: [id: number, name: string, icon: string][]][] = [
  [
    '信息管理',
    [
      [1, '车辆管理', 'bus'],
      [2, '线路管理', 'road'],
      [3, '站点管理', 'station'],
      [4, '站点采集', 'pin'],
      [5, '司机管理', 'driver'],
    ],
  ],
  [
    '车辆监控',
    [
      [6, '地图监控', 'map'],
      [7, '轨迹回放', 'replay'],
      [8, '视频监控', 'video'],
      [9, '录像回放', 'surveillance'],
    ],
  ],
  [
    '排班调度',
    [
      [11, '行车示意图', 'line'],
      [12, '时刻表管理', 'clock'],
      [13, '排班管理', 'schedule'],
      [14, '班次管理', 'timetable'],
    ],
  ],
  [
    '报表统计',
    [
      [18, '里程统计', 'gauge'],
      [19, '工时管理', 'timer'],
      [20, '超速统计', 'speed'],
    ],
  ],
]
/**
 * `i_type` is the place of the type in `FEATURES`, from 1, so 视频监控 gets id 8 and type 2. Moving a
 * type renumbers it for all its features. The icon is left out here, as the picture is asked for
 * through `paths`.
 */
export const features = FEATURES.flatMap(([type_name, entries], type) =>
  entries.map(([id, name]) => ({ id, name, i_type: type + 1, type_name, paths: `/download/功能列表/${name}.png`, i_seq: id })),
)

/** Icon of a function, for the picture that its tile asks for by name. */
export const iconOf = (name: string): string | undefined =>
  groups.flatMap(({ entries }) => entries).find(([entry]) => entry === name)?.[1] ??
  FEATURES.flatMap(([, entries]) => entries).find(([, entry]) => entry === name)?.[2]

/**
 * Root, group and function share this shape; they differ in depth and in which fields are filled.
 */
export interface MenuNode {
  id: number
  /** A node without one hides what is below it from the rights. */
  code: number | null
  name: string
  icon_path: string
  link_url: string
  /**
   * Actions allowed on the screen. Empty for groups and for functions without a code of their own.
   */
  funcs: { key: string }[]
  children: MenuNode[]
}

/**
 * `rest` comes last so that it replaces the empty defaults.
 */
const node = (id: number, code: number | null, name: string, rest: Partial<MenuNode>): MenuNode => ({
  id,
  code,
  name,
  icon_path: '',
  link_url: '',
  funcs: [],
  children: [],
  ...rest,
})

/**
 * Without an `edition` nothing is left out. A person without a `without` list has all the rights.
 */
export function menuOf({ without = [] }: Pick<Person, 'without'>, edition?: 'manager'): MenuNode[] {
  // Lists what is allowed by removing what is withheld: `without` ['del'] leaves add, edit and
  // inventory. The nodes share this one array, so changing it on one node changes it on the
  // others.
  const funcs = ['add', 'edit', 'del', 'inventory'].filter((key) => !without.includes(key)).map((key) => ({ key }))
  const children = groups.map(({ code, id, name, entries }) => {
    const functions = entries.map(([entry, , link_url, own], i) => {
      const icon_path = `/download/功能列表/${entry}.png`
      // Ids and substitute codes come from the position in the group: 车辆例检, at place 7 of the
      // first group, gets id 95660007 and code 13010907. An entry put in the middle shifts those
      // after it, so add new ones at the end.
      return node(id * 100 + i, own ?? code + 900 + i, entry, { icon_path, link_url, funcs: own ? funcs : [] })
    })
    // Filtered after numbering, so a function keeps its id and code in both editions. Routes must
    // match in full: 'PoliceStatistics' doesn't take 'PoliceStatisticsDriver' with it.
    return node(id, code, name, { children: functions.filter((one) => !(edition && ENTERPRISE_ONLY.includes(one.link_url))) })
  })
  // Groups left empty by the edition's filter are dropped: 应急指挥 loses both its functions for a
  // manager and disappears. The group of rights goes too, but stays for the other edition, where
  // its nodes carry the actions.
  return [
    node(956550, 13000000, '移动办公', {
      children: children.filter((group) => group.children.length && !(edition && group.code === RIGHTS)),
    }),
    node(956540, null, '网页版', { children: [] }),
  ]
}
