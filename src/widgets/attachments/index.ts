export { default as AttachmentBlock } from './AttachmentBlock.vue'
export { default as AttachmentList } from './AttachmentList.vue'
export { type AttachmentRules, type Attachments, storedFiles, storedPictures, useAttachments } from './attachments'
