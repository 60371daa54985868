/*
 * Keeps the chosen site and stall together with the list of stalls on offer. A change of site
 * clears the stall, since stalls are loaded per site, and is reported as 'site'. Opening the list
 * loads the stalls or takes them from a map kept by site code; choosing one closes the list and is
 * reported as 'shop'.
 */
import { reactive, ref, shallowRef } from 'vue'
import { useAction } from '@/composables/useAction'
import { useSitePicker } from '@/composables/useSitePicker'
import { $api } from '@/project/api'
import type { ShopItem } from '@/project/records/shop'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'

interface PlaceOptions {
  /** Asks the user before the site changes. */
  confirmSiteChange?: () => Promise<boolean>
  onChange?: (what: 'site' | 'shop') => void
}

export type DiscountPlace = ReturnType<typeof useDiscountPlace>

/** Choice of site and stall, shown by `PlaceBar`. `site` is undefined if no site has stall discounts. */
export function useDiscountPlace({ confirmSiteChange, onChange }: PlaceOptions) {
  const pickSite = useSitePicker()
  const { runAction } = useAction()
  const sites = ($user.getSites() ?? []).filter(
    ({ site_config }) => Number(site_config?.goods_user_discount) === 1,
  )
  const site = shallowRef<SiteItem | undefined>(
    sites.find(({ site_code }) => site_code === $user.currentSite()?.site_code) ?? sites[0],
  )
  const shop = shallowRef<ShopItem>()
  const shops = shallowRef<ShopItem[]>([])
  const showShops = ref(false)
  const shopsBySite = new Map<string | undefined, ShopItem[]>()

  async function chooseSite(): Promise<void> {
    const picked = await pickSite(sites, site.value, '站点')
    // The confirmation comes last, so the user isn't asked after cancelling the picker or picking
    // the same site again.
    if (!picked || picked === site.value || (confirmSiteChange && !(await confirmSiteChange()))) return
    site.value = picked
    shop.value = undefined
    onChange?.('site')
  }

  function openShops(): Promise<void> {
    const code = site.value?.site_code
    return runAction({
      mask: !shopsBySite.has(code),
      send: async () => shopsBySite.get(code) ?? (await $api.shop.loadAllShop({}, code)).data,
      onSuccess(loaded) {
        shopsBySite.set(code, loaded)
        // The site may have changed during loading. The stalls are then kept under their own code
        // but not shown for the new site.
        if (code !== site.value?.site_code) return
        shops.value = loaded
        showShops.value = true
      },
    })
  }

  const closeShops = (): void => void (showShops.value = false)

  function setShop(chosen?: ShopItem): void {
    closeShops()
    // Clearing an empty choice also ends here, as both ids are undefined.
    if (chosen?.id === shop.value?.id) return
    shop.value = chosen
    onChange?.('shop')
  }

  return reactive({ site, shop, shops, showShops, chooseSite, openShops, closeShops, setShop })
}
