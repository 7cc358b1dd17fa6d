import { erpModule, post } from './endpoint'

/** Each takes one file in the field `file` and answers its stored address, '' when nothing was stored. */
export const uploads = {
  'DataBase/UploadPicture': post<FormData, string>(),
  'DataBase/UploadFile': post<FormData, string>(),
}

export const UploadApi = erpModule(uploads)
