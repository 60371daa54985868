import sharp from 'sharp'
import type { Look } from './goods'
import { drawnGoodsPictures } from './index'

const SIDE = 24
/** The mean difference of a channel that scaling and compressing may cause. */
const NOISE = 6

const miniature = (picture: Buffer) =>
  sharp(picture).flatten().resize(SIDE, SIDE, { fit: 'fill' }).toColourspace('srgb').raw().toBuffer()

/** The whole picture, and the middle four fifths, which a cropper's frame holds until it is moved. */
async function framings(picture: Buffer): Promise<Buffer[]> {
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

/** What a picture shows, if it is one of the goods pictures that this server has handed out. */
export async function recognise(picture: Buffer): Promise<Look | undefined> {
  const seen = await miniature(picture)
  const compared = await Promise.all(
    drawnGoodsPictures().map(async ({ look, bytes }) => {
      if (!miniatures.has(bytes)) miniatures.set(bytes, bytes.then(framings))
      const own = await miniatures.get(bytes)!
      return { look, far: Math.min(...own.map((framing) => distance(framing, seen))) }
    }),
  )
  return compared.filter(({ far }) => far < NOISE).sort((one, other) => one.far - other.far)[0]?.look
}

/** 2 for the same picture, 1 for the same thing in one of its colours, 0 for another thing. */
export function sameness(shown: Look, own: Look): number {
  const traits = ['kind', 'style', 'pattern', 'accent', 'scene'] as const
  if (traits.some((trait) => shown[trait] !== own[trait]) || !own.colours.includes(shown.colours[0])) return 0
  return String(shown.colours) === String(own.colours) ? 2 : 1
}
