import { ErpFailure } from '@/clients/erp/request'
import { UploadApi } from '@/clients/erp/uploads'
import { describle, isOk } from '@/clients/reply'
import { runtimeConfig } from '@/clients/runtime-config'

export type UploadAction = keyof typeof UploadApi

/** Stores one file and gives its address; none, and the server's words, when it isn't stored. Some forms also name the server. */
export async function uploadFile(file: File, action: UploadAction, namesServer = false): Promise<{ url: string; words: string }> {
  const body = new FormData()
  body.append('file', file, file.name)
  if (namesServer) body.append('server_id', runtimeConfig.erpServerId)
  try {
    const reply = await UploadApi[action](body)
    return { url: reply.context || '', words: isOk(reply) ? '' : describle(reply) }
  } catch (error) {
    if (error instanceof ErpFailure) return { url: '', words: error.text }
    throw error
  }
}
