/*
 * Answers requests about the stalls of a site and the details of one stall. List requests take the
 * market of the request's site and sort its stalls, by request parameters where given. Detail
 * requests first find the stall by `shop_id` and refuse if there is none. Contact details are
 * registered through `member`, the rest through `answer`.
 */
import { findShop, marketOf } from '../data/goods'
import { shopPicture, shopRecord } from '../data/goodsRecords'
import { type Shop, shopTagsOn } from '../data/shops'
import { siteInfo } from '../data/sites'
import { counted, ok, refuse } from '../reply'
import type { Call, Group, Routes } from '../router'
import { viewerOf } from './viewer'

/** For sorting: stalls without a rank come last. */
const rankOf = ({ rank }: Shop) => rank || 9999

const sorts: Record<string, (one: Shop, other: Shop) => number> = {
  // Followers decide only between equal levels, when the first difference is 0.
  scope_lvBYdesc: (one, other) => other.level - one.level || other.followers - one.followers,
  scope_sortBYasc: (one, other) => rankOf(one) - rankOf(other),
  idBYasc: (one, other) => one.id - other.id,
}
/** By rank, but new stalls move up 12 places. */
const defaultSort = (one: Shop, other: Shop) =>
  rankOf(one) - (one.isNew ? 12 : 0) - (rankOf(other) - (other.isNew ? 12 : 0))

function searchShops(shops: Shop[], { text, number }: Call) {
  const key = text('key').toLowerCase()
  // Pairs whether a filter was asked for with its test. Only the asked ones run and a stall must
  // pass them all; with none asked, all stalls pass. Unranked stalls count as 9999 and so fail the
  // rank limit of 100.
  const tests: [boolean, (shop: Shop) => boolean][] = [
    [key !== '', ({ name }) => name.toLowerCase().includes(key)],
    [number('is_scope') === 1, (shop) => rankOf(shop) <= 100],
    [number('is_only') === 1, ({ isOnly }) => isOnly],
    [number('is_new') === 1, ({ isNew }) => isNew],
    [number('seller_print_type') === 1, ({ printsItself }) => printsItself],
    [text('scope_lv') !== '', ({ level }) => level === number('scope_lv')],
    [number('tag_id') > 0, ({ tags }) => tags.includes(number('tag_id'))],
  ]
  const wanted = tests.filter(([isAsked]) => isAsked).map(([, test]) => test)
  // `filter` returns a new array, so sorting leaves the market's own list in its order.
  return shops.filter((shop) => wanted.every((test) => test(shop))).sort(sorts[text('sort')] ?? defaultSort)
}

function market({ answer }: Routes) {
  answer('GET', 'v1/getShopList', (call) => {
    const viewer = viewerOf(call)
    const found = searchShops(marketOf(call.site).shops, call)
    // Without `show_num`, or with 0, four samples are asked for.
    const samples = call.number('show_num') || 4
    return counted(found, call, (shop) => shopRecord(shop, viewer, samples))
  })

  answer('GET', 'v1/getAllShop', ({ site, text }) => {
    // Copied first, since `sort` works in place and would reorder the market's list for later
    // requests.
    const shops = [...marketOf(site).shops].sort(sorts[text('sort')] ?? sorts.idBYasc)
    return ok(
      shops.map((shop) => ({
        id: shop.id,
        shop_name: shop.name,
        address: shop.address,
        image: shopPicture(shop),
      })),
    )
  })

  answer('GET', 'v1/getSellerTagList', ({ site }) => ok(shopTagsOn(siteInfo(site).id)))
}

const requestedShop = ({ number }: Call) => findShop(number('shop_id')) ?? refuse('档口不存在或已关闭')

function stall({ answer, member }: Routes) {
  answer('GET', 'v1/getShopInfo', (call) => ok(shopRecord(requestedShop(call), viewerOf(call))))

  member('GET', 'v1/getshopContact', (call) => {
    const shop = requestedShop(call)
    if (!shop.showsContact) refuse('该档口未公开联系方式')
    const { id, name, address, place } = shop
    // Contact details follow from the id, so a stall answers the same each time. Stall 10 has no
    // chat accounts, stall 8 no mobile, and stall 20 neither. The mobile ends in four digits of
    // the id: 42 gives 0042.
    const hasChat = id % 5 !== 0
    return ok({
      id,
      shop_name: name,
      mobile: id % 4 ? `1390000${String(id).padStart(4, '0').slice(-4)}` : '',
      qq: hasChat ? `80000${id}` : '',
      qq_image: hasChat ? `/api/pictures/contact/${id}-qq.png` : '',
      weixin: hasChat ? `stall_${id}` : '',
      weixinimage: hasChat ? `/api/pictures/contact/${id}-weixin.png` : '',
      address,
      ...place,
    })
  })
  answer('GET', 'v1/addShopContactNum', () => ok())

  answer('GET', 'v1/getShopGoodsCates', (call) => {
    const shop = requestedShop(call)
    // Uses the stall's own site, which need not be the request's.
    const paths = marketOf(shop.site)
      .goodsOf(shop)
      .map(({ categories }) => categories)
    // The set compares objects by identity, so goods must share their category objects; equal
    // copies would appear twice.
    const tops = [...new Set(paths.map(([top]) => top))]
    return ok(
      tops.map((top) => {
        // Takes the last category of each path and skips the levels between: [A, B, C] puts C
        // directly under A.
        const leaves = new Set(paths.filter(([first]) => first === top).map((path) => path[path.length - 1]))
        return {
          id: top.id,
          cate_name: top.title,
          children: [...leaves].map(({ id, title }) => ({ id, cate_name: title })),
        }
      }),
    )
  })
}

/** The stalls of a site, and the details of one. */
export const shop: Group = (routes) => {
  market(routes)
  stall(routes)
}
