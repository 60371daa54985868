import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import type { PtOrderGoodsItem } from '@/project/records/platformOrder'
import { $user } from '@/project/user'
import { bindingSiteCode, setBinding } from './rows'

/** Lets the server find the market goods of a line that has none. If that fails, the user binds them by hand. */
export async function bindAutomatically(pt_id: Id, shop_id: Id, line: PtOrderGoodsItem): Promise<void> {
  const isUnbound = () => line.gl_info.bind_status === 0
  if (!isUnbound()) return
  const sites = $user.getSites() ?? []
  const siteCode = bindingSiteCode(line, sites) ?? $user.currentSite()?.site_code
  const { goods_id, sku_id } = line
  const reply = await $api.order
    .systemMateDropShippingOrderGoodsBind({ gl_type: 'gl_info', pt_id, shop_id, goods_id, sku_id }, siteCode)
    .catch(() => undefined)
  // The user may have bound it meanwhile.
  if (!reply || !isUnbound()) return
  setBinding(line, reply.data.gl_info)
  if (reply.data.gl_info.length)
    line.gl_info.goods_site_info ??= sites.find(({ site_code }) => site_code === siteCode)
}
