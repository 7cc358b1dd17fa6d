import type { ErpContextBody } from '@/clients/erp/endpoint'
import type { FlowCheckRequest, FlowCommentRequest, FlowRushRequest } from '@/clients/erp/forms/flow'
import type { FlowStepUser, Id } from '@/clients/erp/types'

export type FlowAction = '催办' | '评论' | '加签' | '退回' | '转交'

/** What each action lets the user choose. */
export const CHOICES: Record<FlowAction, string> = { 催办: '', 评论: '选择提醒人', 加签: '加签方式', 退回: '退回节点', 转交: '转交人' }

export interface BackStep {
  id: Id
  title: string
}

/** What the user has entered for an action. */
export interface ActionInput {
  text: string
  sms: boolean
  reminded: readonly FlowStepUser[]
  pictures: readonly { url: string }[]
  /** 1 the new signers decide before the user, 2 after. */
  signMode?: 1 | 2
  signers: readonly FlowStepUser[]
  backStep?: BackStep
  successor?: { id: Id; name?: string }
}

/** Where the record stands. */
export interface ActionPlace {
  flow_id: Id
  step_id: Id
  approvers: readonly FlowStepUser[]
}

type ActionRequest =
  | { endpoint: 'FlowRecord/Rush'; body: FlowRushRequest }
  | { endpoint: 'FlowComment/Add'; body: ErpContextBody<FlowCommentRequest> }
  | { endpoint: 'FlowRecord/Check'; body: ErpContextBody<FlowCheckRequest> }

const idsOf = (persons: readonly FlowStepUser[]) => persons.map(({ id }) => id)

/** What an action sends, or why it can't be sent yet. */
export function actionRequest(
  action: FlowAction,
  { flow_id, step_id, approvers }: ActionPlace,
  input: ActionInput,
): ActionRequest | string {
  const { text, reminded, backStep, successor } = input
  const is_sms = input.sms ? 1 : 0
  const check = (own: Pick<FlowCheckRequest, 'state'> & Partial<FlowCheckRequest>): ActionRequest => ({
    endpoint: 'FlowRecord/Check',
    body: { context: { flow_id, step_id, remark: text, ...own } },
  })

  if (action === '加签') return check({ state: 7, add_user_ids: idsOf(input.signers), add_type: input.signMode ?? [] })
  if (!text) return `${action}内容不能为空`
  if (action === '退回') return backStep ? check({ state: 3, object_id: backStep.id }) : '请选择退回节点'
  if (action === '转交') return successor ? check({ state: 4, object_id: successor.id }) : '请选择转交人'
  if (action === '催办' && !approvers.length) return '数据加载中，请稍后'
  if (action === '催办') return { endpoint: 'FlowRecord/Rush', body: { flow_id, send_users: idsOf(approvers), content: text, is_sms } }
  const content = reminded.map(({ name }) => `"@${name ?? ''}"`).join() + text
  const img_urls = input.pictures.map(({ url }) => url)
  return {
    endpoint: 'FlowComment/Add',
    body: { context: { flow_id, user_ids: idsOf(reminded), content, is_sms, file_urls: [], img_urls } },
  }
}
