import type { ErpReply } from '@/clients/erp/request'
import type { Amount, AttachmentItem, FlowStepUser, Id, PersonProfile } from '@/clients/erp/types'
import type { AttachmentRules } from '@/widgets/attachments'
import type { Field } from '@/widgets/fields'
import type { TreeNode } from '@/widgets/tree/tree-index'
import type { OrderType } from '../flow-submit-table'

/** Whom a form is for. */
export interface Applicant {
  id: Id
  name: string
  /** Nothing while it is on its way, '' for somebody without one. */
  department?: string
  dept_id?: Id
}

export type Department = PersonProfile['departments'][0]

/** What the apply screens differ in. A form takes one of the sets below and changes what is its own. */
export interface ApplyLayout {
  /** Where the form names its applicant; a name that it lacks is only shown. */
  keys: Record<keyof Applicant, string>
  labels: {
    applicant: string
    department: string
    /** Stands there until the applicant is known. */
    waiting?: string
  }
  /** Labels of more than five characters: six fit on a line, or as many as given. */
  longLabels?: boolean | number
  /** Whether a form without them is kept back, or only shows the star. */
  applicantRequired: boolean
  profile?: { is_driver: 1 }
  departmentOf(departments: readonly Department[]): Department | undefined
  attachments: AttachmentRules & { title?: string }
  /** The first question for the flow carries no form. */
  bareFlow?: boolean
  /** Milliseconds between the tap and the submit. */
  submitAfter?: number
  /** Whose draft is looked up after one was saved, to learn its id; the user's own unless given. */
  savedDraftOf?: 'applicant'
  /** What must be known before a draft can be saved. */
  draftNeeds?: readonly (keyof Applicant)[]
  /** How long it is told what is missing; as long as everything else unless given. */
  draftRefusalMs?: number
  /** Leaves after a submit in place of showing the record: for the screen it was opened from, if there is one. */
  leavesAfterSubmit?: boolean
  /** The flow stays as it first came, with the persons chosen for it, whoever applies and after a submit too. */
  keepsFlow?: boolean
  /** Goes out without approvers when the server refuses to name them. */
  mayLackFlow?: boolean
  /** For whom the next form is, once one was filed: the user, unless it is the same person again or has to be chosen. */
  nextApplicant?: 'same' | 'nobody'
  /** Nobody needs a right to name another person. */
  forAnybody?: boolean
}

/** Drafts as the service gives them; each form knows its own fields. */
export interface Draft {
  id: Id
  img_list?: readonly (string | AttachmentItem)[] | null
  files?: string[] | null
  file_list?: AttachmentItem[] | null
  files_list?: AttachmentItem[] | null
}

export interface DraftRules extends DraftOptions<Draft> {
  /** Nothing where the form has no draft to ask for. */
  read(query: { user_id: Id }): Promise<ErpReply<Draft | null>> | undefined
  /** Puts the draft's own fields into the form; says whom it is for. */
  restore(draft: Draft): Partial<Applicant> | undefined
}

interface DraftOptions<D> {
  /** Why there is nothing to save yet. */
  refuse?(): string | undefined
  /** The draft's files, where it has more than one list of them; else the one that holds any. */
  files?(draft: D): AttachmentItem[] | null | undefined
  /** The draft's own fields under the names by which the form sends them, where the service has others. */
  asSent?(draft: D): object
}

interface DraftApplicant {
  user_id?: Id
  user_name?: string | null
  app_dept_name?: string | null
}
/** Whom a draft names. A name that it lacks comes from the person tree; not everybody has a department. */
export const applicantOf = ({ user_id, user_name, app_dept_name }: DraftApplicant) =>
  user_id ? { id: user_id, name: user_name ?? '', department: app_dept_name ?? '' } : undefined
/** The same for a form that stays the user's own unless its draft names somebody in full. */
export const fullApplicantOf = (draft: DraftApplicant) => (draft.user_name && draft.app_dept_name ? applicantOf(draft) : undefined)

/** Puts these fields of a draft into the form; one that the draft lacks stays as the form begins. */
export function restore<F extends object, K extends keyof F>(form: F, draft: { readonly [P in NoInfer<K>]?: unknown }, ...keys: K[]): void {
  for (const key of keys) form[key] = (draft[key] as F[K]) ?? form[key]
}

/** Ties what a draft holds to how it is read. */
export const draftFrom = <D extends Draft>(
  read: (query: { user_id: Id }) => Promise<ErpReply<D | null>> | undefined,
  restore: (draft: D) => Partial<Applicant> | undefined,
  own: DraftOptions<D> = {},
): DraftRules => ({ read, restore, ...own }) as DraftRules

export type TakePerson = (person: TreeNode, department?: TreeNode) => void

/** What a form may ask of its screen. */
interface ApplyScreen {
  readonly applicant: Readonly<Applicant>
  /** Who hands the form in. */
  readonly self: Readonly<Applicant>
  /** Something that the flow depends on has changed. Persons chosen for the old flow are gone. */
  reloadFlow(): void
  pickPersons(chosen: readonly FlowStepUser[], take: (picked: readonly TreeNode[]) => void): void
  choosePerson(take: TakePerson): void
  /** The form was emptied for another one: the draft it came from stays as it is until the user replaces it. */
  emptied(): void
  /** What a draft belongs to was chosen in the form: looks for that draft, which fills the form if nothing else was changed in it. */
  lookForDraft(): void
}

/** What lives as long as the form's screen. */
interface ApplyParts {
  fields: readonly Field[]
  draft?: DraftRules
  /**
   * What the form is about, a car for instance, where its screen is kept and can be opened for another one: the form then
   * begins anew, with `create`, the draft and the flow for that one. Asked whenever the screen shows; nothing changes nothing.
   */
  subject?(): Id | undefined
  /** Some forms are filed without approval: no flow then, and no draft. */
  hasFlow?(): boolean
  /**
   * A length, hours, an amount: more of it may need other approvers. Once they rest, and before a submit, the flow is asked for
   * anew with them; persons chosen so far stay with their step.
   */
  figures?(): readonly (Amount | null)[]
  /** The form's own checks, once no required field is empty. */
  refuse?(): string | undefined | Promise<string | undefined>
  /** The form was held back as incomplete: what only the service can fill in, and hasn't come, is asked for once more. */
  askAgain?(): void
  /** An applicant was chosen, perhaps the same person again. */
  applicantChosen?(department: TreeNode | undefined, isAnother: boolean): void
  /** A submit has ended: the flow was incomplete, or the server has answered. */
  submitEnded?(): void
  /** After a submit the form begins anew; this sees to the rest. */
  reset?(): void
  /** What goes out, where that isn't the form as it is: to be asked which way it will go, to be kept, to be filed. */
  toSend?(as: 'flow' | 'draft' | 'submit'): object
}

export interface ApplyForm<F extends object = object> {
  /** The form's name: its title, and its line in `FlowSubmitTable`. */
  order: OrderType
  layout: ApplyLayout
  /** The form as it begins. The service gets these fields, in this order. */
  create(): F
  setup(form: F, screen: ApplyScreen): ApplyParts
}

export const defineApply = <F extends object>(form: ApplyForm<F>): ApplyForm => form as ApplyForm
