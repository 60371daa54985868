/*
 * Serves what the upload page for Douyin asks for: the shop's grant for automatic corrections,
 * categories predicted from a title, category properties and rules, and videos. The grant is kept
 * in the shop's Douyin data, where one path writes it and another reads it. Most of the work is
 * done by the listing data; the handlers find the shop and shape the reply.
 */
import { grantAnswer } from '../../src/project/records/douyin'
import { douyinShop } from '../data/listing/douyin'
import { douyinProperties, douyinRule, predictCategories } from '../data/listing/douyinCategories'
import { activeShop, spaceOf } from '../data/listing/shopSpace'
import { shopByPlatformId } from '../data/outsideShops'
import { ok, refuse } from '../reply'
import type { Group } from '../router'
import { requestedActiveShop } from './requestedShops'

const LEVELS = ['first', 'second', 'third', 'fourth']

/** `ungranted_reason` by the user's answer (`operate`). */
const ungrantedReasons: Record<number, number | undefined> = {
  [grantAnswer.agree]: 0,
  [grantAnswer.refuse]: 4,
  [grantAnswer.later]: 3,
}

/** Requests of Douyin's upload page only. */
export const douyin: Group = ({ member }) => {
  member('POST', 'pt/shop/getProductShopRuleByDySh', (call) =>
    ok({ audit_auto_rectify_rule: douyinShop(call, requestedActiveShop(call)).audit_auto_rectify_rule }),
  )

  member('POST', 'pt/shop/auditAutoRectifyGrantByDySh', (call) => {
    const shop = shopByPlatformId(call, call.number('shop_id'))
    // Has to be `??`, since agreeing maps to 0, which `||` would refuse. Only an answer without an
    // entry is refused.
    const reason = ungrantedReasons[call.number('operate')] ?? refuse('授权操作不合法')
    douyinShop(call, shop).audit_auto_rectify_rule = { is_grant: reason === 0, ungranted_reason: reason }
    return ok()
  })

  member('POST', 'pt/upGoodsV2/getRecommendCategory', (call) => {
    const { idOf } = spaceOf(call, requestedActiveShop(call))
    const images = call.list('images') as { url?: string }[]
    // The length is tested first because `every` is true for an empty list, and the
    // recommendation's id below needs a first image.
    if (!images.length || !images.every(({ url }) => idOf(url))) refuse('图片不在店铺的图片空间内')
    // Each path is spread over all four levels. One with three categories gets `fourth_cid` 0 and
    // an empty `fourth_cname`.
    const categoryDetails = predictCategories(call.text('title')).map((path) => ({
      category_detail: Object.fromEntries(
        LEVELS.flatMap((level, at): [string, unknown][] => [
          [`${level}_cid`, path[at]?.id ?? 0],
          [`${level}_cname`, path[at]?.name ?? ''],
        ]),
      ),
    }))
    return ok({ recommend_id: `R${idOf(images[0].url)}`, categoryDetails })
  })

  member('POST', 'pt/upGoodsV2/submitRejectionReason', (call) => {
    requestedActiveShop(call)
    return ok()
  })

  member('GET', 'dy/dyUpGoods/getCategoryPropertyList', (call) =>
    ok(douyinProperties(call.number('cate_id'), requestedActiveShop(call))),
  )

  member('GET', 'dy/dyUpGoods/getProductUpdateRule', (call) => {
    requestedActiveShop(call)
    // The rule depends on the category alone; nothing of the shop goes into it.
    return ok(douyinRule(call.number('cate_id')))
  })

  member('GET', 'material:api.material/searchVideo', (call) => {
    // This path names the shop in `shopId`, so it can't use `requestedActiveShop` like the others.
    const { videos } = douyinShop(call, activeShop(call, call.number('shopId')))
    return ok({ Vid: videos.get(call.number('materialId')) ?? refuse('素材不存在') })
  })
}
