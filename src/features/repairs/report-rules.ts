import { byEdition } from '@/clients/runtime-config'
import { $isPowerShow } from '@/shell/power'
import type { AttachmentRules } from '@/widgets/attachments'

const PHOTOS: AttachmentRules = { most: 4, together: 'DataBase/UploadPicture', addTile: true }
const MANAGER = {
  mayEdit: () => true,
  /** An inspected report can't be changed. */
  locks: false,
  asksBefore: false,
  photos: { ...PHOTOS, namesServer: true, pictureError: 'reply', compress: { width: 1600, height: 1600, quality: 0.5 } } as AttachmentRules,
  oneByOne: true,
  showsOpinion: false,
}
const ENTERPRISE: typeof MANAGER = {
  mayEdit: () => $isPowerShow('edit'),
  locks: true,
  asksBefore: true,
  photos: PHOTOS,
  oneByOne: false,
  showsOpinion: true,
}
export const reportRules = () => byEdition({ enterprise: ENTERPRISE, manager: MANAGER, dispatch: MANAGER })
