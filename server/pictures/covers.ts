/*
 * Composes SVG drawings for adverts, activities, popups, badges, stall fronts, categories and
 * contact codes. Each exported drawing function creates its own board, takes fills and shadows
 * from it while it joins the markup, and lets the same board finish the picture. Later markup
 * covers earlier markup, so backgrounds come first and texts follow the goods. The result is a
 * string; turning it into an image is left to the caller.
 */
import { renderSVG } from 'uqr'
import type { Activity } from '../data/activities'
import { marketOf } from '../data/goods'
import { type Advert, coverLooks } from '../data/home'
import type { Shop } from '../data/shops'
import { glyph, words } from '../drawings/marks'
import { FONTS } from './boards'
import { drawn, isKind, type Look } from './goods'
import { Board, darker, escaped, lighter, mix } from './svg'

/**
 * Makes x the left edge of a text. Texts without it get a middle x, as the heading at 375 does in
 * a cover 750 wide.
 */
const left = { anchor: 'start' }

/** Goods in a row, partly overlapping, with the first in front. */
const row = (board: Board, looks: Look[], x: number, y: number, size: number, step: number) =>
  looks
    .map(
      (look, at) =>
        `<g transform="translate(${x + at * step} ${y + (at % 2) * size * 0.05}) scale(${size / 800}) rotate(${[-3, 4, -2][at % 3]} 400 400)">${board.withShadow(drawn(board, look), 20)}</g>`,
    )
    .reverse()
    .join('')

/**
 * Coordinates stay in drawing units, because only the output size is multiplied. A cover of 750 by
 * 400 comes out as 1500 by 800 with the default scale.
 */
const finish = (board: Board, width: number, height: number, drawing: string, scale = 2) =>
  board.finish(`<g ${FONTS}>${drawing}</g>`, width * scale, height * scale, `0 0 ${width} ${height}`)

const sweep = (board: Board, from: string, to: string) =>
  board.blend(
    [
      [0, from],
      [0.55, mix(from, to, 0.42)],
      [1, to],
    ],
    'x1="0" y1="0" x2="1" y2=".5"',
  )

/**
 * Centres and radii follow the size of the cover. At 750 by 400 the first circle has its centre at
 * 540, 200 and a radius of 248, so the edges of the picture cut it off.
 */
const bubbles = (width: number, height: number) =>
  `<g fill="#fff"><circle cx="${width * 0.72}" cy="${height * 0.5}" r="${height * 0.62}" fill-opacity=".1"/><circle cx="${width * 0.82}" cy="${height * 0.4}" r="${height * 0.42}" fill-opacity=".1"/><circle cx="${width * 0.05}" cy="${height * 1.05}" r="${height * 0.36}" fill-opacity=".06"/></g>`

export function advertCover({ title, line, from, to, id }: Advert, site: string) {
  const board = new Board()
  // The two goods start at x 356 and 482 and are 300 wide, so the second runs past the right edge
  // at 750 and is cropped on purpose of the layout numbers.
  return finish(
    board,
    750,
    400,
    `<rect width="750" height="400" fill="${sweep(board, from, to)}"/>${bubbles(750, 400)}${row(board, coverLooks(site, id, 2), 356, 46, 300, 126)}` +
      words(title, 48, 168, title.length > 5 ? 54 : 62, left) +
      words(line, 50, 220, 27, { ...left, weight: 400, opacity: 0.88 }) +
      `<rect x="48" y="258" width="150" height="48" rx="24" fill="#fff" fill-opacity=".92"/>` +
      words('去看看', 114, 291, 25, { colour: darker(from, 0.1), weight: 600 }) +
      glyph('arrow-right-s', 26, 156, 269, from),
  )
}

const sizes = { wide: [750, 300], column: [702, 244], head: [750, 460], rules: [750, 330] } as const
export type CoverShape = keyof typeof sizes
/**
 * Checks own keys only, so an inherited name such as "toString" is refused. Call it before
 * `activityCover`, which destructures the entry and would throw without one.
 */
export const isCoverShape = (name: string): name is CoverShape => Object.hasOwn(sizes, name)

export function activityCover(
  { name, desc, theme, id, phone = '' }: Activity,
  shape: CoverShape,
  site: string,
) {
  const board = new Board()
  const [width, height] = sizes[shape]
  const back = `<rect width="${width}" height="${height}" fill="${sweep(board, darker(theme, 0.25), lighter(theme, 0.3))}"/>`
  // The rules are a plain text card and share nothing with the layout of the other shapes, so they
  // return early. Their baselines at 146, 200 and 254 stay inside the card, which ends at 310.
  if (shape === 'rules') {
    const lines = [
      '1. 活动期间下单，档口照常拿货、发货。',
      '2. 带活动标志的商品参加本次活动。',
      `3. 报名咨询：${phone}，点图片可拨打。`,
    ]
    const card = `<rect x="24" y="20" width="702" height="290" rx="20" fill="#fff" fill-opacity=".94"/>`
    return finish(
      board,
      width,
      height,
      `<rect width="750" height="330" fill="${theme}"/>${card}${words('活动说明', 375, 84, 34, { colour: theme })}` +
        lines
          .map((text, at) => words(text, 60, 146 + at * 54, 27, { ...left, colour: '#5a5350', weight: 400 }))
          .join(''),
    )
  }
  const big = shape === 'column' ? 44 : 58
  // Goods are sized by the height of the shape. "wide" gives 300 * 0.98 = 294 with a step of
  // 117.6, so its three goods start at 315, 432.6 and 550.2 and the last one is cropped at 750.
  const size = height * (shape === 'head' ? 0.78 : 0.98)
  return finish(
    board,
    width,
    height,
    back +
      bubbles(width, height) +
      row(
        board,
        coverLooks(site, id, shape === 'wide' ? 3 : 2),
        width * 0.42,
        height * 0.03,
        size,
        size * 0.4,
      ) +
      words(name, 40, height * 0.46, big, left) +
      words(desc, 42, height * 0.46 + big * 0.9, 25, { ...left, weight: 400, opacity: 0.9 }),
  )
}

/** The badge on the pictures of goods that take part in an activity. As wide as its text. */
export function badge({ badge: word = '', theme }: Activity) {
  const board = new Board()
  // Allows 28 units for each character and 28 for both margins together, so four characters give
  // 140. An empty word still leaves a narrow shape of 28.
  const width = 28 + word.length * 28
  const fill = board.blend([
    [0, lighter(theme, 0.16)],
    [1, darker(theme, 0.08)],
  ])
  return finish(
    board,
    width,
    70,
    `<path d="M4 4H${width - 4}V56L${width / 2} 67L4 56Z" fill="${fill}" stroke="#fff" stroke-width="3" stroke-linejoin="round"/>${words(word, width / 2, 42, 26)}`,
  )
}

interface Notice {
  title: string
  line: string
  lines: string[]
  /**
   * Only decides whether the hint at the foot is drawn; the address itself doesn't appear in the
   * picture.
   */
  href: string
}

export function popup({ title, line: message, lines, href }: Notice) {
  const board = new Board()
  const red = board.blend([
    [0, '#f0584b'],
    [1, '#c01a24'],
  ])
  // Rows are 76 high and 96 apart. Three of them end at 738, clear of the hint at 815, while a
  // fourth would reach 834.
  const rows = lines.map(
    (line, at) =>
      `<rect x="70" y="${470 + at * 96}" width="480" height="76" rx="38" fill="#fff4ea"/>${words(line, 310, 520 + at * 96, 32, { colour: '#a8352d', weight: 600 })}`,
  )
  return finish(
    board,
    620,
    860,
    `<rect width="620" height="860" rx="36" fill="${red}"/><circle cx="310" cy="170" r="260" fill="#fff" fill-opacity=".07"/><circle cx="310" cy="170" r="180" fill="#fff" fill-opacity=".08"/>` +
      glyph('megaphone', 150, 235, 70, '#ffe3b0') +
      words(title, 310, 330, 62) +
      words(message, 310, 388, 27, { weight: 400, opacity: 0.9 }) +
      rows.join('') +
      (href && words('点击查看详情', 310, 815, 27, { weight: 500, opacity: 0.92 })),
  )
}

const awnings = ['#b5483c', '#3f6f8f', '#4f7a62', '#a87a3f', '#7d5a8c', '#c97a86', '#39465e']

/** The front of a stall with its name and some of its goods. */
export function stallFront(shop: Shop) {
  const board = new Board()
  // The remainder ties the colour to the id, so a stall keeps it between drawings: id 9 gets index
  // 2. Reordering the list or changing its length recolours stalls.
  const colour = awnings[shop.id % awnings.length]
  const looks = marketOf(shop.site)
    .goodsOf(shop)
    .slice(0, 3)
    .map(({ look }) => look)
  // Ten stripes of 40 fill the width of 400. The arc at the end of each one bulges downwards and
  // makes the scalloped edge.
  const stripes = Array.from(
    { length: 10 },
    (_, at) =>
      `<path d="M${at * 40} 128H${at * 40 + 40}V168A20 18 0 0 1 ${at * 40} 168Z" fill="${at % 2 ? '#fbf6ee' : colour}"/>`,
  ).join('')
  // At this scale the field of 800 becomes 136 wide, so the third goods end at 6 + 248 + 136 =
  // 390. With fewer goods the places on the right stay empty.
  const goods = looks
    .map(
      (look, at) =>
        `<g transform="translate(${6 + at * 124} 196) scale(.17)">${board.withShadow(drawn(board, look), 20)}</g>`,
    )
    .join('')
  // Cut before escaping, so the cut can't split an escape sequence.
  const name = escaped(shop.name.slice(0, 6))
  return finish(
    board,
    400,
    400,
    `<rect width="400" height="400" fill="${board.blend([
      [0, '#efe6da'],
      [1, '#d9cbb9'],
    ])}"/><rect y="180" width="400" height="186" fill="${board.blend([
      [0, '#fffaf2'],
      [1, '#f3e7d6'],
    ])}"/>` +
      `<path d="M14 204H386" stroke="#8b7d70" stroke-width="5" stroke-linecap="round"/>${goods}<rect y="362" width="400" height="38" fill="${darker(colour, 0.35)}"/><rect y="362" width="400" height="6" fill="#fff" fill-opacity=".2"/>` +
      `<rect y="0" width="400" height="132" fill="${board.blend([
        [0, darker(colour, 0.18)],
        [1, darker(colour, 0.34)],
      ])}"/>${words(name, 200, 88, Math.min(66, 350 / name.length), { colour: '#fff6e6' })}${stripes}<path d="M0 128H400" stroke="#000" stroke-opacity=".18" stroke-width="5"/>`,
    1,
  )
}

const shades = ['#a9bd9b', '#e3cdb0', '#93abc2', '#ecc6c4', '#b9a6cc', '#c2a47c', '#b97d78', '#55779f']

/** The picture of a category: one of its goods. */
export function categoryPicture(kind: string, style: number, id: number) {
  // The route answers an undefined drawing with "not found".
  if (!isKind(kind)) return undefined
  const board = new Board()
  const look: Look = {
    kind,
    style,
    pattern: kind === 'trousers' && style < 2 ? 'denim' : 'plain',
    accent: '#f7f1e3',
    scene: 0,
    colours: [shades[id % shades.length]],
  }
  return board.finish(
    `<rect width="800" height="800" fill="#f7f6f4"/>${board.withShadow(drawn(board, look))}`,
    300,
    300,
  )
}

/** A QR code with a stall's contact in a chat app. Its address doesn't exist. */
export function contactCode(shop: Shop, app: string) {
  const code = renderSVG(`https://chat.example.com/${app}/${shop.id}`, { border: 2 })
  const board = new Board()
  const colour = app === 'qq' ? '#3a86e0' : '#2aa65a'
  // Replaces everything up to and including the opening svg tag, and keeps the view box so that
  // the code scales into a square of 380. The closing tag of the code then closes the new element.
  // The `s` flag lets the match run across line breaks.
  const inner = code.replace(
    /^.*?<svg[^>]*viewBox="([^"]+)"[^>]*>/s,
    '<svg x="110" y="150" width="380" height="380" viewBox="$1">',
  )
  return finish(
    board,
    600,
    680,
    `<rect width="600" height="680" fill="#fff"/><rect width="600" height="110" fill="${colour}"/>${words(escaped(shop.name), 300, 70, 38)}${inner}${words('扫一扫，加档口好友', 300, 610, 28, { colour: '#777', weight: 400 })}`,
    1,
  )
}
