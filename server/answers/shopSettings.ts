import { pddTree } from '../data/listing/pddCategories'
import { douyinTree } from '../data/listing/douyinCategories'
import { shopsOf } from '../data/outsideShops'
import { plainAutoUpload, platformDefaults, sizeTemplates } from '../data/shopSettings'
import { ok, refuse } from '../reply'
import type { Group, MemberCall } from '../router'
import { requestedShop } from './requestedShops'

/** Copies the parameters that `like` names into `target`, as a number or a text like the value there. */
function copyParams<Fields extends Record<string, string | number>>(
  call: MemberCall,
  target: object,
  like: Fields,
) {
  for (const [key, sample] of Object.entries(like))
    if (key in call.params)
      Object.assign(target, { [key]: typeof sample === 'number' ? call.number(key) : call.text(key) })
}

/** In `getCatList` a category's `id` differs from its id on Douyin (`dy_cate_id`), here by this number. */
const ID_OFFSET = 500_000

/** A shop's defaults for listing goods, and its automatic daily upload. Fields missing in a request don't change. */
export const shopSettings: Group = ({ member }) => {
  member('POST', 'v1/user/setUpGoodsConfig', (call) => {
    const shop = requestedShop(call)
    copyParams(call, shop.up_goods_config, { def_water_image: '', water_image_transparency: 0 })
    copyParams(call, platformDefaults(call, shop.pt_id), {
      lirun_formula: '',
      def_lirun_formula_type: 0,
      store: 0,
    })
    if ('upload_mode' in call.params) shop.up_goods_config.def_upload_mode = call.number('upload_mode')
    return ok()
  })

  member('POST', 'pt/shop/setConfig', (call) => {
    const shop = requestedShop(call)
    const template = call.number('template_id')
    if (template && !shop.templates.some(({ template_id }) => template_id === template))
      refuse('运费模板不存在')
    if (call.number('auto_copy_goods_count') > 200) refuse('每天最多上传200个商品')
    copyParams(call, shop, { template_id: 0, brand: '', size_info_template_id: 0 })
    copyParams(call, shop.autoUpload, plainAutoUpload())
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
  member('GET', 'dy/dyUpGoods/getComponentTemplate', (call) => ok(requestedShop(call) && sizeTemplates))

  // The shop may not use the last category of each level.
  member('GET', 'dy/dyUpGoods/getCatList', (call) => {
    requestedShop(call)
    const tops = douyinTree.flatMap(({ children }) => children)
    const parent = call.number('p_id')
    const level = parent ? (tops.find(({ id }) => id + ID_OFFSET === parent)?.children ?? []) : tops
    return ok(level.slice(0, -1).map(({ id }) => ({ id: id + ID_OFFSET, dy_cate_id: id })))
  })
}
