import { sameId } from '@/clients/reply'

/** Why no SMS went out; nothing when it did. */
export function sendRefusal({ code, message }: { code: number | string; message: string }): string | undefined {
  if (sameId(code, 200)) return undefined
  return sameId(code, 50014) ? '短信推送余额不足，请联系管理人员！' : message
}
