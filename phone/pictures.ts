/** Draws the icons and splash pictures of both projects from the logo. */
import { readFileSync } from 'node:fs'
import { mkdir, rm, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import sharp from 'sharp'
import { manifest } from './manifest'

const logo = readFileSync(new URL('./assets/logo.svg', import.meta.url), 'utf8')

/**
 * Draws a square picture with the logo in its middle. `share` is the logo's part of the side. `corner` adds a background
 * with round corners of this part of the side (0.5 for a circle).
 */
const draw = async (path: string, side: number, share: number, corner?: number): Promise<void> => {
  const size = side * share
  const place = (side - size) / 2
  const background =
    corner === undefined
      ? ''
      : `<rect width="${side}" height="${side}" rx="${side * corner}" fill="${manifest.splash}"/>`
  const centredLogo = logo.replace(
    'width="1024" height="1024"',
    `x="${place}" y="${place}" width="${size}" height="${size}"`,
  )
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${side}" height="${side}">${background}${centredLogo}</svg>`
  await mkdir(dirname(path), { recursive: true })
  const picture = sharp(Buffer.from(svg))
  // Apple's app store accepts no icon with an alpha channel.
  await (corner === 0 ? picture.flatten() : picture).png().toFile(path)
}

const DENSITIES = { mdpi: 1, hdpi: 1.5, xhdpi: 2, xxhdpi: 3, xxxhdpi: 4 }

const SPLASH = `<?xml version="1.0" encoding="utf-8"?>
<layer-list xmlns:android="http://schemas.android.com/apk/res/android">
    <item android:drawable="@color/ic_launcher_background" />
    <item>
        <bitmap android:gravity="center" android:src="@mipmap/ic_launcher_foreground" />
    </item>
</layer-list>
`

export const drawAndroidPictures = async (resources: string): Promise<void> => {
  for (const [density, scale] of Object.entries(DENSITIES)) {
    const file = (name: string) => join(resources, `mipmap-${density}`, `${name}.png`)
    await draw(file('ic_launcher'), 48 * scale, 0.9, 0.2)
    await draw(file('ic_launcher_round'), 48 * scale, 0.75, 0.5)
    // Newer phones cut their own shape out of 108 units, of which only the middle 66 are always visible.
    await draw(file('ic_launcher_foreground'), 108 * scale, 0.62)
    for (const side of ['port', 'land'])
      await rm(join(resources, `drawable-${side}-${density}`), { recursive: true, force: true })
  }
  await rm(join(resources, 'drawable', 'splash.png'), { force: true })
  await writeFile(join(resources, 'drawable', 'splash.xml'), SPLASH)
  await writeFile(
    join(resources, 'values', 'ic_launcher_background.xml'),
    `<?xml version="1.0" encoding="utf-8"?>
<resources>
    <color name="ic_launcher_background">${manifest.splash}</color>
</resources>
`,
  )
}

/** Xcode creates the other sizes of the icon from the largest one. */
export const drawIosPictures = async (assets: string): Promise<void> => {
  await draw(join(assets, 'AppIcon.appiconset', 'AppIcon-512@2x.png'), 1024, 1, 0)
  for (const name of ['splash-2732x2732', 'splash-2732x2732-1', 'splash-2732x2732-2'])
    await draw(join(assets, 'Splash.imageset', `${name}.png`), 2732, 0.2, 0)
}
