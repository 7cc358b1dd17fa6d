import { isIOS } from '@/clients/host'
import { confirmed } from '@/shell/confirm'
import { tell } from '@/shell/tell'
import { webAddress } from '@/widgets/attachments/file-address'

/** The web view of an iPhone keeps no files: there the user gets the address for the browser. */
export async function fetchOrCopy(file: string): Promise<void> {
  const address = webAddress(file)
  if (!address) return tell('文件地址无效')
  if (!isIOS()) {
    // Stored, never shown as a page: one of this server's would read the login.
    const link = { href: address, download: '', target: '_blank', rel: 'noopener' }
    return Object.assign(document.createElement('a'), link).click()
  }
  const question = { title: '请复制链接至浏览器下载', message: address, confirmButtonText: '复制', showCancelButton: false }
  if (!(await confirmed(question))) return
  const field = Object.assign(document.createElement('textarea'), { value: address })
  document.body.append(field)
  field.select()
  // Older web views have no other way to the clipboard.
  const copied = document.execCommand('copy')
  field.remove()
  tell(copied ? '复制成功' : '复制失败')
}
