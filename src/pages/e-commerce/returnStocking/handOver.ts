import { read } from '@/common/shape'
import { siteInfoShape, type SiteInfo } from '@/project/records/common'
import { returnStockShape, type ReturnStockGoodsItem } from '@/project/records/sendBack'
import { $user } from '@/project/user'

/** Type of the temporary record that passes the chosen goods from the list to the editor. */
const HAND_OVER = 'sendBack_returns'

export interface ChosenStock {
  list: ReturnStockGoodsItem[]
  site: SiteInfo
}

export const saveChosenStock = (list: ReturnStockGoodsItem[], site: Partial<SiteInfo> = {}): Promise<void> =>
  $user.saveTempDatas({ list, site }, HAND_OVER)

/** The goods chosen in the list, if they lie at this site. */
export function chosenStockAt(siteCode: string | undefined): ChosenStock | undefined {
  const chosen = read<ChosenStock>($user.getTempDatas(HAND_OVER)?.data, {
    list: [returnStockShape],
    site: siteInfoShape,
  })
  return siteCode && chosen.site.site_code === siteCode && chosen.list.length ? chosen : undefined
}
