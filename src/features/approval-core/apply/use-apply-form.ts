import { reactive, shallowRef, toRaw, watch } from 'vue'
import { closeWebView } from '@/clients/host'
import { sameId } from '@/clients/reply'
import { confirmed } from '@/shell/confirm'
import { askForMissing, untilItComes } from '@/shell/missing'
import { openScreen, stepBack } from '@/shell/navigation'
import { onShow, useLeaving, useTimers } from '@/shell/screen'
import { tell } from '@/shell/tell'
import { isFormDataChanged } from '@/utils/form-dirty-check'
import { storedFiles, storedPictures, useAttachments } from '@/widgets/attachments'
import type { TreeNode } from '@/widgets/tree/tree-index'
import { FlowSubmitTable } from '../flow-submit-table'
import type { Applicant, ApplyForm, Draft, TakePerson } from './apply-form'
import { recogniser } from './same-draft'
import { useApplicant } from './use-applicant'
import { useFlowDraft } from './use-flow-draft'
import { useSavedDraft } from './use-saved-draft'
import { useSubmit } from './use-submit'
import { useTouch } from './use-touch'

const NOBODY: Partial<Applicant> = { id: '', name: '', department: '' }
/** So long nothing is typed before an amount counts as entered. */
const REST_MS = 800

/** A form from its first question to the server until it is filed, and then anew. */
export function useApplyForm({ order, layout, create, setup }: ApplyForm, choosePerson: (take: TakePerson) => void) {
  const kind = FlowSubmitTable[order]
  const form = reactive(create()) as Record<string, unknown>
  const touch = useTouch(form)
  const flow = useFlowDraft(kind, layout.mayLackFlow)
  const { applicant, self, hasBehalfAuth, put, putDrafted, begin, whyWait } = useApplicant(form, layout, kind.object_id)
  const attachments = useAttachments(layout.attachments)
  const { after } = useTimers()
  const { tellLists } = useLeaving()
  const goBack = layout.leavesAfterSubmit ? stepBack : closeWebView
  /** Counts the forms that this screen has begun. */
  const begun = shallowRef(0)

  const hasFlow = () => parts.hasFlow?.() !== false
  /** '' as long as there are none. "1200.00" is no other amount than 1200. */
  const figures = () => (parts.figures?.() ?? []).map(Number).filter(Boolean).join()
  /** Those that the newest flow was asked for with. */
  let asked = ''
  const reloadFlow = (bare = false, keepsChosen = false) => {
    const dataNow = () => {
      asked = figures()
      return bare ? null : (parts.toSend?.('flow') ?? form)
    }
    if (hasFlow()) void flow.reload(form, dataNow, keepsChosen)
    else flow.clear()
  }
  /** Who decides on three days may not decide on ten. */
  const renewFlow = () => void (applicant.id && figures() !== asked && reloadFlow(false, true))
  const parts = setup(form, {
    applicant,
    self,
    reloadFlow: () => reloadFlow(),
    pickPersons: flow.pickPersons,
    choosePerson,
    emptied: () => void begun.value++,
    lookForDraft,
  })
  touch.heardAll()
  watch(figures, (now, _before, onCleanup) => {
    // What was emptied is about to be entered anew.
    if (!now) return
    const resting = setTimeout(renewFlow, REST_MS)
    onCleanup(() => clearTimeout(resting))
  })

  let copy = ''
  const keepCopy = () => void (copy = JSON.stringify(form))
  const isChanged = () => isFormDataChanged(copy, toRaw(form), attachments.pictures, attachments.files)
  const attached = () => ({ pictures: attachments.pictures, files: layout.attachments.together ? undefined : attachments.files })

  const hasBegun = () =>
    touch.isTouched() || flow.countChosen() > 0 || attachments.pictures.length + attachments.files.length + attachments.sending.length > 0
  function attachedTo(found: Draft) {
    const files = parts.draft?.files
    return { pictures: storedPictures(found), files: storedFiles(files ? { file_list: files(found) } : found) }
  }
  function showDraft(found: Draft): void {
    Object.assign(attachments, attachedTo(found))
    const whom = parts.draft?.restore(found)
    if (whom?.id) putDrafted(whom)
    keepCopy()
    reloadFlow()
  }
  const draft = useSavedDraft(parts.draft, begun, () => !hasBegun(), showDraft)
  function lookForDraft(): void {
    const isBare = !hasBegun()
    // The tap that chose it counts as a change until it is over.
    after(0, () => {
      if (isBare) touch.forget()
      // The draft that came with an earlier choice goes with it.
      if (isBare && draft.idToSubmit()) beginAnew(self)
      if (self.id) void draft.lookUp(self.id)
    })
  }

  /** The form stands as it begins. */
  function start(): void {
    keepCopy()
    if (!layout.keepsFlow) reloadFlow(layout.bareFlow)
  }
  // One flow for everybody needn't wait for a name.
  if (layout.keepsFlow) reloadFlow(layout.bareFlow)
  untilItComes(async () => {
    if (self.id) await draft.ask()
    else if (await begin()) {
      start()
      await draft.lookUp(self.id)
    }
    return !!self.id && draft.isKnown()
  })

  function beginAnew(next: Partial<Applicant>): void {
    begun.value++
    const fresh = create()
    for (const key of Object.keys(form)) if (!(key in fresh)) delete form[key]
    Object.assign(form, fresh)
    put(next)
    attachments.clear()
    parts.reset?.()
    touch.forget()
    start()
  }

  let subject = parts.subject?.()
  onShow(() => {
    const now = parts.subject?.()
    if (now === undefined || now === subject) return
    subject = now
    flow.clear()
    beginAnew(self)
    if (self.id) void draft.lookUp(self.id)
  })

  const { showsubmit, submit } = useSubmit({
    form,
    layout,
    attachments,
    flow,
    begun,
    async refuse() {
      const words = await (applicant.id ? parts.refuse?.() : askAgain())
      if (!words) renewFlow()
      return words
    },
    draftKnown: draft.known,
    async send() {
      const [id, about] = [draft.idToSubmit(), subject]
      const record = await flow.submit(parts.toSend?.('submit') ?? form, attached(), id, about)
      if (record !== null) tellLists()
      // Another car has a draft of its own.
      if (about !== subject) return record
      if (record) draft.usedUp(id)
      else if (record === undefined) draft.maybeUsedUp(id)
      return record
    },
    ended(record) {
      parts.submitEnded?.()
      if (!record) return
      beginAnew({ self, same: { ...applicant }, nobody: NOBODY }[layout.nextApplicant ?? 'self'])
      if (layout.leavesAfterSubmit) after(0, goBack)
      // Forms may have a code of their own, a number plate for instance.
      else if (record.id)
        after(500, () => void openScreen(kind.detail, { detaile: { ...record, detail_id: record.id, code: record.flow_code } }))
    },
  })

  /** Asks once more for what only the services can give, and says why the form has to wait. */
  function askAgain(): Promise<string> {
    askForMissing()
    parts.askAgain?.()
    return whyWait()
  }

  async function saveDraft(): Promise<boolean> {
    const isReady = self.id && !attachments.sending.length && !layout.draftNeeds?.some((field) => !applicant[field])
    const refusal = isReady ? parts.draft?.refuse?.() : await askAgain()
    if (refusal) {
      tell(refusal, layout.draftRefusalMs)
      return false
    }
    const [sent, about] = [begun.value, subject]
    const id = await draft.idToSave()
    if (id === undefined || sent !== begun.value) return false
    const body = parts.toSend?.('draft') ?? form
    const user_id = layout.savedDraftOf === 'applicant' ? applicant.id : self.id
    const isOwn = sameId(user_id, self.id)
    const isAsSaved = recogniser(body, attachments)
    const isStored = await flow.saveDraft(body, attached(), id)
    // One whose answer got lost may be stored all the same.
    if (isStored === false || about !== subject) return !!isStored
    draft.noteSaved(sent, id, user_id, (found) => isOwn || isAsSaved(parts.draft?.asSent?.(found) ?? found, attachedTo(found)))
    if (isStored && sent === begun.value) keepCopy()
    return !!isStored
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
    submit,
    saveDraft,
    touch,
    begun,

    /** Required fields are empty. While the user is unknown that isn't for them to mend. */
    async incomplete(): Promise<void> {
      const words = await askAgain()
      if (!self.id) tell(words)
    },

    takeApplicant({ id, name = '' }: TreeNode, department?: TreeNode): void {
      const isAnother = !sameId(id, applicant.id)
      put({ id, name, ...(department && { department: department.name }) })
      parts.applicantChosen?.(department, isAnother)
      if (isAnother && !layout.keepsFlow) reloadFlow()
    },

    async leave(): Promise<void> {
      if (!isChanged()) return goBack()
      const save = await confirmed({ title: '温馨提示', message: '是否需要保存草稿' })
      if (!save) goBack()
      else if (await saveDraft()) after(1500, goBack)
    },
  }
}
