/** A line that winds down the screen: rows of five, every other one from right to left. */
export const PER_ROW = 5
const ROW_HEIGHT = 70

export interface BoardCell {
  /** A bar to the neighbour at its right. */
  isLine: boolean
  /** A bar down to the next row. */
  isDow: boolean
}

export function cellAt(index: number, stations: number): BoardCell {
  const row = Math.floor(index / PER_ROW)
  const place = index % PER_ROW
  const inRow = Math.min(PER_ROW, stations - row * PER_ROW)
  return {
    isLine: row % 2 ? place > 0 : place < inRow - 1,
    isDow: place === PER_ROW - 1 && (row + 1) * PER_ROW < stations,
  }
}

export interface TagPlace {
  /** Columns from the left, and pixels from the top of a page 375 px wide. */
  columns: number
  top: number
  /** It drives to the left. */
  mirrored: boolean
}

/** Where a vehicle stands that has passed station `index` and `part` of the way to the next one. */
export function tagAt(index: number, part: number, stations: number): TagPlace | undefined {
  if (!(index >= 0 && index < stations)) return undefined
  const row = Math.floor(index / PER_ROW)
  const left = row % 2 === 1
  const column = left ? PER_ROW - 1 - (index % PER_ROW) : index % PER_ROW
  if (cellAt(index, stations).isDow) return { columns: column + 0.3, top: ROW_HEIGHT * (row + part) + 15, mirrored: false }
  return { columns: left ? column - part : column + part, top: ROW_HEIGHT * row + 15, mirrored: left }
}
