/*
 * Serves pictures that are drawn on demand, and one video. A request first looks in the cache; if
 * nothing is there, the first part of the path selects a drawing function, which parses the name
 * and returns SVG, and `encode` turns that into the requested format. The cache stores promises,
 * so requests that arrive during encoding wait for the same work.
 */
import { readFile } from 'node:fs/promises'
import { Hono } from 'hono'
import { activities } from '../data/activities'
import { findGoods, findShop } from '../data/goods'
import { advertsOf, popupOf } from '../data/home'
import { board } from './boards'
import * as covers from './covers'
import { goodsPicture, isKind, isView, type Look } from './goods'
import { isPattern } from './svg'

/** Cached pictures. Above `MAX_BYTES` the least recently used ones are removed. */
const MAX_BYTES = 96 * 1024 * 1024
/**
 * The order of the map is the order of use, oldest first, which `fromCache` maintains.
 */
const cache = new Map<string, Promise<Buffer>>()
/**
 * Counts bytes once a picture has finished, so pictures still being encoded aren't included.
 */
let size = 0

function addToCache(place: string, picture: Promise<Buffer>) {
  cache.set(place, picture)
  // A failed picture leaves the cache, so the next request tries again. The caller gets the
  // original promise and still sees the error.
  void picture.then(
    (bytes) => {
      size += bytes.length
      for (const [oldest, other] of cache) {
        if (size <= MAX_BYTES || oldest === place) break
        cache.delete(oldest)
        void other.then((dropped) => (size -= dropped.length))
      }
    },
    () => cache.delete(place),
  )
  return picture
}

function fromCache(place: string) {
  const found = cache.get(place)
  if (!found) return undefined
  // Setting an existing key would keep its old position, so it is deleted first to move it to the
  // end.
  cache.delete(place)
  cache.set(place, found)
  return found
}

const colour = (digits: string) => (/^[0-9a-f]{6}$/.test(digits) ? `#${digits}` : undefined)

/** Reads "dress-0-floral-f7f1e3-12-a9bd9b_ecc6c4". */
function readLook(text: string): Look | undefined {
  const [kind = '', style, pattern = '', accent = '', scene, all = ''] = text.split('-')
  const colours = all.split('_').map(colour)
  const trim = colour(accent)
  // Missing colours leave an empty string, which `colour` refuses, so an accepted look has at
  // least one colour.
  if (!isKind(kind) || !isPattern(pattern) || !trim || !colours.every((one) => one !== undefined))
    return undefined
  return { kind, style: Number(style) || 0, pattern, accent: trim, scene: Number(scene) || 0, colours }
}

/** The goods pictures in the cache. */
export const drawnGoodsPictures = () =>
  [...cache].flatMap(([place, bytes]) => {
    // The same look can appear several times, once for each cached view and size. The video's key
    // has no slash and is skipped.
    const [what, name] = place.split('/')
    const look = what === 'goods' && readLook(name)
    return look ? [{ look, bytes }] : []
  })

/**
 * Undefined means that there is no such picture, and the route answers "not found".
 */
type Draw = (name: string, part: string) => string | undefined

const SIZES = [200, 400, 800]

const drawings: Record<string, Draw> = {
  goods: (name, part) => {
    const look = readLook(name)
    const [view, width] = part.split('-')
    return look && isView(view) && SIZES.includes(Number(width))
      ? goodsPicture(look, view, Number(width))
      : undefined
  },
  boards: (name) => {
    const [id, number] = name.split('-').map(Number)
    const goods = findGoods(id)
    return goods && board(goods, number)
  },
  advert: (name) => {
    const [site, number] = name.split('-')
    // Adverts are numbered from 1 in the address, so 1 reads index 0.
    const advert = advertsOf(site)[Number(number) - 1]
    return advert && covers.advertCover(advert, site)
  },
  popup: (site) => {
    const notice = popupOf(site)
    return notice && covers.popup(notice)
  },
  activity: (name) => {
    const [id, shape, site] = name.split('-')
    const activity = activities.find((one) => one.id === Number(id))
    return activity && covers.isCoverShape(shape) ? covers.activityCover(activity, shape, site) : undefined
  },
  badge: (id) => {
    const activity = activities.find((one) => one.id === Number(id))
    return activity && covers.badge(activity)
  },
  shop: (id) => {
    const shop = findShop(Number(id))
    return shop && covers.stallFront(shop)
  },
  contact: (name) => {
    const [id, app] = name.split('-')
    const shop = findShop(Number(id))
    // Anything but "qq" becomes "weixin", so no other text from the address gets into the code.
    return shop && covers.contactCode(shop, app === 'qq' ? 'qq' : 'weixin')
  },
  category: (name) => {
    const [kind, style, id] = name.split('-')
    return covers.categoryPicture(kind, Number(style) || 0, Number(id) || 0)
  },
}

const encode = async (drawing: string, type: string) => {
  // SVG needs no conversion and doesn't load sharp.
  if (type === 'svg') return Buffer.from(drawing)
  // Load sharp with the first picture, since it takes longer than starting the server.
  const { default: sharp } = await import('sharp')
  const picture = sharp(Buffer.from(drawing))
  return (type === 'png' ? picture.png() : picture.jpeg({ quality: 84 })).toBuffer()
}

const types: Record<string, string> = { svg: 'image/svg+xml', png: 'image/png', jpg: 'image/jpeg' }
const ONE_DAY = 'public, max-age=86400'

/** "/pictures/<what>/<name>.jpg": pictures of goods, stalls and adverts, drawn at the first request. */
export const drawnPictures = new Hono()

drawnPictures.get('/video/goods.mp4', async (context) => {
  const bytes = await (fromCache('video') ??
    addToCache('video', readFile(new URL('./goods.mp4', import.meta.url))))
  const headers = { 'content-type': 'video/mp4', 'cache-control': ONE_DAY, 'accept-ranges': 'bytes' }
  // Video players on phones need range requests.
  const range = /^bytes=(\d+)-(\d*)$/.exec(context.req.header('range') ?? '')
  // Without a range, or with a form the pattern doesn't cover such as "bytes=-500", the whole
  // video is sent.
  if (!range) return context.body(new Uint8Array(bytes), 200, headers)
  const from = Number(range[1])
  // An open range runs to the last byte, and an end beyond the file is cut back to it.
  const to = Math.min(range[2] ? Number(range[2]) : bytes.length - 1, bytes.length - 1)
  if (from > to) return context.body(null, 416, { 'content-range': `bytes */${bytes.length}` })
  // The header counts the last byte in, but `subarray` leaves its end out, hence the + 1:
  // "bytes=0-99" sends 100 bytes.
  return context.body(new Uint8Array(bytes.subarray(from, to + 1)), 206, {
    ...headers,
    'content-range': `bytes ${from}-${to}/${bytes.length}`,
  })
})

drawnPictures.get('/:what/:path{.+\\.(?:jpg|png|svg)}', async (context) => {
  const { what, path } = context.req.param()
  const place = `${what}/${path}`
  // "dress-0/front-400.jpg" gives the name "dress-0", the part "front-400" and the type "jpg".
  // With "3.png" the part is empty, and a path with more slashes gives no name.
  const [, name, part = '', type] = /^([^/]+?)(?:\/([^/]+))?\.(\w+)$/.exec(path) ?? []
  let picture = fromCache(place)
  if (!picture) {
    const drawing = name && Object.hasOwn(drawings, what) ? drawings[what](name, part) : undefined
    if (!drawing) return context.notFound()
    // Nothing is awaited between the lookup and this line, so two requests can't both start the
    // same picture.
    picture = addToCache(place, encode(drawing, type))
  }
  const headers = { 'content-type': types[type], 'cache-control': ONE_DAY }
  return context.body(new Uint8Array(await picture), 200, headers)
})
