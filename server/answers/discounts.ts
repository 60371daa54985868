/*
 * Keeps each member's applications for a lower price on goods: listing, showing, adding and
 * changing them. The applications live in the member's own list, which begins with demo entries.
 * New and changed ones both pass through `contentOf`, which checks the input before anything is
 * stored, and each reply with an application is made by `record`. No path here passes or refuses
 * an application; only the demo entries have those states.
 */
import { DAY, now, timeText } from '../data/clock'
import { findGoods, type Goods, picture, thumbOf } from '../data/goods'
import { skuCodeOf, skusOf } from '../data/goodsRecords'
import { byId } from '../data/lists'
import { ownList } from '../data/owner'
import { siteInfo } from '../data/sites'
import { allows } from '../filters'
import { ok, paged, refuse } from '../reply'
import type { Group, MemberCall } from '../router'

const [WHOLE_GOODS, BY_SKU, COMBINATION] = [1, 2, 3]
const [REFUSED, WAITING, PASSED] = [-1, 0, 1]
const reviews: Record<number, string> = { [REFUSED]: '驳回', [WAITING]: '待审核', [PASSED]: '通过' }

interface Discount {
  id: number
  goods: Goods
  type: number
  review: number
  content: string
  images: string[]
  /** `skuId` 0 is the price of all SKUs. Prices are yuan. */
  lines: { skuId: number; price: number }[]
  createdAt: number
  changedAt: number
}

/**
 * The goods must exist, since the result of the lookup is not checked. The age follows from the
 * id: 505 is 5 days old and 501 is 9. A reviewed application changed one day after its creation.
 * Prices are 85% of the goods' price, rounded to whole yuan, so 40 gives 34.
 */
function demo(id: number, goodsId: number, type: number, review: number): Discount {
  const goods = findGoods(goodsId)!
  const skuIds =
    type === WHOLE_GOODS
      ? [0]
      : skusOf(goods)
          .slice(0, 3)
          .map(({ sku_id }) => sku_id)
  const createdAt = now() - (510 - id) * DAY
  return {
    id,
    goods,
    type,
    review,
    content: '已与档口谈好，每月拿货300件以上按此价结算',
    images: [picture(goods, 'front', 800)],
    lines: skuIds.map((skuId) => ({ skuId, price: Math.round(goods.price * 0.85) })),
    createdAt,
    changedAt: review === WAITING ? createdAt : createdAt + DAY,
  }
}

/**
 * Newest first, the order that adding with `unshift` keeps.
 */
const discountsOf = ownList(() => [
  demo(505, 10008, BY_SKU, WAITING),
  demo(504, 10010, WHOLE_GOODS, PASSED),
  demo(503, 10011, BY_SKU, REFUSED),
  demo(502, 10013, COMBINATION, WAITING),
  demo(501, 20010, BY_SKU, PASSED),
])

const record = ({ goods, review, ...one }: Discount) => ({
  id: one.id,
  goods_id: goods.id,
  goods_sn: goods.number,
  thumb_url: thumbOf(goods),
  shop_name: goods.shop.name,
  site_info: siteInfo(goods.site),
  type: one.type,
  sh_status: review,
  sh_status_text: reviews[review],
  status: Number(review === PASSED),
  status_text: review === PASSED ? '生效中' : '未生效',
  content: one.content,
  image_list: one.images,
  detail: one.lines.map(({ skuId, price }, at) => {
    const sku = skusOf(goods).find(({ sku_id }) => sku_id === skuId)
    return {
      id: one.id * 100 + at,
      sku_id: skuId,
      apply_sku_price: price,
      agree_sku_price: review === PASSED ? price : 0,
      ...(sku && { sku_code: skuCodeOf(goods, sku), thumb_url: sku.thumb_url }),
    }
  }),
  create_time: timeText(one.createdAt),
  update_time: timeText(one.changedAt),
})

/** The fields that a new and a changed application send. Both have to be reviewed. */
function contentOf({ text, list }: MemberCall, goods: Goods) {
  const lines = (list('detail') as Record<string, unknown>[]).map((line) => ({
    skuId: Number(line.sku_id),
    price: Number(line.apply_sku_price),
  }))
  // 0 is allowed beside the goods' own SKUs. The test `!(price > 0)` also catches a price that
  // isn't a number, because comparisons with NaN are false, which `price <= 0` would let through.
  const skuIds = [0, ...skusOf(goods).map(({ sku_id }) => sku_id)]
  if (!lines.length || lines.some(({ skuId, price }) => !skuIds.includes(skuId) || !(price > 0)))
    refuse('优惠价格不正确')
  if (!text('content') || !list('image_list').length) refuse('请填写申请备注并上传凭证')
  return {
    lines,
    content: text('content'),
    images: list('image_list').map(String),
    review: WAITING,
    changedAt: now(),
  }
}

/**
 * Looks only among the caller's own applications, so the id of another member's application isn't
 * found.
 */
const find = (call: MemberCall) => byId(discountsOf(call), call.number('id'), '优惠申请不存在')

export const discounts: Group = ({ member }) => {
  member('POST', 'v1/userGoodsDiscount/getList', (call) => {
    const found = discountsOf(call).filter(
      ({ goods, review }) =>
        allows(call, 'site_id', siteInfo(goods.site).id) &&
        allows(call, 'seller_id', goods.shop.id) &&
        allows(call, 'goods_id', goods.id) &&
        allows(call, 'status', review),
    )
    return paged(found.map(record), call)
  })

  member('POST', 'v1/userGoodsDiscount/getInfo', (call) => ok(record(find(call))))

  member('POST', 'v1/userGoodsDiscount/add', (call) => {
    const goods = findGoods(call.number('goods_id')) ?? refuse('商品不存在')
    const all = discountsOf(call)
    // Holds for any review state: after a refusal the member has to edit the application instead
    // of adding another.
    if (all.some((one) => one.goods.id === goods.id)) refuse('该商品已申请过优惠')
    // Applications are never removed, so the length gives a fresh id: with the five demo entries
    // the first new one is 605.
    const id = 600 + all.length
    all.unshift({ id, goods, type: call.number('type'), createdAt: now(), ...contentOf(call, goods) })
    return ok({ id })
  })

  member('POST', 'v1/userGoodsDiscount/edit', (call) => {
    // `contentOf` finishes before anything is assigned, so refused input leaves the application as
    // it was. Goods, type and creation time stay, while the review goes back to waiting, even for
    // one that had passed.
    Object.assign(find(call), contentOf(call, find(call).goods))
    return ok()
  })
}
