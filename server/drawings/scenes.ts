/*
 * Draws the app's larger static pictures as SVG texts: badges and header of the stall ranking,
 * adverts, explanations, the logo and a few placeholders. Flat drawings go through `picture`, some
 * with a gradient from `blend` that their shapes refer to by its id. `advert` and `avatar` use a
 * `Board` instead, because `drawn` needs one to draw clothes; there `finish` comes last. Later
 * shapes cover earlier ones, so the order of the parts in a text matters.
 */
import { readFileSync } from 'node:fs'
import { drawn, type Look } from '../pictures/goods'
import { Board, darker, lighter } from '../pictures/svg'
import { blend, glyph, picture, words } from './marks'

const RED = '#dc1e1e'

/**
 * The 16 rays stand π/8 (22.5°) apart and fill 0.45 of that, so the gaps are a little wider than
 * the rays. For x 600, y 150 and reach 520, the outer corners of the first ray are 1120 150 and
 * 1112 241.
 */
const rays = (x: number, y: number, reach: number, opacity: number) =>
  Array.from({ length: 16 }, (_, ray) => {
    const edge = (turn: number) => {
      const angle = ((ray + turn) * Math.PI) / 8
      return `${(x + Math.cos(angle) * reach).toFixed(0)} ${(y + Math.sin(angle) * reach).toFixed(0)}`
    }
    return `<path d="M${x} ${y}L${edge(0)}L${edge(0.45)}Z" fill="#fff" fill-opacity="${opacity}"/>`
  }).join('')

/** The badge with crown and number for places 1 to 3 of the stall ranking. */
export function rankBadge(place: number) {
  // `place` must be 1, 2 or 3; another number has no colour here.
  const colour = ['#f2b632', '#a9b4c4', '#d08a52'][place - 1]
  const deep = darker(colour, 0.28)
  const crown =
    '<path d="M14 40L8 14L28 26L48 6L68 26L88 14L82 40Z" fill="url(#metal)" stroke-linejoin="round"/>' +
    `<g fill="${deep}"><circle cx="8" cy="12" r="5"/><circle cx="48" cy="6" r="5"/><circle cx="88" cy="12" r="5"/></g>`
  // Starts at y 38, just above the foot of the crown at 40, so no gap shows between them.
  const plate = `<rect x="14" y="38" width="68" height="34" rx="10" fill="url(#metal)"/><rect x="14" y="38" width="68" height="5" fill="${deep}" fill-opacity=".35"/>`
  return picture(
    96,
    76,
    crown + plate + words(String(place), 48, 67, 30),
    blend('metal', lighter(colour, 0.3), deep),
  )
}

/** The badge for all other places. The app writes the number on it. */
export const plainBadge = () =>
  picture(
    96,
    76,
    '<path d="M18 18H78A10 10 0 0 1 88 28V56A10 10 0 0 1 78 66H18A10 10 0 0 1 8 56V28A10 10 0 0 1 18 18Z" fill="url(#metal)"/>',
    blend('metal', '#f3c9a4', '#d99a66'),
  )

export const rankHeader = () =>
  picture(
    750,
    350,
    `<rect width="750" height="350" fill="url(#ground)"/>${rays(600, 150, 520, 0.05)}` +
      words('档口排行榜', 48, 138, 62, { anchor: 'start' }) +
      words('按近30天的口碑、发货和退货情况排名', 50, 188, 26, {
        anchor: 'start',
        weight: 400,
        opacity: 0.85,
      }) +
      glyph('trophy', 170, 532, 52, '#ffd98a'),
    blend('ground', '#f0483e', '#b3121c'),
  )

/**
 * The two waves are translucent and overlap, so the ground gets lighter in steps towards the
 * bottom.
 */
export const downloadGround = () =>
  picture(
    750,
    1624,
    `<rect width="750" height="1624" fill="url(#ground)"/>` +
      `<circle cx="640" cy="160" r="300" fill="#fff" fill-opacity=".07"/><circle cx="60" cy="560" r="220" fill="#fff" fill-opacity=".06"/>` +
      `<path d="M0 1180C200 1090 420 1260 750 1120V1624H0Z" fill="#fff" fill-opacity=".1"/><path d="M0 1320C240 1220 480 1420 750 1270V1624H0Z" fill="#fff" fill-opacity=".12"/>`,
    blend('ground', '#ee4a3f', '#b0101a', 'x2=".3" y2="1"'),
  )

/**
 * `kind` and `colours` have no default, so the type demands them. `look` comes last and overrides
 * the rest.
 */
const garment = (look: Pick<Look, 'kind' | 'colours'> & Partial<Look>): Look => ({
  style: 0,
  pattern: 'plain',
  accent: '#ffffff',
  scene: 0,
  ...look,
})

/** A banner with a title on the left and some clothes on the right. */
function advert(height: number, from: string, to: string, title: string, line: string, looks: Look[]) {
  const board = new Board()
  const goods = looks
    .map((look, place) => {
      const size = height * 0.8
      // The last garment is centred at x 650, and each earlier one stands 0.56 of a size further
      // left, partly behind the next. At height 400 the size is 320, so two garments start at
      // 310.8 and 490.
      const left = 650 - (looks.length - 1 - place) * size * 0.56 - size / 2
      // Clothes are drawn in a square of 800 units, so height 400 gives the scale 0.4.
      return `<g transform="translate(${left} ${height * 0.1}) scale(${size / 800})">${drawn(board, look)}</g>`
    })
    .join('')
  const ground = board.blend([[0, from], [1, to]], 'x1="0" y1="0" x2="1" y2=".6"') // prettier-ignore
  const text =
    words(title, 48, height * 0.45, 56, { anchor: 'start' }) +
    words(line, 50, height * 0.45 + 52, 26, { anchor: 'start', weight: 400, opacity: 0.85 })
  // `picture` isn't used here, so the font family is set again for the texts. The goods come last
  // and would cover a title that reaches them.
  return board.finish(
    `<rect width="750" height="${height}" fill="${ground}"/><circle cx="600" cy="${height / 2}" r="${height * 0.62}" fill="#fff" fill-opacity=".1"/>` +
      `<g font-family="'PingFang SC','Noto Sans CJK SC','Noto Sans SC','Microsoft YaHei',sans-serif">${text}</g>${goods}`,
    750,
    height,
    `0 0 750 ${height}`,
  )
}

export const moreAdvert = () =>
  advert(400, '#2b2d42', '#c9807c', '更多好货', '每天上新 · 一件起批', [
    garment({ kind: 'cardigan', colours: ['#e7c9a9'] }),
    garment({ kind: 'dress', colours: ['#b9536a'], pattern: 'floral', accent: '#ffe3d6' }),
  ])

export const springAdvert = () =>
  advert(360, '#c4161c', '#f08a4b', '春节不打烊', '档口报名 · 节日照常接单', [
    garment({ kind: 'sweater', colours: ['#fff3df'], pattern: 'knit' }),
    garment({ kind: 'coat', colours: ['#8f1d24'] }),
  ])

export const avatar = () => {
  const board = new Board()
  const look = garment({ kind: 'cardigan', colours: ['#ee8f8b'] })
  return board.finish(`<rect width="800" height="800" fill="#fdeeee"/>${drawn(board, look)}`, 200, 200)
}

const card = (x: number, y: number, width: number, height: number, fill = '#fff') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="20" fill="${fill}"/>`

/**
 * `x` and `y` are the middle of the circle; the icon, 48 wide, starts 24 before it.
 */
const disc = (name: string, x: number, y: number, colour: string) =>
  `<circle cx="${x}" cy="${y}" r="46" fill="${colour}"/>${glyph(name, 48, x - 24, y - 24)}`

/** How drop-shipping works. Shown at the end of the goods page. */
export function shippingSteps() {
  const steps = [
    ['shopping-cart', '您下单', '填写买家的收件信息', '#ef6461'],
    ['store-2', '档口拿货', '当天打印备货单，现货当天拿', '#f2a246'],
    ['search-eye', '仓库验货', '核对款式、颜色和尺码', '#5b8def'],
    ['truck', '发给买家', '面单不含批发信息', '#44b586'],
  ]
  const rows = steps.map(([icon, title, text, colour], step) => {
    // The rows stand at y 176, 324, 472 and 620.
    const y = 176 + step * 148
    // The dashed line joins a circle to the one above, so the first row has none. In the second
    // row it runs from 232 to 270, between the circle ending at 222 and the one starting at 278.
    return (
      (step
        ? `<path d="M110 ${y - 92}V${y - 54}" stroke="#d9dce1" stroke-width="4" stroke-dasharray="4 8"/>`
        : '') +
      disc(icon, 110, y, colour) +
      words(`${step + 1}. ${title}`, 186, y - 6, 32, { colour: '#333', anchor: 'start' }) +
      words(text, 186, y + 34, 26, { colour: '#888', weight: 400, anchor: 'start' })
    )
  })
  // Spans y 716 to 812, below the last row, whose text sits at 654. A fifth step would stand at
  // 768 and run into it.
  const note =
    card(24, 716, 702, 96, '#fdeeee') +
    words('退货请寄到下单站点的退货地址，勿寄档口', 375, 775, 28, { colour: RED, weight: 500 })
  return picture(
    750,
    836,
    `<rect width="750" height="836" fill="#fff"/>${words('一件代发怎么走', 375, 76, 36, { colour: '#333' })}${rows.join('')}${note}`,
  )
}

/** Explains the order option "ship what is in stock, refund the rest". */
export const firstInStock = () =>
  picture(
    750,
    330,
    `<rect width="750" height="330" fill="#f3f4f5"/>${card(24, 24, 340, 282)}${card(386, 24, 340, 282)}` +
      disc('truck', 194, 116, '#44b586') +
      words('有货 2 件', 194, 210, 32, { colour: '#333' }) +
      words('先发给买家', 194, 256, 26, { colour: '#888', weight: 400 }) +
      disc('refund-2', 556, 116, '#f2a246') +
      words('缺货 1 件', 556, 210, 32, { colour: '#333' }) +
      words('退回账户余额', 556, 256, 26, { colour: '#888', weight: 400 }),
  )

/** Shows the card in the parcel that asks the buyer for a review. */
export const reviewCard = () =>
  picture(
    750,
    430,
    `<rect width="750" height="430" fill="#f3f4f5"/><g transform="rotate(-3 375 215)"><rect x="125" y="55" width="500" height="320" rx="22" fill="url(#paper)"/>` +
      `<rect x="145" y="75" width="460" height="280" rx="14" fill="none" stroke="#fff" stroke-opacity=".6" stroke-width="2"/>` +
      words('评价有礼', 375, 170, 58) +
      words('喜欢这件宝贝，请晒图留言', 375, 226, 28, { weight: 400, opacity: 0.92 }) +
      `${[0, 1, 2, 3, 4].map((star) => glyph('star', 42, 260 + star * 47, 262, '#ffe08a')).join('')}</g>`,
    blend('paper', '#f5645c', '#c41a26'),
  )

/**
 * Resolved from this module, so the folder in which the server starts doesn't matter. `logo` puts
 * the rectangle right after the opening tag, behind the drawing itself; `$&` keeps that tag.
 */
const phoneLogo = new URL('../../phone/assets/logo.svg', import.meta.url)

/** The app's logo on a coloured background. */
export const logo = () =>
  readFileSync(phoneLogo, 'utf8').replace(
    /<svg[^>]*>/,
    `$&<rect width="1024" height="1024" rx="224" fill="${RED}"/>`,
  )

/** The corner with a pin that marks pinned favourites. */
export const topCorner = () =>
  picture(72, 72, `<path d="M0 14A14 14 0 0 1 14 0H72L0 72Z" fill="${RED}"/>${glyph('pushpin-2', 30, 6, 6)}`)

/**
 * The back with the tab comes first, then the lighter front covers it from y 42 down.
 */
export const folder = () =>
  picture(
    128,
    128,
    '<path d="M14 30A10 10 0 0 1 24 20H52L64 34H104A10 10 0 0 1 114 44V98A10 10 0 0 1 104 108H24A10 10 0 0 1 14 98Z" fill="#f0a93a"/><path d="M14 52A10 10 0 0 1 24 42H104A10 10 0 0 1 114 52V98A10 10 0 0 1 104 108H24A10 10 0 0 1 14 98Z" fill="#ffc862"/>',
  )

export const nobody = () =>
  picture(
    200,
    200,
    '<rect width="200" height="200" fill="#eceef1"/><circle cx="100" cy="78" r="36" fill="#c3c8d0"/><path d="M30 200C30 150 62 126 100 126S170 150 170 200Z" fill="#c3c8d0"/>',
  )

/**
 * Contains a text, so server/files.ts sends it as SVG and not as PNG.
 */
export const licence = () =>
  picture(
    240,
    170,
    '<rect x="6" y="6" width="228" height="158" rx="10" fill="#f7f8fa" stroke="#c9ced6" stroke-width="3"/><path d="M40 62H150M40 88H180M40 114H120" stroke="#d4d8de" stroke-width="9" stroke-linecap="round"/><circle cx="184" cy="122" r="22" fill="none" stroke="#e58e8e" stroke-width="5"/>' +
      words('营业执照', 120, 42, 22, { colour: '#a4aab3' }),
  )
