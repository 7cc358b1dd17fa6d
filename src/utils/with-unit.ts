/** "12km/h"; nothing for a value that didn't come. */
export const withUnit = (value: string | number | null | undefined, unit: string): string =>
  value == null || value === '' ? '' : `${value}${unit}`
