import { reactive, shallowRef, toRaw } from 'vue'
import { answered } from '@/clients/erp/request'
import type { Id } from '@/clients/erp/types'
import { closeWebView } from '@/clients/host'
import { isOk, sameId } from '@/clients/reply'
import { confirmed } from '@/shell/confirm'
import { openScreen } from '@/shell/navigation'
import { useTimers } from '@/shell/screen'
import { tell } from '@/shell/tell'
import { isFormDataChanged } from '@/utils/form-dirty-check'
import { storedFiles, storedPictures, useAttachments } from '@/widgets/attachments'
import type { TreeNode } from '@/widgets/tree/tree-index'
import { FlowSubmitTable } from '../flow-submit-table'
import type { ApplyForm, TakePerson } from './apply-form'
import { useApplicant } from './use-applicant'
import { useFlowDraft } from './use-flow-draft'

/** A form from its first question to the server until it is filed, and then anew. */
export function useApplyForm({ order, layout, create, setup }: ApplyForm, choosePerson: (take: TakePerson) => void) {
  const kind = FlowSubmitTable[order]
  const form = reactive(create()) as Record<string, unknown>
  const flow = useFlowDraft(kind)
  const { applicant, self, hasBehalfAuth, put, begin } = useApplicant(form, layout, kind.object_id)
  const attachments = useAttachments(layout.attachments)
  const { after } = useTimers()
  /** From the tap on "提交" until the answer, five seconds at most. */
  const showsubmit = shallowRef(false)
  let typed = false
  let saved: unknown

  const hasFlow = () => parts.hasFlow?.() !== false
  const reloadFlow = (bare = false) => {
    if (hasFlow()) void flow.reload(form, bare)
    else flow.clear()
  }
  const parts = setup(form, { applicant, self, reloadFlow: () => reloadFlow(), pickPersons: flow.pickPersons, choosePerson })

  const keepCopy = () => void (saved = JSON.stringify(form))
  const isChanged = () => isFormDataChanged(saved, toRaw(form), attachments.pictures, attachments.files)
  const attached = () => ({ pictures: attachments.pictures, files: layout.attachments.together ? undefined : attachments.files })

  async function readDraft(user_id: Id) {
    const reply = parts.draft && (await answered(parts.draft.read({ user_id })))
    return isOk(reply) ? reply.context : null
  }

  async function restoreDraft(): Promise<void> {
    const draft = await readDraft(self.id)
    flow.draft_id.value = draft?.id ?? null
    // What the user has typed while the draft was on its way stands.
    if (draft && !typed) {
      Object.assign(attachments, { pictures: storedPictures(draft), files: storedFiles(draft) })
      put(parts.draft?.restore(draft) ?? {})
      reloadFlow()
    }
    keepCopy()
  }

  async function start(): Promise<void> {
    await begin()
    reloadFlow(layout.bareFlow)
    await restoreDraft()
  }
  void start()

  function beginAnew(): void {
    Object.assign(form, create())
    put(layout.keepsApplicant ? { ...applicant } : self)
    attachments.clear()
    parts.reset?.()
    keepCopy()
    if (!layout.keepsFlow) reloadFlow(layout.bareFlow)
  }

  async function send(): Promise<void> {
    const refusal = attachments.sending.length ? '数据加载中，请稍后' : await parts.refuse?.()
    if (refusal) return tell(refusal)
    if (layout.submitAfter) await new Promise((resolve) => setTimeout(resolve, layout.submitAfter))
    const record = await flow.submit(parts.toSend?.('submit') ?? form, attached(), parts.submitEnded)
    if (!record) return
    beginAnew()
    if (layout.leavesAfterSubmit) closeWebView()
    else after(500, () => void openScreen(kind.detail, { detaile: { ...record, detail_id: record.id } }))
  }

  async function saveDraft(): Promise<boolean> {
    const unknown = layout.draftNeeds?.some((field) => !applicant[field])
    const refusal = unknown ? '数据加载中，请稍后' : parts.draft?.refuse?.()
    if (refusal) {
      tell(refusal, layout.draftRefusalMs)
      return false
    }
    const done = await flow.saveDraft(parts.toSend?.('draft') ?? form, attached())
    if (done) keepCopy()
    // Only its id is news: the next save is to replace it, and what is on the screen has just been saved.
    if (done && layout.savedDraftOf) {
      const draft = await readDraft(layout.savedDraftOf === 'self' ? self.id : applicant.id)
      flow.draft_id.value = draft?.id ?? flow.draft_id.value
    }
    return done
  }

  return {
    flow,
    fields: parts.fields,
    hasFlow,
    hasDraft: () => !!parts.draft && hasFlow(),
    applicant,
    hasBehalfAuth,
    attachments,
    showsubmit,
    saveDraft,
    noteTyping: () => void (typed = true),

    takeApplicant({ id, name = '' }: TreeNode, department?: TreeNode): void {
      const isAnother = !sameId(id, applicant.id)
      put({ id, name, ...(department && { department: department.name }) })
      parts.applicantChosen?.(department, isAnother)
      if (isAnother && !layout.keepsFlow) reloadFlow()
    },

    async submit(): Promise<void> {
      showsubmit.value = true
      const stop = after(5000, () => void (showsubmit.value = false))
      await send().finally(stop)
      showsubmit.value = false
    },

    async leave(): Promise<void> {
      if (!isChanged()) return closeWebView()
      const save = await confirmed({ title: '温馨提示', message: '是否需要保存草稿' })
      if (!save) closeWebView()
      else if (await saveDraft()) after(1500, closeWebView)
    },
  }
}
