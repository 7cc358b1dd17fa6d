import { showToast } from 'vant'
import { shallowRef, watch } from 'vue'
import { DocumentApi } from '@/clients/erp/document'
import { answered, type ErpReply } from '@/clients/erp/request'
import type { CommonUseItem, Id } from '@/clients/erp/types'
import { describle, isOk } from '@/clients/reply'
import { NOBODY } from '@/clients/user'
import { newestOnly } from '@/shell/latest'
import { holdNextTap } from '@/shell/quick-taps'
import { onHide, onShow } from '@/shell/screen'
import { tell, tellMissing } from '@/shell/tell'
import { listOf } from '@/utils/list-of'
import { withWait } from '../wait'

interface Options {
  user(): Promise<Id>
  /** The user's functions were asked for; without a reply when the call got none. */
  read?(reply: ErpReply | undefined): void
  /** The service has answered that it stored them, or that it didn't. */
  saved?(): void
}

/** The functions that a user keeps at hand: read, edited on the screen, and then stored whole. */
export function useOwnFunctions({ user, read, saved }: Options) {
  /** Nothing until they were read: saving replaces the stored ones, so nobody may edit before. */
  const functions = shallowRef<readonly CommonUseItem[]>()
  const came = () => new Promise<string>((resolve) => watch(functions, () => resolve(''), { once: true }))
  const editing = shallowRef(false)
  const ask = newestOnly()
  let user_id: Id = ''
  /** Not before they were read, nor once another web view may have changed them: storing these would undo it. */
  let isCurrent = false
  /** Edited here, and not stored so far: that outlasts a look at another web view. */
  let isUnsaved = false

  async function load(): Promise<string> {
    const isNewest = ask()
    // A phone app that is asked again may name nobody, when the functions are there already and wait to be saved.
    user_id = (await user()) || user_id
    const reply = user_id ? await answered(DocumentApi['WorkPlace/GetCommonUseByUser']({ user_id })) : undefined
    if ((isNewest() || !functions.value) && isOk(reply)) {
      functions.value = listOf(reply.context)
      isCurrent = true
    }
    read?.(reply)
    return user_id ? describle(reply) : NOBODY
  }

  async function save(list: readonly CommonUseItem[]): Promise<void> {
    const context = list.map((item) => ({ ...item, ...(item.logo_color === '' && { logo_color: null }), user_id }))
    isUnsaved = true
    const reply = await answered(DocumentApi['WorkPlace/AddCommonUse']({ context }))
    isUnsaved = !isOk(reply)
    if (!isOk(reply)) tell(describle(reply) || '保存失败', 1500, 'fail')
    if (reply) saved?.()
  }

  function comeBack() {
    if (document.hidden || editing.value || isUnsaved) return
    isCurrent = false
    void load()
  }
  onShow(() => document.addEventListener('visibilitychange', comeBack))
  onHide(() => document.removeEventListener('visibilitychange', comeBack))

  return {
    functions,
    editing,
    load,
    /** Begins to edit, or ends it and saves. */
    async toggleEditing(): Promise<void> {
      const refused = isCurrent ? '' : await withWait(Promise.race([load(), came()]))
      if (!functions.value || !isCurrent) return void tellMissing(refused)
      // An answer that is still to come would undo what is edited from here on.
      ask()
      holdNextTap()
      editing.value = !editing.value
      if (!editing.value) await save(functions.value)
    },
    /** Puts a function at the end or at a place; `false` when one of its name is there already. */
    add(item: CommonUseItem, at = functions.value?.length): boolean {
      const list = functions.value
      if (!list || list.some(({ name }) => name === item.name)) return false
      functions.value = [...list.slice(0, at), item, ...list.slice(at)]
      return true
    },
    remove: (at: number): void => void (functions.value = functions.value?.filter((_, place) => place !== at)),
  }
}

export const tellKept = (): void => void showToast({ message: '该功能已经添加至常用列表里了哦！', duration: 500 })
