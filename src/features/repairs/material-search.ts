import type { MaterialRecord } from '@/clients/erp/repair-order'

/** A material with what typed words are compared with. */
export interface SearchedMaterial extends MaterialRecord {
  name_s: string
  code_s: string
  specification_s: string
}
const lower = (text?: string | null) => String(text ?? '').toLowerCase()
export const searched = (material: MaterialRecord): SearchedMaterial => ({
  ...material,
  name_s: lower(material.name),
  code_s: lower(material.code),
  specification_s: lower(material.specification),
})

/** Whether its name, code or model holds the typed text; a material without a name is never found. */
export function holds({ name_s, code_s, specification_s }: SearchedMaterial, typed: string): boolean {
  const fields = code_s ? [name_s, code_s, specification_s] : [name_s]
  return name_s !== '' && fields.some((field) => field.includes(typed))
}

/** "-" stands only between what is there. */
export const joined = (...texts: (string | null | undefined)[]): string => texts.filter(Boolean).join('-')
