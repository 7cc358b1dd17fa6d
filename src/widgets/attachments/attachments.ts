import { showToast } from 'vant'
import { shallowReactive } from 'vue'
import type { AttachmentItem } from '@/clients/erp/types'
import { holdNextTap } from '@/shell/quick-taps'
import { listOf } from '@/utils/list-of'
import { type CompressOptions, ImageCompressor } from './image-compressor'
import { type UploadAction, uploadFile } from './upload'

/** Most pictures, and most files beside them, unless the form has a number of its own. */
export const MOST = 5

/** What differs between the forms. */
export interface AttachmentRules {
  most?: number
  /** Pictures at which the chooser no longer opens, for files neither. */
  kitLimit?: number
  /** All kinds together in the list of pictures, and where they are sent. */
  together?: UploadAction
  /** Whether the server's id goes out with each file. */
  namesServer?: boolean
  /** A tile among the pictures opens the chooser too, while there is room for one more. */
  addTile?: boolean
  /** File sizes in KB throughout, or in the unit that fits. */
  size?: 'KB' | 'auto'
  /** What a picture that wasn't stored says: the server's words, or always the same. */
  pictureError?: 'reply' | '上传失败'
  /** Why a file isn't taken, whatever room there is. */
  refuse?(file: File): string | undefined
  /** A small copy of each picture shows while the picture itself is on its way. */
  compress?: CompressOptions['compress']
  /** A record takes what was uploaded, or loses what is removed, at once. `false`: it didn't, so the list stays as it was. */
  stored?(item: AttachmentItem): Promise<boolean | undefined>
  removed?(item: AttachmentItem): Promise<boolean | undefined>
}

export interface Attachments {
  pictures: AttachmentItem[]
  files: AttachmentItem[]
  /** Chosen files that the server hasn't answered yet. */
  readonly sending: readonly File[]
  readonly rules: AttachmentRules
  canChoose(): boolean
  choose(chosen: readonly File[]): Promise<void>
  /** One that is stored, or still on its way. */
  remove(item: AttachmentItem | File): Promise<void>
  clear(): void
}

export const isPicture = ({ type }: File): boolean => /^image\/(png|jpe?g)$/.test(type)

/** Adds the small copy to a picture. Whatever becomes of that, the picture goes out as it was picked. */
const addCopy = (file: File, compress: NonNullable<AttachmentRules['compress']>) =>
  new Promise<unknown>((resolve) => ImageCompressor(file, { compress }, resolve))

const tell = (message: string) => void showToast({ message, duration: 1000 })

/** The pictures and files of a form. Only what the server has stored is in the lists. */
export function useAttachments(rules: AttachmentRules = {}): Attachments {
  const { most = MOST, kitLimit = Number.POSITIVE_INFINITY, together, pictureError = '上传失败', namesServer } = rules
  const kindOf = (file: File) => (together || isPicture(file) ? 'pictures' : 'files')
  const sending = shallowReactive<File[]>([])
  const held = (list: 'pictures' | 'files') => own[list].length + sending.filter((file) => kindOf(file) === list).length

  const own: Attachments = shallowReactive({
    pictures: [],
    files: [],
    sending,
    rules,
    canChoose: () => held('pictures') < (together ? most : kitLimit),
    async choose(chosen) {
      const allowed = chosen.filter((file) => {
        const why = rules.refuse?.(file)
        if (why) tell(why)
        return !why
      })
      // Each list counts the whole choice, whatever the kinds in it.
      const taken = allowed.filter((file) => held(kindOf(file)) + allowed.length <= most)
      const refused = taken.length < chosen.length
      if (taken.length < allowed.length) tell(together ? '超过最大上传张数' : '超过最大上传数量')

      sending.push(...taken)
      let stored = 0
      let failure = ''
      async function store(file: File) {
        const action = together ?? (isPicture(file) ? 'DataBase/UploadPicture' : 'DataBase/UploadFile')
        if (rules.compress && isPicture(file)) {
          await addCopy(file, rules.compress)
          const at = sending.indexOf(file)
          // Out and in again: the copy is a field of the file, which nobody watches.
          if (at >= 0) sending.splice(at, 1) && sending.splice(at, 0, file)
        }
        const { url, words } = await uploadFile(file, action, namesServer)
        const list = kindOf(file)
        const item = isPicture(file) && !together ? { url } : { url, size: file.size, name: file.name }
        // Taken away meanwhile, or the form has gone out without it.
        if (!sending.includes(file)) return
        const isTaken = !url || !rules.stored || (await rules.stored(item))
        const place = sending.indexOf(file)
        if (place < 0) return void (isTaken && url && rules.removed?.(item))
        sending.splice(place, 1)
        if (!isTaken) return
        if (!url) failure = ((list === 'files' || pictureError === 'reply') && words) || '上传失败'
        else own[list] = [...own[list], item]
        if (url) stored++
      }
      await Promise.all(taken.map(store))
      // One message for the whole choice: a success mustn't hide what went wrong.
      if (failure || (stored && !refused)) tell(failure || '上传成功')
    },
    async remove(item) {
      if (!(item instanceof File) && rules.removed && !(await rules.removed(item))) return
      // Only now the next one takes its place.
      holdNextTap()
      if (item instanceof File) return void (sending.includes(item) && sending.splice(sending.indexOf(item), 1))
      own.pictures = own.pictures.filter((one) => one !== item)
      own.files = own.files.filter((one) => one !== item)
    },
    clear() {
      sending.length = 0
      Object.assign(own, { pictures: [], files: [] })
    },
  })
  return own
}

interface WithAttachments {
  img_list?: readonly (string | AttachmentItem)[] | null
  files?: readonly string[] | null
  file_list?: readonly AttachmentItem[] | null
  files_list?: readonly AttachmentItem[] | null
}

/** Pictures of a draft or record. Some forms keep them under `files`, and some endpoints give bare addresses. */
export const storedPictures = ({ img_list, files }: WithAttachments): AttachmentItem[] =>
  listOf(img_list?.length ? img_list : files).map((picture) => (typeof picture === 'string' ? { url: picture } : picture))

/** Files of a draft or record, from the list that its form names, else from the one that holds any. */
export function storedFiles(record: WithAttachments, list?: 'file_list' | 'files_list'): AttachmentItem[] {
  const files = listOf(list ? record[list] : record.file_list?.length ? record.file_list : record.files_list)
  return files.map(({ file_name, name, ...file }) => ({ ...file, name: name ?? file_name }))
}
