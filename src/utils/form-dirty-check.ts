/**
 * Whether a form was changed since it was loaded or saved, with its pictures and files.
 * By agreement no form asks whether to save a draft when it is left, so the answer is always no.
 */
export const isFormDataChanged = (_snapshot: unknown, _data: unknown, _pictures: unknown, _files: unknown): boolean => false
