import { read } from '@/common/shape'
import { siteInfoShape, type SiteInfo } from '@/project/records/common'
import { returnStockShape, type ReturnStockGoodsItem } from '@/project/records/sendBack'
import { $user } from '@/project/user'
import { handOverType } from '../returnSendBack/rules'

export interface ChosenStock {
  list: ReturnStockGoodsItem[]
  site: SiteInfo
}

export const saveChosenStock = (list: ReturnStockGoodsItem[], site: Partial<SiteInfo> = {}): Promise<void> =>
  $user.saveTempDatas({ list, site }, handOverType.stock)

/** Nothing unless goods of this very site were handed over. */
export function chosenStockAt(siteCode: string | undefined): ChosenStock | undefined {
  const chosen = read<ChosenStock>($user.getTempDatas(handOverType.stock)?.data, {
    list: [returnStockShape],
    site: siteInfoShape,
  })
  return siteCode && chosen.site.site_code === siteCode && chosen.list.length ? chosen : undefined
}
