import { h } from 'vue'
import { DocumentApi, type DocumentApprovalRequest, type DocumentRecord } from '@/clients/erp/document'
import type { AttachmentItem, FlowFormRecord, Id } from '@/clients/erp/types'
import { defineDetail } from '@/features/approval-core/detail/detail-form'
import { currentRoute } from '@/shell/navigation'
import { listOf } from '@/utils/list-of'
import { AttachmentList } from '@/widgets/attachments'

/** 1 sent, 2 received. */
type Kind = 1 | 2
type Loaded = Omit<DocumentRecord, 'files'> & FlowFormRecord & { doc_type: Kind; attached: readonly AttachmentItem[] }

/** Steps at which something is printed on the document: only a desk can do that. */
const AT_A_DESK = ['套红', '签章']

/** Documents sent and received are counted apart, so the kind belongs to the id. */
function idFromAddress(): string | undefined {
  const { detail_id, doc_type } = currentRoute().query
  return detail_id ? `${doc_type ?? 1}.${detail_id}` : undefined
}

async function load({ id: known }: { id: Id }) {
  const [type, id = ''] = String(known).split('.')
  const doc_type: Kind = type === '2' ? 2 : 1
  const reply = await DocumentApi['DocumentMain/GetById']({ id, type: doc_type })
  const record = doc_type === 1 ? reply.context?.main : reply.context?.accept
  const context = record && { ...record, doc_type, files: null, attached: listOf(record.files) }
  return { ...reply, context: context as unknown as Loaded }
}

const fileLines = (files: readonly AttachmentItem[]) => h(AttachmentList, { files })

/** Answers go to the document's own service, which keeps its way beside the flow. */
export const answerDocument = (doc_type: Kind, context: DocumentApprovalRequest) =>
  DocumentApi[doc_type === 1 ? 'DocumentMain/UpdateState' : 'DocumentAccept/UpdateState']({ context })

export const detail = defineDetail<Loaded>({
  idFrom: idFromAddress,
  load,
  flow: ({ flow_record_id, code }) => ({ flow_id: flow_record_id, flow_code: code }),
  head: ({ title, user_names }) => ['表单', title && `标题:${title}`, user_names],
  rows: (record) => [
    ['登记人', record.register_name],
    ['所在部门', record.department_name],
    ['类型', record.type_name],
    ['日期', record.accept_date],
    ['主送单位', record.main_department_name],
    ['流程名称', record.flow_name],
    ['正文', fileLines([{ url: record.content, name: record.title }])],
    record.attached.length > 0 && ['附件', fileLines(record.attached)],
  ],
  refuseDecision: (_, step) => (AT_A_DESK.includes(step?.title ?? '') ? '暂不支持手机端操作' : undefined),
  refusalForgets: true,
  decide: (record, state, remark) =>
    answerDocument(record.doc_type, {
      ...{ document_id: record.id, flow_id: record.flow_id, remark, result: state - 1, state: record.step_id },
      ...{ state_name: record.state_name, document_code: record.code, head_id: 0, document_seals: [], code: '' },
      flow_record_id: record.flow_record_id,
    }),
})
