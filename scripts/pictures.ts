/** Makes the app's own pictures from the SVG files in `assets`: `npx tsx scripts/pictures.ts`. */
import { mkdirSync, readdirSync } from 'node:fs'
import { dirname } from 'node:path'
import sharp from 'sharp'

const names = (folder: string) =>
  readdirSync(`assets/${folder}`)
    .filter((file) => file.endsWith('.svg'))
    .map((file) => file.slice(0, -4))

/** `width` in px: two or three times the width in the app. `under`: a background, drawn first. */
async function draw(source: string, target: string, width: number, under?: string) {
  const render = (name: string) =>
    sharp(`assets/${name}.svg`, { density: 600 }).resize({ width }).png().toBuffer()
  const picture = under
    ? sharp(await render(under)).composite([{ input: await render(source) }])
    : sharp(await render(source))
  const path = `public/static/${target}.png`
  mkdirSync(dirname(path), { recursive: true })
  await picture.png({ palette: true, quality: 90, effort: 10 }).toFile(path)
}

const commonWidth: Record<string, number> = {
  toast_success: 150,
  toast_error: 150,
  video_play: 160,
  label_background: 180,
  'rank-link': 225,
}

for (const name of names('tabbar')) await draw(`tabbar/${name}`, `tabbar/m/${name}`, 84)
for (const name of names('common')) await draw(`common/${name}`, `common/${name}`, commonWidth[name] ?? 96)
for (const name of names('empty').filter((name) => name !== 'stage'))
  await draw(`empty/${name}`, `empty/${name}`, 600, 'empty/stage')

const ground = Buffer.from(
  '<svg width="512" height="512"><rect width="512" height="512" rx="112" fill="#dc1e1e"/></svg>',
)
const sign = await sharp('phone/assets/logo.svg').resize(512).toBuffer()
/** The logo on a red background. */
const logo = sharp(ground)
  .composite([{ input: sign }])
  .png({ palette: true, effort: 10 })
for (const name of ['logo', 'logo_ios']) await logo.clone().toFile(`public/static/${name}.png`)

/** Small, since browsers decode the page's icon again whenever the address changes, which slows down opening a page. */
const icon = sharp(await logo.toBuffer()).resize(48)
await icon.png({ palette: true, effort: 10 }).toFile('public/static/icon.png')
