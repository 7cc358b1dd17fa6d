import type { Id } from '@/clients/erp/types'

/** Kinds of emergency messages; there may be others. */
export const [COMMAND, PLAN] = [10003, 10004]
const isPlan = (model: unknown) => Number(model) === PLAN
const isCommand = (model: unknown) => Number(model) === COMMAND

export const nameLabel = (model: unknown): string => (isCommand(model) ? '信息名称' : isPlan(model) ? '预案名称' : '')
export const contentLabel = (model: unknown): string => (isPlan(model) ? '预案内容' : '消息内容')
export const heading = (model: unknown): string => (isCommand(model) ? '应急指挥消息详情' : isPlan(model) ? '应急预案消息' : '')

/** 1 unread, 2 read; anything else isn't known to be either. */
export const readMark = (state: Id): [tone: string, text: string] =>
  String(state) === '1' ? ['is-red', '未读'] : [String(state) === '2' ? 'is-blue' : 'is-red', '已读']
