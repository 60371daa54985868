import { reactive, ref, shallowRef } from 'vue'
import { useAction } from '@/composables/useAction'
import { usePickers } from '@/platform'
import { $api } from '@/project/api'
import type { ShopItem } from '@/project/records/shop'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'

export interface PlaceOptions {
  /** Asked before another site is taken. */
  mayLeaveSite?: () => Promise<boolean>
  changed?: (what: 'site' | 'shop') => void
}

export type DiscountPlace = ReturnType<typeof useDiscountPlace>

/** The site, of those that take discounts, and the stall to look in. `site` is missing when no site takes them. */
export function useDiscountPlace({ mayLeaveSite, changed }: PlaceOptions) {
  const { pick } = usePickers()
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
    const picked = await pick({
      title: '站点',
      rows: sites,
      label: ({ site_name }) => site_name,
      current: (one) => one === site.value,
    })
    if (!picked || picked === site.value || (mayLeaveSite && !(await mayLeaveSite()))) return
    site.value = picked
    shop.value = undefined
    changed?.('site')
  }

  function openShops(): Promise<void> {
    const code = site.value?.site_code
    return runAction({
      mask: !shopsBySite.has(code),
      send: async () => shopsBySite.get(code) ?? (await $api.shop.loadAllShop({}, code)).data,
      onSuccess(loaded) {
        shopsBySite.set(code, loaded)
        if (code !== site.value?.site_code) return
        shops.value = loaded
        showShops.value = true
      },
    })
  }

  const closeShops = (): void => void (showShops.value = false)

  function setShop(chosen?: ShopItem): void {
    closeShops()
    if (chosen?.id === shop.value?.id) return
    shop.value = chosen
    changed?.('shop')
  }

  return reactive({ site, shop, shops, showShops, chooseSite, openShops, closeShops, setShop })
}
