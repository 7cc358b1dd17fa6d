import type { ErpContextBody } from './endpoint'

/** Ids and codes come as numbers or texts: compare them with `sameId`. */
export type Id = string | number

/** Money, hours and counts: numbers, or the text that was typed. */
export type Amount = string | number

/** A record on its way to the service, which takes some of its fields, or null for what is unknown. */
export type Sent<T> = { [K in keyof T]?: T[K] | null }

/** The first page is 1. A size of 9999 fetches a whole list. */
export interface ErpPageQuery {
  page_index: number
  page_size: number
}

/** `url` alone for pictures; some drafts and records name a file by `file_name`. */
export interface AttachmentItem {
  url: string
  size?: Amount | null
  name?: string
  file_name?: string
}

// Persons and departments

export interface PersonRecord {
  id: Id
  name: string
  is_driver?: number
}

export interface PersonProfile {
  id: Id
  name: string
  position_name: string
  is_driver: number
  /** `sign` 1 marks the main department. */
  departments: { c_pname: string; i_group_id: Id; sign: number }[]
}

/** `type` 1 is a department, everything else a person. */
export interface DeptTreeNode {
  i_id: Id
  /** Unique in the tree; for a person: department id, "_", person id. */
  index: string
  c_name: string
  type?: number | null
  parent_id?: Id
  children?: DeptTreeNode[] | null
}

export interface OrgDeptNode {
  dept_id: Id
  dept_name: string
  parent_id: Id
  parent_name: string
  count: number
  isleaf: boolean
  sort: number
  children?: OrgDeptNode[] | null
}

// Vehicles and lines

export interface VehicleRecord {
  id: Id
  /** The number painted on the bus. */
  v_num: string
  /** The number plate. */
  lp_num: string
  group: Id
  group_name: string
  line_id: Id
  line_name: string
  fuel_name: string
  /** The model. */
  name: string
  group_info?: { c_name: string } | null
  vehicle_kind_info?: { c_name: string } | null
}

/** `type` 1 and 2 are levels of groups. */
export interface VehicleTreeNode {
  i_id: Id
  c_name: string
  type?: number
  parent_id?: Id
  children?: VehicleTreeNode[] | null
}

export interface LineRecord {
  id: Id
  name: string
}

// Code tables

export interface DictionaryItem {
  i_id: Id
  /** The value that forms store. */
  c_code: string
  c_name: string
}

export interface DictionaryGroup {
  c_name: string
  dic_detls?: DictionaryItem[] | null
  dic_details?: DictionaryItem[] | null
}

/** The service names the list of entries in two ways. */
export const dictionaryItems = (group?: DictionaryGroup | null): DictionaryItem[] => group?.dic_details ?? group?.dic_detls ?? []

/** For answers that come as a bare list or as a page. */
export const rowsOf = <R>(context?: R[] | { list?: R[] | null } | null): R[] => (Array.isArray(context) ? context : (context?.list ?? []))

// Flows

/** `read` 1: has opened the copy. Members from a picker carry their person id in `i_id`. */
export interface FlowStepUser {
  id: Id
  name: string
  read?: number
  i_id?: Id
  type?: number
  isOrigin?: boolean
}

export interface FlowStep {
  id: Id
  title: string
  /** 1 approval, 3 copy, 4 initiator, 5 comment, 6 added signer. */
  oper_type: number
  /** 0 and 1 waiting, 2 under review, 3 agreed, 4 refused, 5 returned, 6 transferred, 8 revoked. */
  state: Id
  users: FlowStepUser[]
  /** With several approvers: 1 all must agree, 2 one suffices. */
  confirm_type?: number
  /** 1: they sign one after the other. */
  is_seq?: number
  /** 1: may stay without chosen members; `users` are then the default ones. */
  is_empty?: number
  /** 1 named, 2 supervisor, 3 role, 6 chosen by the applicant. */
  user_type?: number
  date?: string | null
  remark?: string | null
  img_urls?: string[] | null
  comment_user_id?: Id
  add_check_name?: string | null
  /** On the first step: 1 when signers may be added. */
  is_add_check?: number
}

export interface FlowRecordSummary {
  /** The form's code. */
  object_id: Id
  object_name: string
  title: string
  code: string
  /** Label to value, in the order to show. */
  content_dic: Record<string, string> | null
  detail_id: Id
  state: Id
  state_name: string
  state_child_name: string
  state_child_name_one: string
  created_date: string
  finish_date: string | null
  message_id: Id
}

export interface FlowListQuery extends ErpPageQuery {
  object_ids?: Id | Id[] | null
  no_object_ids?: Id[] | null
  form_id?: Id[] | null
  submit_time_start?: string | null
  submit_time_end?: string | null
  complete_time_start?: string | null
  complete_time_end?: string | null
  submit_id?: Id[] | null
  content?: string | null
}

/** `type` is 2 on a submit and left out on a draft. */
export type FlowSubmitBody = ErpContextBody<{ form_data: object; step_data: FlowStep[] | null; type?: 2 }>

/** What every stored approval form has beside its own fields. */
export interface FlowFormRecord {
  id: Id
  flow_id: Id
  flow_code: string
  title: string
  /** 1 under review, 2 passed, 3 refused, 4 revoked. */
  state: Id
  state_name: string
  created_id: Id
  created_name: string
  created_date: string
  /** Who has yet to decide the open step. */
  user_ids: Id[] | null
  /** Note on a form handed in for somebody else. */
  replace_name: string | null
  img_list?: string[] | null
  files?: string[] | null
  file_list?: AttachmentItem[] | null
  files_list?: AttachmentItem[] | null
}

// Menus

export interface MenuNode {
  code?: Id | null
  id?: Id
  name: string
  icon_path?: string | null
  link_url?: string | null
  /** What the user may do there: "add", "edit", "del"… */
  funcs?: { key: string }[] | null
  children?: MenuNode[] | null
}

export interface CommonUseItem {
  id?: Id
  user_id?: Id
  enable?: number
  /** Two functions of one name are the same. */
  name: string
  /** Address of the icon. */
  paths: string
  /** The route to open. */
  jump_url: string
  /** Of its group; items that other screens saved may have none. */
  type_name?: string | null
  logo_color?: string | null
}

export interface FunctionGroup {
  type_name: string
  child: CommonUseItem[]
  type?: number
}
