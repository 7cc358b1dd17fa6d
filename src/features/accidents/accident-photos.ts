import { shallowRef } from 'vue'
import { AccidentApi, type AccidentAttachment } from '@/clients/erp/accident'
import { answered, atMost } from '@/clients/erp/request'
import type { AttachmentItem, Id } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { byEdition } from '@/clients/runtime-config'
import { answeredOrTold, tell } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { type AttachmentRules, useAttachments } from '@/widgets/attachments'
import { withWait } from '@/widgets/wait'

/** Pictures and documents of an accident share one list. */
export const PHOTO_RULES: AttachmentRules = {
  most: 4,
  together: 'DataBase/UploadFile',
  namesServer: true,
  addTile: true,
  pictureError: 'reply',
  compress: { width: 1600, height: 1600, quality: 0.5 },
}

export const attachmentsOf = (items: readonly AttachmentItem[], own: Partial<AccidentAttachment> = {}): AccidentAttachment[] =>
  items.map(({ url, name = '' }) => ({ c_path: url, c_name: name, i_type: 1, ...own }))

/** In the manager's edition a photo belongs to the record as soon as it is stored, in the other one with the next save. */
const linksAtOnce = () => byEdition({ enterprise: false, manager: true, dispatch: false })

/** The photos of a stored accident. What is deleted is gone at once, whether or not the record is saved afterwards. */
export function useAccidentPhotos(i_main_id: Id | undefined) {
  const stored = new Set<string>()
  const ask = () => AccidentApi['AccidentManage/QueryAccidentData']({ id: i_main_id ?? '', type: 1 })

  async function wasDone(call: Promise<object>): Promise<boolean> {
    const reply = await withWait(answeredOrTold(call))
    if (!isOk(reply)) tell(describle(reply), 1500, 'fail')
    return isOk(reply)
  }
  async function link(item: AttachmentItem) {
    const [context] = attachmentsOf([item], { i_main_id: i_main_id ?? '' })
    const isLinked = await wasDone(AccidentApi['AccidentManage/AddAccidentData']({ context: context as AccidentAttachment }))
    if (isLinked) stored.add(item.url)
    return isLinked
  }
  async function removed({ url }: AttachmentItem) {
    if (!stored.has(url)) return true
    const reply = await withWait(answeredOrTold(ask()))
    if (!isOk(reply)) {
      tell(describle(reply), 1500, 'fail')
      return false
    }
    const entry = listOf(reply.context).find(({ c_path }) => c_path === url)
    return entry?.i_id == null || wasDone(AccidentApi['AccidentManage/BatchDeleteData']({ context: [entry.i_id] }))
  }

  const photos = useAttachments({
    ...PHOTO_RULES,
    pictureError: linksAtOnce() ? 'reply' : '上传失败',
    removed,
    ...(linksAtOnce() && { stored: link }),
  })
  let hasCome = false
  const refused = shallowRef<string>()
  return {
    photos,
    /** Why the stored ones haven't come: the server's words, '' when there was no answer. */
    refused,
    /** Whether the stored ones are in the list; when they aren't yet, they are asked for. */
    async load(): Promise<boolean> {
      if (hasCome) return true
      const reply = await answered(atMost(30_000, ask()))
      if (hasCome) return true
      hasCome = isOk(reply)
      refused.value = hasCome ? undefined : describle(reply)
      if (!isOk(reply)) return false
      const kept = listOf(reply.context).map(({ c_path, c_name }) => ({ url: c_path, name: c_name }))
      for (const { url } of kept) stored.add(url)
      // One that was linked meanwhile is among them.
      photos.pictures = [...kept, ...photos.pictures.filter(({ url }) => !kept.some((one) => one.url === url))]
      return true
    },
    /** New ones first. */
    toSend: (): AccidentAttachment[] => {
      const isStored = ({ url }: AttachmentItem) => stored.has(url)
      const all = [...photos.pictures.filter((one) => !isStored(one)), ...photos.pictures.filter(isStored)]
      return attachmentsOf(all, { i_main_id: i_main_id ?? '' })
    },
  }
}
