/*
 * Lists a member's hang tags, filtered by part of the name and by site, and switches their
 * recovery and usability. Edits go straight into the stored tags, so the next list shows them.
 */
import { recovery } from '../../src/project/records/hangTag'
import { timeText } from '../data/clock'
import { type HangTag, hangTagsOf, skuIdOfTag, tagPicture } from '../data/hangTags'
import { byId } from '../data/lists'
import { siteInfo } from '../data/sites'
import { ok, paged } from '../reply'
import type { Group } from '../router'

const tagRecord = (tag: HangTag) => ({
  id: tag.id,
  brand_label_name: tag.name,
  image_url: tag.image || tagPicture(),
  num: tag.stock,
  sku_id: skuIdOfTag(tag),
  status: Number(tag.isUsable),
  is_recovery: tag.isRecovered ? recovery.on : recovery.off,
  site_id: siteInfo(tag.site).id,
  site_info: siteInfo(tag.site),
  create_time: timeText(tag.createdAt),
})

export const hangTags: Group = ({ member }) => {
  member('POST', 'v1/erpOrderBrandLabel/getList', (call) => {
    // An empty name matches each tag, since every string includes the empty one, and `site_id` 0
    // matches each site.
    const found = hangTagsOf(call).filter(
      ({ name, site }) =>
        name.includes(call.text('brand_label_name')) &&
        [0, siteInfo(site).id].includes(call.number('site_id')),
    )
    return paged(found.map(tagRecord), call)
  })

  member('POST', 'v1/erpOrderBrandLabel/edit', (call) => {
    const tag = byId(hangTagsOf(call), call.number('id'), '吊牌不存在')
    // Each switch changes only if its field was sent. The test uses the text because "0" counts as
    // true there, while the number 0 would look like a missing field.
    if (call.text('is_recovery')) tag.isRecovered = call.number('is_recovery') === recovery.on
    if (call.text('status')) tag.isUsable = call.number('status') === 1
    return ok()
  })
}
