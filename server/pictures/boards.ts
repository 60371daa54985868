/*
 * Draws the pictures of a goods description as SVG sheets 750 wide: attributes, colours, details,
 * sizes and care. Each function lays out its parts from fixed positions and passes them to
 * `sheet`, whose height follows the number of rows where that varies. Drawings of the goods go
 * through `framed`, which crops them to a box. One Board serves a whole sheet, since it gathers
 * the definitions that the parts refer to by id.
 */
import { glyph, words } from '../drawings/marks'
import { attrsOf, type Goods } from '../data/goods'
import { colours } from '../data/wares'
import { drawn, ground, type Kind, parts } from './goods'
import { Board } from './svg'

const INK = '#3a3434'
const GREY = '#8d8580'
const start = { colour: INK, anchor: 'start' }
const caption = { colour: GREY, weight: 400 }
export const FONTS = `font-family="'PingFang SC','Noto Sans CJK SC','Noto Sans SC','Microsoft YaHei',sans-serif"`

interface Box {
  x: number
  y: number
  width: number
  height: number
  radius?: number
}

/** Shows a part of a drawing in a box. */
export function framed(
  board: Board,
  drawing: string,
  { x, y, width, height, radius = 0 }: Box,
  view = '0 0 800 800',
) {
  // The clip path rounds the corners, and `slice` fills the box by cropping the longer side
  // evenly. A view of 376 by 376 in a box of 670 by 450 is scaled by 670 / 376, so about 252 units
  // of its height remain visible.
  const corner = board.define(
    (id) =>
      `<clipPath id="${id}"><rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}"/></clipPath>`,
  )
  return `<g clip-path="${corner}"><svg x="${x}" y="${y}" width="${width}" height="${height}" viewBox="${view}" preserveAspectRatio="xMidYMid slice">${drawing}</svg></g>`
}

/**
 * With the default `y` the line below the titles lies at 144, which leaves room before the
 * contents that start at 180.
 */
const heading = (title: string, english: string, y = 84) =>
  words(title, 375, y, 40, { colour: INK }) +
  words(english, 375, y + 38, 20, { ...caption }) +
  `<path d="M345 ${y + 60}H405" stroke="#d0a58a" stroke-width="3"/>`

const sheet = (board: Board, height: number, drawing: string, paper = '#fbf9f6') =>
  board.finish(
    `<rect width="750" height="${height}" fill="${paper}"/><g ${FONTS}>${drawing}</g>`,
    750,
    height,
    `0 0 750 ${height}`,
  )

function information(goods: Goods) {
  const board = new Board()
  const { look } = goods
  // Rows are 66 apart, and the sheet grows by the same 66. With five rows the last text stands at
  // 1106, its line at 1130, and the sheet ends at 1230.
  const rows = attrsOf(goods).map(({ attr_name, value }, at) => {
    const y = 842 + at * 66
    return (
      words(attr_name, 64, y, 28, { ...start, ...caption }) +
      words(value, 250, y, 28, { ...start, weight: 500 }) +
      `<path d="M64 ${y + 24}H686" stroke="#ebe5de" stroke-width="2"/>`
    )
  })
  const scene = ground(board, look.scene, look.colours[0]) + board.withShadow(drawn(board, look))
  return sheet(
    board,
    900 + rows.length * 66,
    framed(board, scene, { x: 0, y: 0, width: 750, height: 760 }) + rows.join(''),
  )
}

function shades(goods: Goods) {
  const board = new Board()
  // Shows at most six colours in two columns. The fourth has index 3 and lands at x 385, y 600. An
  // odd number leaves the last place empty, but the height still counts the full row.
  const cells = goods.colours.slice(0, 6).map((name, at) => {
    const x = 40 + (at % 2) * 345
    const y = 180 + Math.floor(at / 2) * 420
    const colour = colours[name]
    const scene = ground(board, 0, colour) + board.withShadow(drawn(board, goods.look, colour))
    return (
      framed(board, scene, { x, y, width: 325, height: 340, radius: 14 }) +
      `<circle cx="${x + 112}" cy="${y + 373}" r="12" fill="${colour}" stroke="#d9d2ca" stroke-width="2"/>` +
      words(name, x + 136, y + 383, 27, start)
    )
  })
  return sheet(
    board,
    200 + Math.ceil(cells.length / 2) * 420,
    heading('颜色展示', 'COLOURS') + cells.join(''),
  )
}

/**
 * Two texts for each kind, one for each detail view. Kinds that are not listed get the texts about
 * clothing in `details`.
 */
const remarks: Partial<Record<Kind, [string, string]>> = {
  bag: ['五金精致，走线平整', '包型挺括，通勤出游都能背'],
  shoe: ['鞋面柔软，走路不磨脚', '鞋底防滑，久站不累'],
  case: ['镜头围边，保护摄像头', '贴合机身，按键回弹灵敏'],
  gadget: ['开孔精准，不影响充电', '手感细腻，不易发黄'],
  gift: ['做工整齐，随单赠送体面', '独立包装，不易压坏'],
  house: ['边角圆滑，做工扎实', '材质环保，没有异味'],
}

function details({ look }: Goods) {
  const board = new Board()
  const scene = ground(board, look.scene + 1, look.colours[0]) + board.withShadow(drawn(board, look))
  // Both views crop the same scene. The fixed sheet height of 1320 fits two: the second starts at
  // 740 and its text stands at 1250. A third would need more height and another text.
  const views = parts[look.kind] ?? ['212 92 376 376', '440 400 320 320']
  const texts = remarks[look.kind] ?? ['领口走线平整，不易变形', '面料柔软亲肤，垂感自然']
  const cells = views.map((view, at) => {
    const y = 180 + at * 560
    return (
      framed(board, scene, { x: 40, y, width: 670, height: 450, radius: 14 }, view) +
      words(`0${at + 1}`, 44, y + 510, 34, { ...start, colour: '#c99f84' }) +
      words(texts[at], 104, y + 508, 29, { ...start, weight: 500 })
    )
  })
  return sheet(board, 1320, heading('细节展示', 'DETAILS') + cells.join(''))
}

/** [name, measure of the smallest size, difference to the next size], in centimetres. */
const measures: [Kind[], [string, number, number][]][] = [
  [
    ['trousers', 'shorts', 'skirt', 'miniskirt'],
    [
      ['腰围', 64, 4],
      ['臀围', 90, 4],
      ['长度', 96, 1],
    ],
  ],
  [
    ['dress'],
    [
      ['胸围', 84, 4],
      ['腰围', 66, 4],
      ['裙长', 112, 1],
    ],
  ],
  [
    ['shoe'],
    [
      ['脚长', 22.5, 0.5],
      ['鞋宽', 8.5, 0.2],
    ],
  ],
  [
    ['bag', 'case', 'gadget', 'gift', 'house'],
    [
      ['宽度', 8, 2],
      ['高度', 15, 1.5],
    ],
  ],
]
/**
 * Used for kinds that no group above names.
 */
const upper: [string, number, number][] = [
  ['胸围', 96, 4],
  ['衣长', 62, 1.5],
  ['肩宽', 42, 1.2],
  ['袖长', 56, 1],
]

function sizeChart({ look, ware, sizes }: Goods) {
  const board = new Board()
  const columns = measures.find(([kinds]) => kinds.includes(look.kind))?.[1] ?? upper
  // The first column holds the size name, so three measures share the 670 with it as four columns
  // of 167.5.
  const width = 670 / (columns.length + 1)
  // Rows are 62 high, so `y % 124` alternates between two values and stripes the table: 242 gives
  // 118 and the tinted fill, 304 gives 56 and white.
  const line = (cells: string[], y: number, isHead = false) =>
    `<rect x="40" y="${y}" width="670" height="62" fill="${isHead ? '#e9ddd2' : y % 124 < 62 ? '#ffffff' : '#f6f1eb'}"/>` +
    cells
      .map((cell, at) =>
        words(cell, 40 + width * (at + 0.5), y + 41, 26, { colour: INK, weight: isHead || !at ? 600 : 400 }),
      )
      .join('')
  // Goods without sizes get a single row with the smallest measures.
  const shown = sizes.length ? sizes : ['均码']
  const rows = shown.map((size, at) =>
    line(
      [size, ...columns.map(([, first, step]) => String(Math.round((first + step * at) * 10) / 10))],
      242 + at * 62,
    ),
  )
  const end = 242 + shown.length * 62
  return sheet(
    board,
    end + 110,
    heading('尺码参考', 'SIZE') +
      line([ware.sizeName ?? '尺码', ...columns.map(([name]) => name)], 180, true) +
      rows.join('') +
      words('单位：厘米。手工测量，误差1-3cm属正常范围。', 375, end + 56, 24, caption),
  )
}

function care() {
  const notes = [
    ['drop', '30℃以下', '轻柔手洗'],
    ['sun', '避免暴晒', '阴凉处晾干'],
    ['t-shirt', '深浅分开', '首次单独洗'],
    ['store-2', '一件起批', '当天发货'],
  ]
  // The four circles stand at 117, 289, 461 and 633, with the same margin of 117 on both sides.
  const cells = notes.map(([icon, first, second], at) => {
    const x = 117 + at * 172
    return (
      `<circle cx="${x}" cy="230" r="52" fill="#efe4da"/>` +
      glyph(icon, 50, x - 25, 205, '#a9785c') +
      words(first, x, 326, 26, { colour: INK, weight: 500 }) +
      words(second, x, 362, 23, caption)
    )
  })
  return sheet(new Board(), 430, heading('温馨提示', 'CARE') + cells.join(''), '#ffffff')
}

/**
 * The place in this array is the number of the picture, so reordering changes what an address
 * shows. A number outside 1 to 5 finds no function and gives undefined.
 */
const boards = [information, shades, details, sizeChart, care]

/** A picture of the goods' description, by its number from 1. */
export const board = (goods: Goods, number: number) => boards[number - 1]?.(goods)
