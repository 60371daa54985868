/**
 * Makes goods.mp4, the demo video of goods, from the drawings: `npx tsx server/pictures/record.ts`.
 * Only needed when the drawings have changed. Needs ffmpeg.
 */
import { spawn } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import { drawn, ground, type Look } from './goods'
import { Board } from './svg'

const SIZE = 480
const RATE = 25
const SECONDS = 7

const look: Look = {
  kind: 'dress',
  style: 3,
  pattern: 'floral',
  accent: '#8fa7c4',
  scene: 2,
  colours: ['#f4f2ec', '#ecc6c4', '#a9bd9b'],
}

/** The garment sways, slowly grows and shrinks again, and shows its colours in turn. */
function frame(second: number) {
  const board = new Board()
  const sway = Math.sin(second * 1.8) * 2.4
  // Half a sine wave: the zoom climbs from 0.96 to 1.12 at 3.5 seconds and returns, so the end of
  // the video fits its beginning.
  const zoom = 0.96 + 0.16 * Math.sin((second / SECONDS) * Math.PI)
  const step = second / (SECONDS / look.colours.length)
  const current = Math.floor(step) % look.colours.length
  // Stays 0 for three quarters of a colour's turn, then climbs towards 1. At step 1.875 it is
  // 0.875 * 4 - 3 = 0.5, so the next colour lies half opaque over the current one.
  const fade = Math.max(0, (step % 1) * 4 - 3)
  const worn = (colour: string, opacity: number) =>
    `<g opacity="${opacity}">${drawn(board, look, colour)}</g>`
  const next = look.colours[(current + 1) % look.colours.length]
  const dress = worn(look.colours[current], 1) + (fade ? worn(next, fade) : '')
  // SVG applies these from right to left. The height 90 + 310 * zoom holds the line y = 90 still,
  // as if the garment hung there, because 90 + 310 * zoom + (90 - 400) * zoom is 90.
  const place = `translate(400 ${90 + 310 * zoom}) scale(${zoom}) translate(-400 -400) rotate(${sway} 400 60)`
  const drawing =
    ground(board, look.scene, look.colours[0]) + board.withShadow(`<g transform="${place}">${dress}</g>`)
  return sharp(Buffer.from(board.finish(drawing, SIZE, SIZE)))
    .removeAlpha()
    .raw()
    .toBuffer()
}

const target = fileURLToPath(new URL('./goods.mp4', import.meta.url))
const input = ['-f', 'rawvideo', '-pix_fmt', 'rgb24', '-s', `${SIZE}x${SIZE}`, '-r', String(RATE), '-i', '-']
const output = [
  '-c:v',
  'libx264',
  '-profile:v',
  'baseline',
  '-pix_fmt',
  'yuv420p',
  '-crf',
  '27',
  '-movflags',
  '+faststart',
]
const encoder = spawn('ffmpeg', ['-y', '-loglevel', 'error', ...input, ...output, target], {
  stdio: ['pipe', 'inherit', 'inherit'],
})
// Raw video has no frame markers, so ffmpeg splits the stream by size alone: frames must arrive in
// order, each with 480 * 480 * 3 bytes.
for (let at = 0; at < RATE * SECONDS; at += 1) encoder.stdin.write(await frame(at / RATE))
encoder.stdin.end()
