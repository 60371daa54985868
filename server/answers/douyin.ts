import { douyinShop } from '../data/listing/douyin'
import { douyinProperties, douyinRule, predictCategories } from '../data/listing/douyinCategories'
import { openShop, spaceOf } from '../data/listing/shopSpace'
import { shopByPlatformId } from '../data/outsideShops'
import { ok, refuse } from '../reply'
import type { Group } from '../router'
import { requestedOpenShop } from './requestedShops'

const LEVELS = ['first', 'second', 'third', 'fourth']

/** `ungranted_reason` by `operate`: 1 the user agreed, 2 refused, 3 was asked to be reminded later. */
const ungrantedReasons: Record<number, number | undefined> = { 1: 0, 2: 4, 3: 3 }

/** Requests of Douyin's upload page only. */
export const douyin: Group = ({ member }) => {
  member('POST', 'pt/shop/getProductShopRuleByDySh', (call) =>
    ok({ audit_auto_rectify_rule: douyinShop(call, requestedOpenShop(call)).audit_auto_rectify_rule }),
  )

  member('POST', 'pt/shop/auditAutoRectifyGrantByDySh', (call) => {
    const shop = shopByPlatformId(call, call.number('shop_id'))
    const reason = ungrantedReasons[call.number('operate')] ?? refuse('授权操作不合法')
    douyinShop(call, shop).audit_auto_rectify_rule = { is_grant: reason === 0, ungranted_reason: reason }
    return ok()
  })

  member('POST', 'pt/upGoodsV2/getRecommendCategory', (call) => {
    const { idOf } = spaceOf(call, requestedOpenShop(call))
    const images = call.list('images') as { url?: string }[]
    if (!images.length || !images.every(({ url }) => idOf(url))) refuse('图片不在店铺的图片空间内')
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
    requestedOpenShop(call)
    return ok()
  })

  member('GET', 'dy/dyUpGoods/getCategoryPropertyList', (call) =>
    ok(douyinProperties(call.number('cate_id'), requestedOpenShop(call))),
  )

  member('GET', 'dy/dyUpGoods/getProductUpdateRule', (call) => {
    requestedOpenShop(call)
    return ok(douyinRule(call.number('cate_id')))
  })

  member('GET', 'material:api.material/searchVideo', (call) => {
    const { videos } = douyinShop(call, openShop(call, call.number('shopId')))
    return ok({ Vid: videos.get(call.number('materialId')) ?? refuse('素材不存在') })
  })
}
