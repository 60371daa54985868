import { pageState } from '@/common/pageState'
import { useLoad } from '@/composables/useLoad'
import type { Page } from '@/composables/usePage'
import { usePickers } from '@/platform'
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import { shopPermission } from '@/project/records/platformShop'
import { platformCode, platformName, shopType } from '@/project/records/platforms'
import type { SourceShop } from '@/project/records/upload'

const { taobao, market, shopeeLocal, taoFactory, wechat, tiktok } = platformCode
/** Platforms that the titles of the upload records and the task log call just "平台". */
const UNNAMED: number[] = [market, shopeeLocal, taoFactory, wechat, tiktok]

function nameInTitles(code: number, type: number): string {
  if (code === taobao && type === shopType.tmall) return '天猫'
  return (!UNNAMED.includes(code) && platformName(code)) || '平台'
}

export const loadListingShops = (pt_id: number, shop_type: number) =>
  $api.upload.loadUploadShopList({ pt_id, shop_type, goods_id: 0, sq_type: shopPermission.listing })

export async function leaveWithoutShop(page: Page, name: string): Promise<void> {
  const content = `您当前未绑定店铺，请前往电脑端”上传管理“ -> ”${name}上货“->”店铺管理“进行添加。`
  if ((await page.alert({ title: '温馨提示', content, confirmText: '退出页面' })) === 'confirm') page.close()
}

/**
 * Loads the user's shops on the platform in the page's query, and sets the page's title. Without a shop, the page
 * closes.
 */
export function useUploadShops(page: Page, subject: string, onLoaded: (shops: SourceShop[]) => void) {
  const platform = Number(page.query.platform)
  const type = Number(page.query.type ?? 0)
  const name = nameInTitles(platform, type)
  const isKnown = platform > 0 && (platform !== taobao || type === shopType.taobao || type === shopType.tmall)
  if (platform) page.setTitle(name + subject)
  const { pick } = usePickers()

  const shops = useLoad(page, async () => (await loadListingShops(platform, type)).data, {
    needs: () => isKnown,
    pageStatus: (rows) => rows.length || pageState.noData,
    onSuccess: (rows) => (rows.length ? onLoaded(rows) : void leaveWithoutShop(page, name)),
  })

  return {
    platform,
    /** Loads the shops again if there are none. Otherwise calls `reloadRows`, for what the page shows. */
    reloadOr: (reloadRows: () => void): void => (shops.data?.length ? reloadRows() : void shops.reload()),
    /** Lets the user choose another shop. Returns undefined if the user cancels or chooses the same one. */
    async pickOther(chosen?: SourceShop): Promise<SourceShop | undefined> {
      if (!shops.data?.length) return
      const current = (shop: SourceShop) => isSameId(shop.id, chosen?.id)
      const shop = await pick({ title: '店铺', rows: shops.data, label: (row) => row.shop_name, current })
      return shop && !current(shop) ? shop : undefined
    },
  }
}
