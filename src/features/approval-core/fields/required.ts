/** An empty field is marked and keeps the form back; 'star' only shows the sign. */
export type Required = boolean | 'star'

export const rulesOf = (required: Required) => (required === true ? [{ required: true }] : undefined)
