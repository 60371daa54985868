/*
 * Serves the app's static pictures, drawn on demand, and the files uploaded to this server. A
 * picture request is reduced to its bare file name, looked up in `pictures`, drawn once and kept
 * in `drawn`; then it goes out as PNG, or as SVG if it has text. Uploads are taken from the
 * current state at each request.
 */
import { Hono, type Context } from 'hono'
import { makeUploads } from './data/uploads'
import { menuIcon, wordMark } from './drawings/marks'
import * as scenes from './drawings/scenes'
import type { State } from './state'

/**
 * A function, so that nothing is drawn before the first request for the picture.
 */
type Draw = () => string
/**
 * `sign` is an icon name where `menuIcon` draws it and a word where `wordMark` does.
 */
type Icons = Record<string, [colour: string, sign: string]>

/**
 * A sign must be a name in `own` of marks.ts or, with `-fill` added, in the icon set; otherwise
 * the tile stays without an icon.
 */
const menu: Icons = {
  searchImage: ['#ef6461', 'camera-lens'],
  newGoods: ['#f2a246', 'sparkling-2'],
  hotGoods: ['#5b7ff0', 'fire'],
  bestShop: ['#44b586', 'store-2'],
  refundGuarantee: ['#2fa7a0', 'shield-check'],
  mobile: ['#5b7ff0', 'smartphone'],
  earphonecase: ['#8a6ee8', 'headphone'],
  ipad: ['#3d9be0', 'pad'],
  watch: ['#56617a', 'strap'],
  phoneholder: ['#2fa7a0', 'holder'],
  accessories: ['#e77fa8', 'jewelry'],
  womenshose: ['#e5709b', 'heel'],
  childrenshose: ['#3d9be0', 'sneaker'],
  gift: ['#a974de', 'gift'],
  cate: ['#4eaad6', 'apps'],
}

const platforms: Icons = {
  pdd: ['#d9363e', '拼'],
  tb: ['#f27a1a', '淘'],
  tm: ['#c81623', '天猫'],
  jd: ['#cf2233', '京'],
  dy: ['#22232b', '抖'],
  xp: ['#e8582c', '虾'],
  xhs: ['#e23a52', '小红书'],
  ks: ['#f2722b', '快手'],
  '1688': ['#ef7d22', '1688'],
  tgc: ['#d98a1f', '淘工厂'],
  sph: ['#2aa65a', '微店'],
  tiktok: ['#2b2c36', 'TK'],
  tt: ['#e0563b', '淘特'],
  zfb: ['#3a86e0', '支'],
  other: ['#8f97a6', '其他'],
  payment_way_1: ['#3a86e0', '支'],
  payment_way_2: ['#2aa65a', '微信'],
}

const sites: Icons = {
  www: ['#dc5a5a', '广'],
  hz: ['#5aa77d', '杭'],
  pn: ['#d9785c', '普'],
  yw: ['#c98a2e', '义'],
  py: ['#8e7cc3', '濮'],
  xt: ['#4a76b8', '新'],
  sh: ['#e0719a', '沙'],
  wz: ['#7a6a58', '温'],
  tz: ['#cf6f8f', '台'],
  qz: ['#3f97a8', '泉'],
  ch: ['#e3a03c', '澄'],
  hqb: ['#5566c4', '华'],
  nt: ['#7a9a62', '南'],
}

/**
 * These keys, like those of `platforms` and `signs`, are file names without any addition, so a key
 * used in two of these tables would leave just the later drawing in `pictures`.
 */
const couriers: Icons = {
  ZTO: ['#3a86e0', '中通'],
  YTO: ['#7a4fb0', '圆通'],
  STO: ['#e8792c', '申通'],
  YUNDA: ['#c9a02e', '韵达'],
  JTSD: ['#d9363e', '极兔'],
  SF: ['#2b2c36', '顺丰'],
  YZPY: ['#2a8a5a', '邮政'],
}

const signs: Icons = {
  payment_way_0: ['#e8584f', 'wallet-3'],
  auto_upload: ['#5b7ff0', 'upload-cloud-2'],
  notice_item_0: ['#ef6461', 'megaphone'],
  notice_item_1: ['#f2a246', 'fire'],
  notice_item_3: ['#5b7ff0', 'notification-3'],
  notice_item_4: ['#44b586', 'customer-service-2'],
  notice_item_6: ['#2fa7a0', 'inbox-unarchive'],
  notice_item_7: ['#8a6ee8', 'book-open'],
  notice_item_8: ['#4eaad6', 'mail'],
  notice_item_10: ['#c98a2e', 'shake-hands'],
  notice_item_11: ['#7a8ba8', 'questionnaire'],
}

/**
 * `name` is applied at once, `draw` at the first request: `cate` in `menu` becomes
 * `home_icon_cate`.
 */
const all = (icons: Icons, name: (key: string) => string, draw: (colour: string, sign: string) => string) =>
  Object.entries(icons).map(([key, [colour, sign]]): [string, Draw] => [name(key), () => draw(colour, sign)])

/** Drawings by file name. The folder in the address doesn't matter. */
const pictures = new Map<string, Draw>([
  ...all(menu, (key) => `home_icon_${key}`, menuIcon),
  ...all(platforms, (key) => key, wordMark),
  ...all(couriers, (key) => key, wordMark),
  ...all(sites, (key) => `${key}_icon`, wordMark),
  ...all(signs, (key) => key, menuIcon),
  ['shop_rank_1', () => scenes.rankBadge(1)],
  ['shop_rank_2', () => scenes.rankBadge(2)],
  ['shop_rank_3', () => scenes.rankBadge(3)],
  ['shop_rank_background', scenes.plainBadge],
  ['rank_background', scenes.rankHeader],
  ['app_download_background', scenes.downloadGround],
  ['more', scenes.moreAdvert],
  ['SpringUnClose', scenes.springAdvert],
  ['Generation_1', scenes.shippingSteps],
  ['lothave', scenes.firstInStock],
  ['AppWithCourt', scenes.reviewCard],
  ['logo', scenes.logo],
  ['label_top', scenes.topCorner],
  ['folder', scenes.folder],
  ['license_icon', scenes.licence],
  ['placeholder_user', scenes.nobody],
  ['avatar_chenxiao', scenes.avatar],
])

/**
 * Finished drawings by file name, kept until the process ends, so a changed logo file shows after
 * a restart.
 */
const drawn = new Map<string, string>()

export function fixedPicture(path: string) {
  // `/files/a/home_icon_cate.png` gives `home_icon_cate`, and so does the same address with .jpg.
  const name = path.slice(path.lastIndexOf('/') + 1).replace(/\.(png|jpg|svg)$/, '')
  const draw = pictures.get(name)
  // An unknown name is not stored, so requests for missing files don't fill the map.
  if (draw && !drawn.has(name)) drawn.set(name, draw())
  return drawn.get(name)
}

/**
 * Holds promises, so requests that come during a conversion wait for it and don't start another.
 */
const pngs = new Map<string, Promise<Buffer>>()

/** At twice the size of the drawing (144 instead of 72 dpi), for the screens of phones. */
async function asPng(drawing: string) {
  // Loaded with the first PNG, not at the start of the server. This `await` stands before the
  // check, as one between the check and `set` would let two requests convert the same drawing.
  const { default: sharp } = await import('sharp')
  if (!pngs.has(drawing)) pngs.set(drawing, sharp(Buffer.from(drawing), { density: 144 }).png().toBuffer())
  return new Uint8Array(await pngs.get(drawing)!)
}

const ONE_DAY = 'public, max-age=86400'

/** The app's static pictures, and files that were uploaded to this server. */
export function files(state: () => State) {
  const router = new Hono()
  const picture = async (context: Context) => {
    const drawing = fixedPicture(context.req.path)
    if (!drawing) return context.notFound()
    // Phones draw an SVG slowly, so send a PNG. Not with text in it: this machine may lack the Chinese fonts.
    if (!drawing.includes('<text'))
      return context.body(await asPng(drawing), 200, {
        'content-type': 'image/png',
        'cache-control': ONE_DAY,
      })
    // The address ends in .png or .jpg all the same; the content type tells the app what it gets.
    return context.body(drawing, 200, { 'content-type': 'image/svg+xml', 'cache-control': ONE_DAY })
  }

  // Must be registered before the routes below: `/files/uploads/a.png` matches their pattern too,
  // and the first route that answers wins.
  router.get('/files/uploads/:name', (context) => {
    const file = state().part(makeUploads).get(context.req.param('name'))
    if (!file) return context.notFound()
    // No caching: after a restart the same names are given to other files.
    return context.body(file.bytes, 200, {
      'content-type': file.type,
      'x-content-type-options': 'nosniff',
      'cache-control': 'no-cache',
    })
  })
  for (const server of ['files', 'image', 'm']) router.get(`/${server}/:path{.+\\.(?:png|jpg)}`, picture)
  return router
}
