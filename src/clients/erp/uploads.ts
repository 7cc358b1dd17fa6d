import { erpModule, post } from './endpoint'

/** Each takes one file in the field `file` and answers its stored address, '' when nothing was stored. */
export const UploadApi = erpModule({
  'DataBase/UploadPicture': post<FormData, string>(),
  'DataBase/UploadFile': post<FormData, string>(),
})
