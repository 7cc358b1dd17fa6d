import type { VNodeChild } from 'vue'
import type { ErpReply } from '@/clients/erp/request'
import type { AttachmentItem, FlowFormRecord, FlowRecordSummary, FlowStep, FlowStepUser, Id } from '@/clients/erp/types'
import type { Field } from '@/widgets/fields'
import type { TreeNode } from '@/widgets/tree/tree-index'

/** A line of the record: label, value (text or something drawn), and how it looks or is changed. */
export type DetailRow = [label: string, value?: VNodeChild, own?: RowOptions]

/** What the rows may ask of their screen, for fields that an approver changes. */
interface DetailScreen {
  pickPersons(chosen: readonly FlowStepUser[], take: (picked: readonly TreeNode[]) => void): void
}

interface RowOptions {
  /** Somebody's own words, on a shaded ground. */
  quote?: boolean
  /** The label heads the lines below it. */
  heading?: boolean
  /** Code of the field, where an approver's rights decide whether it is seen or changed. */
  code?: string
  /** Takes the line's place while the approver changes it. */
  input?: Field
}

/** Changes that an approver may make to the record. */
export interface RecordEdit<R> {
  /** 'each': a right for each field. 'first': the first right is for the one field there is. */
  rights: 'each' | 'first'
  /** Asks for what the fields offer, once the user changes the record: as `untilItComes` does. */
  offer?(): Promise<boolean | string>
  /** What can't be left empty, or at 0, by whoever may change it: the fields' codes, each with the words that say so. */
  needs?: Record<string, string>
  /** Why the changes can't be stored, whoever makes them. */
  refuse?(record: R): string | undefined
  /** Absent where fields can only be hidden. */
  save?(record: R): Promise<ErpReply<unknown>>
  /** Whether the record is loaded again after good changes too. */
  reloads?: boolean
}

type RecordWithFlow = Pick<FlowFormRecord, 'id' | 'state' | 'state_name' | 'title' | 'created_id' | 'user_ids'>

/** What a record's screen shows and does beyond what all of them do. */
export interface DetailForm<R extends RecordWithFlow = FlowFormRecord> {
  /** Answers the record, or a list with it alone. */
  load(query: { id: Id }): Promise<ErpReply<R | R[] | null>>
  /** The record's id where the way here doesn't name it. */
  idFrom?(entry: Partial<FlowRecordSummary>): Id | undefined
  rows(record: R, screen: DetailScreen): readonly (DetailRow | false | null | undefined | '')[]
  /** Where the record isn't named by the entry that led here or by itself. */
  title?(record: R): string
  /** Lines in place of title, number and state, the first as the title; empty ones are left out. */
  head?(record: R): readonly (string | null | undefined)[]
  /** That title stands whatever the entry says. */
  ownTitle?: boolean
  /** Nowhere says for whom somebody else has handed it in. */
  hidesBehalf?: boolean
  /** The one list of files that counts, or a rule for them; else whichever holds any. */
  files?: 'file_list' | 'files_list' | ((record: NoInfer<R>) => AttachmentItem[] | null | undefined)
  attachmentsLabel?: string
  /** Where the record keeps its flow's id and number. */
  flow?(record: R): { flow_id: Id; flow_code: string }
  /** The entry's words for the state never stand in for the record's. */
  ownStateOnly?: boolean
  /** The open step counts although the record has passed. */
  stepWhenPassed?: boolean
  copiesAfterAgreement?: boolean
  /** Why the user can't decide yet; `step` is the one that waits. */
  refuseDecision?(record: R, step?: FlowStep): string | undefined
  /** Nothing will change that: the opinion isn't kept for another try. */
  refusalForgets?: boolean
  /** A decision that doesn't go the common way: 1 agrees, 2 refuses. */
  decide?(record: R, state: 1 | 2, remark: string): Promise<ErpReply<unknown>>
  /** A good decision is told in the server's words. */
  tellsReply?: boolean
  /** A refused decision is told in these words, not in the server's. */
  refusedAs?: string
  /** Milliseconds before it is told. */
  refusalAfter?: number
  /** The approver may try again at once, not only when the record has been read again. */
  refusalKeepsButtons?: boolean
  /** Milliseconds between the answer to a decision and a new look at the record: 1500, unless it says otherwise. */
  reloadAfter?: number
  edit?: RecordEdit<R>
}

export const defineDetail = <R extends RecordWithFlow>(form: DetailForm<R>): DetailForm => form as unknown as DetailForm
