/** This edition's own codes: other ones than the enterprise edition's, in the same records. */
const choices = (...names: string[]) => names.map((name, at) => ({ id: at + 1, name }))

/** Counted in hours, yearly leave in days. */
export const leaveTypes = choices('办事', '开会', '事假', '病假', '年假')
export const YEARLY = 5
export const overtimeTypes = choices('节假日加班', '双休日加班', '延时加班')

export const nameOf = (types: typeof leaveTypes, code: number | string): string => types.find(({ id }) => id === Number(code))?.name ?? ''
