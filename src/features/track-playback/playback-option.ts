import { readOrStore, readSetting, writeSetting } from '@/clients/settings'

interface Switch {
  name: string
  show: boolean
}
interface SwitchGroup {
  title: string
  list: Switch[]
}

/** The stored record. Its switches are known by their places, not by their names. */
export interface PlaybackOption {
  /** What heads the vehicle's panel: "1" its own number, "2" its plate. */
  carDisplay: string
  /** "1": the whole track shows once it is loaded, "2": as far as it has been replayed. */
  trajectoryDisplay: string
  ignoreDuplicatePoints: boolean
  trajectoryVelocity: { isShow: boolean; speed: [from: number, to: number] }
  configureList: [map: SwitchGroup, events: SwitchGroup]
}

const MAP_SWITCHES = [
  ['number', '显示车号'],
  ['speed', '显示速度'],
  ['line', '显示线路'],
  ['stations', '显示站点'],
  ['stationNames', '显示站点名称'],
] as const
export type MapSwitches = Record<(typeof MAP_SWITCHES)[number][0], boolean>

/** What a track is asked for with: its ends always, these when they are on. */
const ENDS = 'startLocation,endLocation'
const EVENTS: readonly [code: string, name: string, on: boolean][] = [
  ['attendance', '驾驶员考勤', true],
  ['offLine', '异常离线', true],
  ['outStation', '进出场站', false],
  ['timeOut', '停车超时', true],
  ['operationButton', '营运类按键', false],
  ['overSpeed', '超速报警', true],
  ['crossBorder', '越界报警', false],
]

export const defaultOption = (): PlaybackOption => ({
  carDisplay: '1',
  trajectoryDisplay: '1',
  ignoreDuplicatePoints: true,
  trajectoryVelocity: { isShow: true, speed: [15, 51] },
  configureList: [
    { title: '历史地图设置', list: MAP_SWITCHES.map(([, name]) => ({ name, show: true })) },
    { title: '重点事件关注', list: EVENTS.map(([, name, show]) => ({ name, show })) },
  ],
})

/** What a damaged record lacks is as it is by default. */
function completed(stored: Partial<PlaybackOption>): PlaybackOption {
  const option = { ...defaultOption(), ...stored }
  const { configureList, trajectoryVelocity } = defaultOption()
  const groups = configureList.map((group, i) => {
    const own = stored.configureList?.[i]
    return { title: own?.title ?? group.title, list: group.list.map((one, at) => own?.list?.[at] ?? one) }
  })
  const speed = option.trajectoryVelocity?.speed
  return {
    ...option,
    trajectoryVelocity: speed?.length === 2 ? option.trajectoryVelocity : trajectoryVelocity,
    configureList: groups as PlaybackOption['configureList'],
  }
}

/** The record of this device; without one the default is stored. */
export const storedOption = (): PlaybackOption => completed(readOrStore('trackPlaybackOption', defaultOption()))
export const storeOption = (option: PlaybackOption): void => writeSetting('trackPlaybackOption', JSON.stringify(option))
const storeCopy = (option: PlaybackOption) => writeSetting('ExTrackPlaybackOption', JSON.stringify(option))

/** The same for a playback screen: a new record has a copy. With `copied`, an old one without a copy gets one too. */
export function playbackOption(copied = false): PlaybackOption {
  const isNew = !readSetting('trackPlaybackOption')
  const option = storedOption()
  if (isNew || (copied && !readSetting('ExTrackPlaybackOption'))) storeCopy(option)
  return option
}

const events = ({ configureList }: PlaybackOption) => configureList[1].list.map(({ show }) => show)

/** Whether other events are wanted than when this was asked last: then a track at hand lacks some. */
export function takeNewEvents(option: PlaybackOption): boolean {
  const before = events(completed(readOrStore('ExTrackPlaybackOption', option)))
  if (events(option).every((show, i) => show === before[i])) return false
  storeCopy(option)
  return true
}

export function keyEvents(option: PlaybackOption): string {
  const wanted = events(option)
  return [ENDS, ...EVENTS.filter((_, i) => wanted[i]).map(([code]) => code)].join()
}

export function mapSwitches({ configureList: [{ list }] }: PlaybackOption): MapSwitches {
  const switches = {} as MapSwitches
  MAP_SWITCHES.forEach(([key], i) => void (switches[key] = Boolean(list[i]?.show)))
  return switches
}
