import { timeText } from '../data/clock'
import { findGoods, picture } from '../data/goods'
import { type HangTag, hangTagsOf, skuIdOfTag } from '../data/hangTags'
import { siteInfo } from '../data/sites'
import { paged } from '../reply'
import type { Group } from '../router'

/** The goods whose picture stands for a tag that has none. */
const PLAIN_TAG = 19101

const tagRecord = (tag: HangTag) => ({
  id: tag.id,
  brand_label_name: tag.name,
  image_url: tag.image || picture(findGoods(PLAIN_TAG)!, 'front', 400),
  num: tag.stock,
  sku_id: skuIdOfTag(tag),
  status: Number(tag.isUsable),
  is_recovery: tag.isRecycled ? 1 : 2,
  site_info: siteInfo(tag.site),
  create_time: timeText(tag.createdAt),
})

export const hangTags: Group = ({ member }) => {
  member('POST', 'v1/erpOrderBrandLabel/getList', (call) => {
    const found = hangTagsOf(call).filter(
      ({ name, site }) =>
        name.includes(call.text('brand_label_name')) &&
        [0, siteInfo(site).id].includes(call.number('site_id')),
    )
    return paged(found.map(tagRecord), call)
  })
}
