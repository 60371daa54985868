/*
 * Answers the public requests for goods: lists, details, reports of errors and search by picture.
 * Lists narrow the goods of the site's market and pass through `goodsList`, which cuts out the
 * page and makes the rows for the viewer. Picture search first ranks goods by likeness, and its
 * three paths differ only in how they present that ranking.
 */
import { goodsType } from '../../src/project/records/goodsRules'
import { activities } from '../data/activities'
import { between, pick } from '../data/chance'
import { existingGoods, type Goods, marketOf } from '../data/goods'
import { goodsRecord, goodsRow, money } from '../data/goodsRecords'
import { searchGoods } from '../data/goodsSearch'
import { byId } from '../data/lists'
import { markets, siteInfo } from '../data/sites'
import { differenceTo, likenessOf } from '../pictures/likeness'
import { recognise, sameness } from '../pictures/recognition'
import { counted, ok, pageOf, refuse, type Reply } from '../reply'
import type { Call, Group, Routes } from '../router'
import { viewerOf } from './viewer'

/** The requested page of goods rows. */
function goodsList(goods: Goods[], call: Call, site = call.site): Reply {
  // The viewer is found once for all rows. `site` differs from the call's when gifts come from
  // another market, so that `site_info` names the site the goods belong to.
  const viewer = viewerOf(call)
  const { site_code } = siteInfo(site)
  return { ...counted(goods, call, (one) => goodsRow(one, viewer)), site_info: { site_code } }
}

function lists({ answer }: Routes) {
  answer('GET', 'v1/getGoodsList', (call) => {
    const { site, number } = call
    const market = marketOf(site)
    // Types from `gift` upwards are kept in the market's extras, apart from its ordinary goods,
    // and skip the search filters. The filter still wants the exact type.
    if (number('goods_type') >= goodsType.gift) {
      // Sites without gifts show those of 广州.
      const giftMarket = market.extras.length ? market : marketOf(markets.guangzhou.code)
      return goodsList(
        giftMarket.extras.filter(({ type }) => type === number('goods_type')),
        call,
        giftMarket.site,
      )
    }
    const shop = market.shops.find(({ id }) => id === number('shop_id'))
    // An unknown shop gives an empty list. Without this line the request would fall through to the
    // goods of the whole market.
    if (number('shop_id') && !shop) return goodsList([], call)
    return goodsList(searchGoods(shop ? market.goodsOf(shop) : market.goods, call), call)
  })

  answer('GET', 'v1/getActivityGoodsList', (call) => {
    const activity = byId(activities, call.number('activity_id'), '活动不存在或已结束')
    // `includes` compares by identity, so the goods have to hold the very objects of `activities`.
    const taking = marketOf(call.site).goods.filter(({ activities: all }) => all.includes(activity))
    return goodsList(searchGoods(taking, call), call)
  })

  answer('GET', 'v1/getTjGoodsList', (call) => {
    const { goods } = marketOf(call.site)
    // By views, unlike the columns above this list on the home tab, so that it doesn't repeat their goods.
    const recommended = goods
      .filter((one) => one.isOnSale && one.isOrderable && one.colours.length)
      .sort((one, other) => other.views - one.views)
    const viewer = viewerOf(call)
    // Only the first 1000 are offered, and the page is cut from those. Rows are made last, for the
    // goods of the page alone.
    return ok(pageOf(recommended.slice(0, 1000), call).map((one) => goodsRow(one, viewer)))
  })
}

function details({ answer }: Routes) {
  answer('GET', 'v1/getGoodsInfo', (call) => {
    const goods = existingGoods(call.number('goods_id'))
    return ok(goodsRecord(goods, viewerOf(call)))
  })

  const errors = ['信息错误', '价格错误', '颜色/尺码错误', '图片不符', '链接失效', '其他']
  // Keys and ids count from 1: the first entry is `type_1` with id 1, the last `type_6`.
  answer('GET', 'v1/goods/getGoodsLogType', () =>
    ok(Object.fromEntries(errors.map((name, at) => [`type_${at + 1}`, { id: at + 1, name }]))),
  )
  answer('POST', 'v1/goods/addErrorLog', ({ list, number }) => {
    existingGoods(number('goods_id'))
    return list('error_types').length ? ok() : refuse('请选择错误类型')
  })
}

function pictureSearch({ answer }: Routes) {
  /** The hundred most similar goods. If it is a picture of goods on this server, those come first. */
  const similarGoods = async ({ text, site }: Call, field = 'img_base64') => {
    const picture = text(field) || refuse('请先选择图片')
    // Removes the prefix of a data URL up to its comma, if there is one. Plain base64 has no such
    // prefix and stays whole.
    const bytes = Buffer.from(picture.replace(/^data:[^,]*,/, ''), 'base64')
    // A picture that can't be read ends in a refusal with a message for the user instead of an
    // unexpected error.
    const seen = await likenessOf(bytes).catch(() => refuse('图片识别失败，请更换图片重试'))
    const goods = marketOf(site).goods.filter(({ isOnSale, colours: all }) => isOnSale && all.length)
    // Distances are matched to goods by position below, so `goods` must keep its order until both
    // are joined.
    const distances = await Promise.all(goods.map(({ look }) => differenceTo(seen, look)))
    const shown = await recognise(bytes)
    // Sameness decides first and distance only breaks ties: goods with sameness 0.9 and distance
    // 40 come before goods with 0 and 5. If nothing is recognised, sameness is 0 for all and
    // distance alone orders them.
    return goods
      .map((one, at) => ({ one, far: distances[at], same: shown ? sameness(shown, one.look) : 0 }))
      .sort((first, second) => second.same - first.same || first.far - second.far)
      .slice(0, 100)
      .map(({ one }) => one)
  }

  answer('POST', 'image:soutu/searchMvrGoodsV2', async (call) => goodsList(await similarGoods(call), call))

  // For choosing goods to exchange or to bind. Not paged.
  answer('POST', 'image:goodsImgGetGlData_base64', async (call) => {
    const viewer = viewerOf(call)
    const rows = (await similarGoods(call, 'base64')).map((one) => goodsRow(one, viewer))
    return { ...ok(rows), count: rows.length }
  })

  answer('POST', 'image:soutu/searchTbGoods', async (call) => {
    // Presents the server's own goods as offers of another shop: the price is 1.8 times as high,
    // so 50 becomes 90, and the shop's name starts with the first two characters of the stall's.
    const rows = (await similarGoods(call)).map((goods) => ({
      pic_url: goodsRow(goods, viewerOf(call)).thumb_url,
      title: goods.title,
      item_loc: pick(['广东 广州', '浙江 杭州', '福建 泉州', '江苏 苏州'], goods.id, 'place'),
      view_price: money(goods.price * 1.8),
      view_sales: `${between(3, 900, goods.id, 'sales')}人付款`,
      nick: `${goods.shop.name.slice(0, 2)}旗舰店`,
      shopLink: `/api/web/app?item=${goods.id}&from=search`,
    }))
    return counted(rows, call)
  })
}

export const goods: Group = (routes) => {
  lists(routes)
  details(routes)
  pictureSearch(routes)
}
