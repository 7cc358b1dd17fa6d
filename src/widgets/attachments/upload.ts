import { atMost, ErpFailure } from '@/clients/erp/request'
import { UploadApi } from '@/clients/erp/uploads'
import { describle } from '@/clients/reply'

export type UploadAction = keyof typeof UploadApi

/** Stores one file and gives its address; none, and the server's words, when it isn't stored. */
export async function uploadFile(file: File, action: UploadAction): Promise<{ url: string; words: string }> {
  const body = new FormData()
  body.append('file', file, file.name)
  try {
    const reply = await atMost(120_000, UploadApi[action](body))
    return { url: reply.context || '', words: describle(reply) }
  } catch (error) {
    if (error instanceof ErpFailure) return { url: '', words: error.text }
    throw error
  }
}
