import ActionStrip from '@/widgets/functions/ActionStrip.vue'
import type { Entries } from './entry.ts'

const named = (names: string) => ({ actions: names.split(' ').map((name) => ({ name })) })

export const functions: Entries = {
  ActionStrip: { widget: ActionStrip, cases: { 一行: named('地图 轨迹 短信 班次'), 七个: named('地图 轨迹 视频 回放 短信 班次 语音') } },
}
