import type { AttachmentItem, FlowFormRecord } from '@/clients/erp/types'

/** These services say in `file_list` whether a record has files and in `files_list` which; beside pictures they show in any case. */
export const announcedFiles = ({ img_list, file_list, files_list }: FlowFormRecord): AttachmentItem[] | null | undefined =>
  img_list?.length || file_list?.length ? files_list : []
