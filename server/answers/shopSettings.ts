import { pddTree } from '../data/listing/pddCategories'
import { douyinTree } from '../data/listing/douyinCategories'
import { shopsOf } from '../data/outsideShops'
import { plainAutoUpload, platformDefaults, sizeTemplates } from '../data/shopSettings'
import { ok, refuse } from '../reply'
import type { Group, MemberCall } from '../router'
import { askedShop } from './askedShops'

/** Writes those of the call's fields that the record has a default for, each in its default's type. */
function take<Fields extends Record<string, string | number>>(
  call: MemberCall,
  target: object,
  like: Fields,
) {
  for (const [key, usual] of Object.entries(like))
    if (key in call.params)
      Object.assign(target, { [key]: typeof usual === 'number' ? call.number(key) : call.text(key) })
}

/** The ids under which a shop asks for Douyin's categories are not the categories' own. */
const GRANT_OFFSET = 500_000

/** A shop's defaults for listing, and its daily upload. A body changes only the fields that it names. */
export const shopSettings: Group = ({ member }) => {
  member('POST', 'v1/user/setUpGoodsConfig', (call) => {
    const shop = askedShop(call)
    take(call, shop.up_goods_config, { def_water_image: '', water_image_transparency: 0 })
    take(call, platformDefaults(call, shop.pt_id), { lirun_formula: '', def_lirun_formula_type: 0, store: 0 })
    if ('upload_mode' in call.params) shop.up_goods_config.def_upload_mode = call.number('upload_mode')
    return ok()
  })

  member('POST', 'pt/shop/setConfig', (call) => {
    const shop = askedShop(call)
    const template = call.number('template_id')
    if (template && !shop.templates.some(({ template_id }) => template_id === template))
      refuse('运费模板不存在')
    if (call.number('auto_copy_goods_count') > 200) refuse('每天最多上传200个商品')
    take(call, shop, { template_id: 0, brand: '', size_info_template_id: 0 })
    take(call, shop.autoUpload, plainAutoUpload())
    return ok()
  })

  member('POST', 'pt/shop/delShop', (call) => {
    const shop =
      shopsOf(call).find(
        (one) =>
          one.shop_id === call.number('shop_id') && one.pt_id === call.number('pt_id') && !one.isUnbound,
      ) ?? refuse('店铺不存在')
    shop.isUnbound = true
    return ok(undefined, '删除成功')
  })

  member('GET', 'pdd/pddGoods/getShowCate', () => ok(pddTree))
  member('GET', 'tb/tbGoods/getShowCate', () => ok(pddTree))
  member('GET', 'dy/dyUpGoods/getComponentTemplate', (call) => ok(askedShop(call) && sizeTemplates))

  // On each level the last category is closed to the shop.
  member('GET', 'dy/dyUpGoods/getCatList', (call) => {
    askedShop(call)
    const tops = douyinTree.flatMap(({ children }) => children)
    const parent = call.number('p_id')
    const level = parent ? (tops.find(({ id }) => id + GRANT_OFFSET === parent)?.children ?? []) : tops
    return ok(level.slice(0, -1).map(({ id }) => ({ id: id + GRANT_OFFSET, dy_cate_id: id })))
  })
}
