/*
 * Builds SVG texts from small parts: `glyph` and `words` draw an icon or a text, `blend` defines a
 * gradient, and `picture` wraps the result into a complete document. `menuIcon` and `wordMark`
 * combine them into square tiles with an icon or a short word. Icons come from `own` first and
 * then from the installed icon set, which is loaded at the first need and kept in `icons`.
 */
import { createRequire } from 'node:module'
import { darker, lighter } from '../pictures/svg'

interface IconSet {
  icons: Record<string, { body: string }>
}

/**
 * An ES module has no `require` of its own; this one loads the JSON file synchronously, so that
 * `shape` needn't be async.
 */
const load = createRequire(import.meta.url)
let icons: IconSet['icons'] | undefined

/** Additional icons (24 × 24) that the icon set doesn't have. */
const own: Record<string, string> = {
  heel: 'M2.500 5.500C5 5.500 6 8 8.500 10.800C11 13.500 15 14 18 15C20.500 15.800 22 17 22 19H13C9.500 19 7.500 16.500 5.500 13.500V19H3.800V11C3.800 9 2.500 8 2.500 5.500Z',
  sneaker:
    'M2 8.500C3.500 10 6 10 7.500 7.500L10.500 6L14.500 11.200L19 12.600C21.200 13.300 22 14.800 22 16H2ZM2 17.300H22V18.500C22 19 21.600 19.500 21 19.500H3C2.400 19.500 2 19 2 18.500ZM11 9L13 8.300L13.600 9.100L11.700 9.900ZM12.600 11L14.500 10.300L15.200 11.200L13.300 11.900Z',
  pad: 'M4 4.500H20A2 2 0 0 1 22 6.500V17.500A2 2 0 0 1 20 19.500H4A2 2 0 0 1 2 17.500V6.500A2 2 0 0 1 4 4.500ZM4 6.500V17.500H17.500V6.500ZM19.750 11A1 1 0 1 0 19.750 13A1 1 0 1 0 19.750 11Z',
  strap:
    'M8.500 1.500H15.500L16.200 6H7.800ZM7 7.200H17A1.500 1.500 0 0 1 18.500 8.700V15.300A1.500 1.500 0 0 1 17 16.800H7A1.500 1.500 0 0 1 5.500 15.300V8.700A1.500 1.500 0 0 1 7 7.200ZM11.300 9.200V12.700L13.900 14.200L14.600 13L12.700 11.900V9.200ZM7.800 18H16.200L15.500 22.500H8.500Z',
  holder:
    'M9.500 1.500H17A1.500 1.500 0 0 1 18.500 3V14.500A1.500 1.500 0 0 1 17 16H9.500A1.500 1.500 0 0 1 8 14.500V3A1.500 1.500 0 0 1 9.500 1.500ZM10 3.500V12.500H16.500V3.500ZM5.500 9H6.800V17.200H18.500V18.500H13.500V20.500H18V22H6V20.500H11.500V18.500H6.500A1 1 0 0 1 5.500 17.500Z',
}

/** An icon's SVG: one of `own`, or the filled version in the icon set. */
function shape(name: string) {
  // With `evenodd`, an outline inside another one can cut a hole, such as the screen in `pad`.
  if (own[name]) return `<path fill-rule="evenodd" d="${own[name]}"/>`
  icons ??= (load('@iconify-json/ri/icons.json') as IconSet).icons
  // An unknown name gives an empty icon, not an error.
  return icons[`${name}-fill`]?.body ?? ''
}

/**
 * The inner `viewBox` scales the 24 units to `size`. `color` is set as well, for icon bodies that
 * use `currentColor`.
 */
export const glyph = (name: string, size: number, x: number, y: number, colour = '#fff') =>
  `<svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="0 0 24 24" fill="${colour}" color="${colour}">${shape(name)}</svg>`

/**
 * `y` is the baseline. The text goes into the markup as it is, so it must be free of `<` and `&`.
 */
export const words = (
  text: string,
  x: number,
  y: number,
  size: number,
  { colour = '#fff', weight = 700, anchor = 'middle', opacity = 1 } = {},
) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-weight="${weight}" fill="${colour}" fill-opacity="${opacity}" text-anchor="${anchor}">${text}</text>`

export const picture = (width: number, height: number, drawing: string, definitions = '') =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" ` +
  `font-family="'PingFang SC','Noto Sans CJK SC','Noto Sans SC','Microsoft YaHei',sans-serif">` +
  `${definitions && `<defs>${definitions}</defs>`}${drawing}</svg>`

/**
 * A shape refers to the gradient with `url(#id)`, so both ids must agree. By default it runs from
 * the top left to the bottom right.
 */
export const blend = (id: string, from: string, to: string, direction = 'x2="1" y2="1"') =>
  `<linearGradient id="${id}" x1="0" y1="0" ${direction}><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`

/** A square with rounded corners, slightly lighter at the top. */
const square = (colour: string, inside: string, radius: number) =>
  picture(
    128,
    128,
    `<rect width="128" height="128" rx="${radius}" fill="url(#ground)"/>${inside}`,
    blend('ground', lighter(colour, 0.18), darker(colour, 0.04), 'x2="0" y2="1"'),
  )

export const menuIcon = (colour: string, name: string) => square(colour, glyph(name, 68, 30, 30), 44)

/** Replaces the logo of another company with a word. */
export function wordMark(colour: string, word: string) {
  // Four or more characters, as in 1688, get size 34.
  const size = { 1: 76, 2: 50, 3: 38 }[word.length] ?? 34
  // The baseline lies 0.36 of the size below the middle, so that the word looks centred: size 50
  // gives y = 82.
  return square(colour, words(word, 64, 64 + size * 0.36, size), 30)
}
