/*
 * Reduces a picture to a 16 by 16 outline and a mean colour, and scores how far these lie from a
 * described item. The picture is sampled as a small square whose corners stand for the background,
 * and the bounding box of the rest is stretched over the grid. The comparison sends a freshly
 * drawn model through the same sampling, so position and size in the frame matter little. Finished
 * models stay in a map shared by all calls.
 */
import sharp from 'sharp'
import { drawn, type Kind, type Look } from './goods'
import { Board } from './svg'

/** A rough description of the object in a picture: its outline on a grid, and its average colour. */
export interface Likeness {
  shape: boolean[]
  colour: number[]
}

const FIELD = 48
const GRID = 16
/** Pixels that differ this much from the corners belong to the object. */
const CONTRAST = 60

const average = (dots: number[][]) =>
  [0, 1, 2].map((channel) => dots.reduce((sum, dot) => sum + dot[channel], 0) / (dots.length || 1))
const difference = (one: number[], other: number[]) =>
  one.reduce((sum, value, channel) => sum + Math.abs(value - other[channel]), 0)

export async function likenessOf(picture: Buffer): Promise<Likeness> {
  const small = sharp(picture).flatten({ background: '#fff' }).resize(FIELD, FIELD, { fit: 'fill' })
  const bytes = await small.toColourspace('srgb').removeAlpha().raw().toBuffer()
  const dot = (x: number, y: number) => [...bytes.subarray((y * FIELD + x) * 3, (y * FIELD + x) * 3 + 3)]
  const last = FIELD - 1
  const ground = average([dot(0, 0), dot(last, 0), dot(0, last), dot(last, last)])

  const places = Array.from({ length: FIELD * FIELD }, (_, at) => ({
    x: at % FIELD,
    y: Math.floor(at / FIELD),
  }))
  const thing = places.filter(({ x, y }) => difference(dot(x, y), ground) > CONTRAST)
  // Without contrast to the corners there would be no places and the edges would be infinite, so
  // the whole field then counts as the object.
  const shown = thing.length ? thing : places
  const isThing = new Set(shown.map(({ x, y }) => y * FIELD + x))
  const edges = (values: number[]) => [Math.min(...values), Math.max(...values)]
  const [left, right] = edges(shown.map(({ x }) => x))
  const [top, bottom] = edges(shown.map(({ y }) => y))
  const shape = Array.from({ length: GRID * GRID }, (_, at) => {
    // Samples the middle of a grid cell: with left 10 and right 42, column 0 reads x = 11 and
    // column 15 reads x = 41.
    const x = Math.round(left + (((at % GRID) + 0.5) / GRID) * (right - left))
    const y = Math.round(top + ((Math.floor(at / GRID) + 0.5) / GRID) * (bottom - top))
    return isThing.has(y * FIELD + x)
  })
  return { shape, colour: average(shown.map(({ x, y }) => dot(x, y))) }
}

const models = new Map<string, Promise<Likeness>>()

/** The outline of a kind of goods, to compare with. */
function model(kind: Kind, style: number) {
  const name = `${kind} ${style}`
  const look: Look = { kind, style, pattern: 'plain', accent: '#55779f', scene: 0, colours: ['#55779f'] }
  const draw = () => {
    const board = new Board()
    const picture = board.finish(
      `<rect width="800" height="800" fill="#f4f2ee"/>${drawn(board, look)}`,
      96,
      96,
    )
    return likenessOf(Buffer.from(picture))
  }
  // The promise is stored before it settles, so simultaneous calls for one kind and style share a
  // single rendering.
  const found = models.get(name) ?? draw()
  models.set(name, found)
  return found
}

const channels = (hex: string) => [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16))

/** 0 for the same outline and colour. The outline counts more than the colour. */
export async function differenceTo({ shape, colour }: Likeness, look: Look) {
  const { shape: other } = await model(look.kind, look.style)
  const unlike = shape.filter((isThing, at) => isThing !== other[at]).length / shape.length
  // Both parts are scaled to 0 to 1 before weighting: 64 of 256 cells unlike and a colour distance
  // of 153 give 0.25 * 4 + 153 / 765 = 1.2.
  return unlike * 4 + difference(colour, channels(look.colours[0])) / (3 * 255)
}
