/*
 * Turns a `Look` into a picture of goods. The table of kinds supplies a drawing function and its
 * fit, `drawn` places the result in a field of 800 by 800, and `goodsPicture` adds the background
 * and chooses the part to show through the view box. One board passes through all these steps.
 * `pictureAddress` goes the other way and writes a `Look` as text, which the picture route reads
 * back before drawing.
 */
import { bag, gadget, gift, phoneCase, shoe } from './things'
import { dress, skirt, trousers } from './bottoms'
import { house } from './house'
import { Board, brightness, type Cloth, darker, lighter, mix, type Pattern } from './svg'
import { blazer, cardigan, coat, hoodie, polo, puffer, shirt, sweater, tee } from './tops'

/**
 * Returns markup in the coordinates of the field of 800 by 800. Each function gives `style` its
 * own meaning.
 */
type Draw = (board: Board, cloth: Cloth, style: number) => string

/** `middle` (a y coordinate) and `scale` make all kinds fill the picture alike. */
const kinds = {
  tee: { draw: tee, middle: 408, scale: 1.13 },
  polo: { draw: polo, middle: 404, scale: 1.13 },
  shirt: { draw: shirt, middle: 408, scale: 1.1 },
  hoodie: { draw: hoodie, middle: 384, scale: 1.04 },
  sweater: { draw: sweater, middle: 396, scale: 1.08 },
  cardigan: { draw: cardigan, middle: 400, scale: 1.08 },
  blazer: { draw: blazer, middle: 404, scale: 1.08 },
  coat: { draw: coat, middle: 406, scale: 1.06 },
  puffer: { draw: puffer, middle: 384, scale: 1.06 },
  dress: { draw: dress, middle: 412, scale: 1.09 },
  skirt: { draw: skirt, middle: 400, scale: 1.2 },
  miniskirt: { draw: (board, cloth) => skirt(board, cloth, 1), middle: 338, scale: 1.5 },
  trousers: { draw: trousers, middle: 396, scale: 1.06 },
  shorts: { draw: (board, cloth) => trousers(board, cloth, 3), middle: 262, scale: 1.6 },
  bag: { draw: bag, middle: 420, scale: 1.12 },
  shoe: { draw: shoe, middle: 430, scale: 1.1 },
  case: { draw: phoneCase, middle: 405, scale: 1.04 },
  gadget: { draw: gadget, middle: 404, scale: 1.08 },
  gift: { draw: gift, middle: 410, scale: 1.16 },
  house: { draw: house, middle: 412, scale: 1.04 },
} satisfies Record<string, { draw: Draw; middle: number; scale: number }>

/**
 * Comes from the keys of the table, so a new entry there also extends `isKind` and the addresses
 * that the route accepts.
 */
export type Kind = keyof typeof kinds
export const isKind = (name: string): name is Kind => Object.hasOwn(kinds, name)

/** Everything that decides how goods are drawn. */
export interface Look {
  /**
   * Keys must not contain a hyphen, since the address is split at hyphens.
   */
  kind: Kind
  /**
   * Shorts and miniskirts ignore this and pass a fixed style to the function they share with
   * trousers and skirts.
   */
  style: number
  pattern: Pattern
  /**
   * A "#" with six lowercase hex digits. The address drops the "#", and other forms fail when it
   * is read back.
   */
  accent: string
  /** The drawn colour first, then the other colours of the goods. */
  colours: string[]
  /**
   * A whole number from 0 up; remainders of it choose the tint, the light and the hanger.
   */
  scene: number
}

/** The address contains the whole `Look`: "/api/pictures/goods/dress-0-floral-f7f1e3-12-a9bd9b_ecc6c4/front-400.jpg" */
export const pictureAddress = (
  { kind, style, pattern, accent, scene, colours }: Look,
  view: View,
  size: number,
) =>
  `/api/pictures/goods/${kind}-${style}-${pattern}-${accent.slice(1)}-${scene}-${colours.map((colour) => colour.slice(1)).join('_')}/${view}-${size}.jpg`

/**
 * The order matters: `goodsPicture` adds the index to the scene, so moving an entry changes the
 * backgrounds of existing addresses.
 */
export const views = ['front', 'colours', 'detail', 'close'] as const
export type View = (typeof views)[number]
export const isView = (name: string): name is View => views.includes(name as View)

/** Changes the colour of a print if it would hardly be visible on the cloth. */
function contrasting(accent: string, colour: string) {
  // For example, cloth of brightness 0.8 and a print of 0.9 differ by only 0.1, so the print is
  // darkened. On cloth of 0.5 or less it is lightened instead.
  if (Math.abs(brightness(colour) - brightness(accent)) > 0.2) return accent
  return brightness(colour) > 0.5 ? darker(accent, 0.5) : lighter(accent, 0.6)
}

export function drawn(board: Board, look: Look, colour = look.colours[0]) {
  const { draw, middle, scale } = kinds[look.kind]
  const cloth: Cloth = { colour, accent: contrasting(look.accent, colour), pattern: look.pattern }
  // Transforms apply from right to left: `middle` moves to the origin, the drawing is scaled there
  // and then moved to 404. For a tee, y 408 lands on 404 and y 308 on 404 - 113 = 291.
  return `<g transform="translate(400 404) scale(${scale}) translate(-400 ${-middle})">${draw(board, cloth, look.style)}</g>`
}

const tints = ['#efe6da', '#f3e4e0', '#e3e9e2', '#e2e8ef', '#ebe5f0', '#f4ecd9', '#e9e9e7', '#f0e0d0']

/** The background: a wall with one of several lights and tints. */
export function ground(board: Board, scene: number, colour: string) {
  // Tints repeat after 8 scenes and the shapes below after 6, so a pair of both returns only after
  // 24. A little of the goods' colour ties the wall to them.
  const wall = mix(tints[scene % tints.length], colour, 0.05)
  const pale = lighter(wall, 0.62)
  const deep = darker(wall, 0.1)
  const light = board.glow(
    [
      [0, pale],
      [0.6, wall],
      [1, mix(wall, deep, 0.75)],
    ],
    'cx=".34" cy=".26" r=".95"',
  )
  const soft = board.blur(10)
  // Reaches 400 beyond the field on each side, so a view box larger than the field still finds
  // wall.
  const base = `<rect x="-400" y="-400" width="1600" height="1600" fill="${light}"/>`
  switch (scene % 6) {
    case 1:
      return `${base}<path d="M140 800V352C140 208 256 92 400 92S660 208 660 352V800Z" fill="${pale}" fill-opacity=".62"/>`
    case 2:
      return `${base}<g fill="#fff" fill-opacity=".36" filter="${soft}"><path d="M-60 60L300 -80L520 860L160 1000Z"/><path d="M350 -100L440 -134L660 806L570 840Z"/></g>`
    case 3:
      return `${base}<circle cx="400" cy="396" r="322" fill="${pale}" fill-opacity=".6"/>`
    case 4:
      return `${base}<rect x="-400" y="640" width="1600" height="560" fill="${board.blend([
        [0, deep, 0.5],
        [1, wall, 0],
      ])}"/><path d="M-400 640H1200" stroke="${deep}" stroke-opacity=".35" stroke-width="2"/>`
    case 5:
      return `${base}<path d="M-400 800L1200 200V1200H-400Z" fill="${deep}" fill-opacity=".32"/>`
    // Remainder 0 keeps the plain wall.
    default:
      return base
  }
}

/** The hook of a clothes hanger, for clothes with shoulders. */
const hanger = (kind: Kind) =>
  ['tee', 'polo', 'shirt', 'sweater', 'cardigan', 'blazer', 'coat', 'dress'].includes(kind)
    ? '<path d="M400 96V62C400 46 424 48 422 30C420 12 388 10 386 32" fill="none" stroke="#8f8a84" stroke-width="7" stroke-linecap="round"/>'
    : ''

/** The view boxes of the views "detail" and "close". Other kinds show collar and cuff. */
export const parts: Partial<Record<Kind, [string, string]>> = {
  dress: ['220 60 360 360', '260 400 340 340'],
  trousers: ['250 60 300 300', '200 440 330 330'],
  shorts: ['200 120 400 400', '130 330 340 340'],
  skirt: ['230 110 330 330', '330 360 330 330'],
  miniskirt: ['200 130 400 400', '330 360 330 330'],
  bag: ['230 330 330 330', '180 140 400 400'],
  shoe: ['110 330 420 420', '330 330 400 400'],
  case: ['230 70 300 300', '240 400 330 330'],
  gadget: ['220 200 380 380', '300 330 330 330'],
  gift: ['210 180 380 380', '150 300 380 380'],
  house: ['210 180 380 380', '330 330 380 380'],
}

function shades(board: Board, look: Look) {
  // With one colour the copy behind repeats it. Without a third colour the layout changes to two
  // goods, and colours after the third aren't drawn.
  const [first, second = first, third] = look.colours
  // Turning and scaling both happen around the centre at 400, 400, so `x` alone decides how far a
  // copy sticks out at the side.
  const back = (colour: string, x: number, turn: number) =>
    board.withShadow(
      `<g transform="translate(${x} -14) rotate(${turn} 400 400) translate(400 400) scale(.8) translate(-400 -400)">${drawn(board, look, colour)}</g>`,
    )
  return (
    back(second, third ? 150 : 116, 7) +
    (third ? back(third, -150, -7) : '') +
    board.withShadow(
      `<g transform="translate(${third ? 0 : -84} 46) translate(400 400) scale(.86) translate(-400 -400)">${drawn(board, look)}</g>`,
    )
  )
}

export function goodsPicture(look: Look, view: View, size: number) {
  const board = new Board()
  // Gives the views of the same goods different backgrounds: scene 12 uses 12, 13, 14 and 15,
  // which have the shapes 0, 1, 2 and 3.
  const back = ground(board, look.scene + views.indexOf(view), look.colours[0])
  // Returns early because `shades` adds a shadow to each copy itself and needs the whole field.
  if (view === 'colours') return board.finish(back + shades(board, look), size, size)
  // The hook stays outside the scaling in `drawn`, so its size is the same for all clothes. It
  // comes before them in the markup, and they cover its lower end.
  const hung = view === 'front' && look.scene % 3 === 0 ? hanger(look.kind) : ''
  // A smaller view box enlarges the same drawing: 376 of 800 units shows it about 2.1 times as
  // large.
  const field = {
    front: '0 0 800 800',
    detail: parts[look.kind]?.[0] ?? '212 92 376 376',
    close: parts[look.kind]?.[1] ?? '440 400 320 320',
  }[view]
  return board.finish(back + board.withShadow(hung + drawn(board, look)), size, size, field)
}
