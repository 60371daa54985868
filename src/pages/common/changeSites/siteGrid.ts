export interface Point {
  x: number
  y: number
}

const COLUMNS = 3
const GAP = 10
export const CELL_HEIGHT = 80

const clamp = (value: number, max: number): number => Math.min(Math.max(value, 0), max)

export const cellWidth = (width: number): number => Math.floor((width - GAP * (COLUMNS + 1)) / COLUMNS)

export const gridHeight = (count: number): number => Math.ceil(count / COLUMNS) * (CELL_HEIGHT + GAP)

/** The upper left corner of the cell with this index. */
export const placeOf = (index: number, width: number): Point => ({
  x: (index % COLUMNS) * (cellWidth(width) + GAP) + GAP,
  y: Math.floor(index / COLUMNS) * (CELL_HEIGHT + GAP) + GAP,
})

/** The index of the place that a dragged cell covers most. Takes the cell's upper left corner. */
export function indexAt({ x, y }: Point, width: number, count: number): number {
  const column = clamp(Math.round((x - GAP) / (cellWidth(width) + GAP)), COLUMNS - 1)
  const row = Math.max(Math.round((y - GAP) / (CELL_HEIGHT + GAP)), 0)
  return clamp(row * COLUMNS + column, count - 1)
}

/** Returns the list with the item moved to the index `to`. */
export function moveTo<T>(list: readonly T[], item: T, to: number): T[] {
  const others = list.filter((other) => other !== item)
  others.splice(to, 0, item)
  return others
}
