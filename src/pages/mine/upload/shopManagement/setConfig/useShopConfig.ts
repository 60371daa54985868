import { reactive } from 'vue'
import { optional, read } from '@/common/shape'
import { useAction } from '@/composables/useAction'
import { usePage } from '@/composables/usePage'
import { $api } from '@/project/api'
import { getPlatform } from '@/project/platformHelper'
import { managedShopShape, type ManagedShop, type ShopSettingsBody } from '@/project/records/shopSettings'
import { $user } from '@/project/user'

const NOTIFY_AFTER_MS = 200

/**
 * Shared by both settings pages of a shop. `shop` is undefined if the previous page has not saved the shop's record.
 */
export function useShopConfig(subject: string) {
  const page = usePage<'/pages/mine/upload/shopManagement/setConfig/setConfig'>()
  const { platform: code, type = 0, shopId } = page.query
  const platformType = Number(code)
  const platform = getPlatform(platformType, type)
  const platformTitle = platform.title ?? '未知'
  page.setTitle(platformTitle + subject)

  const saved = read<ManagedShop | undefined>($user.getPlatformShopContent(), optional(managedShopShape))
  // The saved record can be another shop's, which must not get these settings.
  const shop = code && saved && String(saved.id) === shopId ? reactive(saved) : undefined
  const { runAction } = useAction()

  const save = (
    body: ShopSettingsBody,
    options: { error?: string; onlyShop?: boolean } = {},
  ): Promise<void> =>
    runAction({
      validate: () => options.error ?? '',
      send: () =>
        $api.upload.saveShopUploadConfig(
          { pt_id: platformType, shop_id: shop?.id, ...body },
          options.onlyShop,
        ),
      successText: '修改成功！',
      reload: () => setTimeout(() => page.emit('reloadDatas'), NOTIFY_AFTER_MS),
    })

  return { page, platform, platformType, platformTitle, shop, runAction, save }
}
