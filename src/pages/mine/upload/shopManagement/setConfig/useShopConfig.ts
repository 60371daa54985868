import { reactive } from 'vue'
import { optional, read } from '@/common/shape'
import { useAction } from '@/composables/useAction'
import { usePage } from '@/composables/usePage'
import { $api } from '@/project/api'
import { getPlatform } from '@/project/platformHelper'
import { managedShopShape, type ManagedShop, type ShopSettingsBody } from '@/project/records/shopSettings'
import { $user } from '@/project/user'

const TELL_AFTER_MS = 200

/** What both settings pages of a shop start from. `shop` is missing when the opener has left none. */
export function useShopConfig(subject: string) {
  const page = usePage<'/pages/mine/upload/shopManagement/setConfig/setConfig'>()
  const { platform: code, type = 0, shopId } = page.query
  const platformType = Number(code)
  const platform = getPlatform(platformType, type)
  const platformTitle = platform.title ?? '未知'
  page.setTitle(platformTitle + subject)

  const kept = read<ManagedShop | undefined>($user.getPlatformShopContent(), optional(managedShopShape))
  // The record of another shop would take this one's settings.
  const shop = code && kept && String(kept.id) === shopId ? reactive(kept) : undefined
  const { runAction } = useAction()

  const tellOpener = () => setTimeout(() => page.emit('reloadDatas'), TELL_AFTER_MS)

  const save = (
    body: ShopSettingsBody,
    options: { fault?: string; onlyShop?: boolean } = {},
  ): Promise<void> =>
    runAction({
      validate: () => options.fault ?? '',
      send: () =>
        $api.upload.saveShopUploadConfig(
          { pt_id: platformType, shop_id: shop?.id, ...body },
          options.onlyShop,
        ),
      successText: '修改成功！',
      onSuccess: tellOpener,
      // The defaults go out in two calls, and the first may have been carried out.
      onError: tellOpener,
    })

  return { page, platform, platformType, platformTitle, shop, run: runAction, save }
}
