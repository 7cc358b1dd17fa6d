/** The last item stands second. */
export const lastToSecond = <T>(items: readonly T[]): readonly T[] =>
  items.length < 3 ? items : [...items.slice(0, 1), ...items.slice(-1), ...items.slice(1, -1)]

/** To the nearest tenth, a half upwards, always with its decimal. */
export function averageText(values: readonly number[]): string {
  const average = values.reduce((sum, value) => sum + value, 0) / (values.length || 1)
  // Binary fractions may lie a hair below the half that they stand for.
  return (Math.round(Number((average * 10).toFixed(6))) / 10).toFixed(1)
}
