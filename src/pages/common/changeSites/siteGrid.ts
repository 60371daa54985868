export interface Point {
  x: number
  y: number
}

const COLUMNS = 3
const GAP = 10
export const CELL_HEIGHT = 80

const within = (value: number, most: number): number => Math.min(Math.max(value, 0), most)

export const cellWidth = (width: number): number => Math.floor((width - GAP * (COLUMNS + 1)) / COLUMNS)

export const gridHeight = (count: number): number => Math.ceil(count / COLUMNS) * (CELL_HEIGHT + GAP)

/** The upper left corner of a cell that is at home. */
export const placeOf = (index: number, width: number): Point => ({
  x: (index % COLUMNS) * (cellWidth(width) + GAP) + GAP,
  y: Math.floor(index / COLUMNS) * (CELL_HEIGHT + GAP) + GAP,
})

/** The index of the place that a cell with this upper left corner covers most; past the last one it is the last. */
export function indexAt({ x, y }: Point, width: number, count: number): number {
  const column = within(Math.round((x - GAP) / (cellWidth(width) + GAP)), COLUMNS - 1)
  const row = Math.max(Math.round((y - GAP) / (CELL_HEIGHT + GAP)), 0)
  return within(row * COLUMNS + column, count - 1)
}

/** The item is taken out and put back at `to`; all others keep their order. */
export function moveTo<T>(list: readonly T[], item: T, to: number): T[] {
  const others = list.filter((other) => other !== item)
  others.splice(to, 0, item)
  return others
}
