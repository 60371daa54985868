import { read } from '@/common/shape'
import { siteInfoShape, type SiteInfo } from '@/project/records/common'
import { returnStockShape, type ReturnStockGoodsItem } from '@/project/records/sendBack'
import { $user } from '@/project/user'

/** The type of the temporary record. */
const HAND_OVER = 'sendBack_returns'

export interface ChosenStock {
  list: ReturnStockGoodsItem[]
  site: SiteInfo
}

export const saveChosenStock = (list: ReturnStockGoodsItem[], site: Partial<SiteInfo> = {}): Promise<void> =>
  $user.saveTempDatas({ list, site }, HAND_OVER)

/** Nothing unless goods of this very site were handed over. */
export function chosenStockAt(siteCode: string | undefined): ChosenStock | undefined {
  const chosen = read<ChosenStock>($user.getTempDatas(HAND_OVER)?.data, {
    list: [returnStockShape],
    site: siteInfoShape,
  })
  return siteCode && chosen.site.site_code === siteCode && chosen.list.length ? chosen : undefined
}
