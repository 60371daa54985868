import sharp from 'sharp'
import type { Look } from './goods'
import { drawnGoodsPictures } from './index'

const SIDE = 24
/** The mean difference per colour channel that scaling and compression can cause. */
const NOISE = 6

const miniature = (picture: Buffer) =>
  sharp(picture).flatten().resize(SIDE, SIDE, { fit: 'fill' }).toColourspace('srgb').raw().toBuffer()

/** Miniatures of the whole picture and of its middle four fifths, which the app's cropper selects by default. */
async function cropVariants(picture: Buffer): Promise<Buffer[]> {
  const edge = SIDE / 8
  const middle = sharp(picture)
    .flatten()
    .resize(SIDE + 2 * edge, SIDE + 2 * edge, { fit: 'fill' })
    .extract({ left: edge, top: edge, width: SIDE, height: SIDE })
  return Promise.all([miniature(picture), middle.toColourspace('srgb').raw().toBuffer()])
}

const miniatures = new WeakMap<Promise<Buffer>, Promise<Buffer[]>>()

const distance = (one: Buffer, other: Buffer) =>
  one.reduce((sum, value, at) => sum + Math.abs(value - other[at]), 0) / one.length

/** The goods in a picture, if this server has drawn it since it was started. */
export async function recognise(picture: Buffer): Promise<Look | undefined> {
  const seen = await miniature(picture)
  const compared = await Promise.all(
    drawnGoodsPictures().map(async ({ look, bytes }) => {
      if (!miniatures.has(bytes)) miniatures.set(bytes, bytes.then(cropVariants))
      const own = await miniatures.get(bytes)!
      return { look, far: Math.min(...own.map((framing) => distance(framing, seen))) }
    }),
  )
  return compared.filter(({ far }) => far < NOISE).sort((one, other) => one.far - other.far)[0]?.look
}

/** 2: the same goods and colour, 1: the same goods in another colour, 0: other goods. */
export function sameness(shown: Look, own: Look): number {
  const traits = ['kind', 'style', 'pattern', 'accent', 'scene'] as const
  if (traits.some((trait) => shown[trait] !== own[trait]) || !own.colours.includes(shown.colours[0])) return 0
  return String(shown.colours) === String(own.colours) ? 2 : 1
}
