/** An empty field is marked, perhaps with words, and keeps the form back; 'star' only shows the sign. */
export type Required = boolean | 'star' | { message: string }

export const rulesOf = (required: Required) =>
  required && required !== 'star' ? [{ required: true, ...(typeof required === 'object' && required) }] : undefined
