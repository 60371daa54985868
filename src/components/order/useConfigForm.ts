import { computed, reactive } from 'vue'
import type { RequestError } from '@/common/errors'
import { useLoad, type LoadOptions } from '@/composables/useLoad'
import type { Page } from '@/composables/usePage'
import { $api } from '@/project/api'
import { goodsType } from '@/project/records/goodsRules'
import { deliverType } from '@/project/records/order'
import type { OrderDefaults } from '@/project/records/orderConfig'
import { initConfig } from '@/project/records/orderConfigOptions'
import { $user } from '@/project/user'
import { addedSitesOf, defaultCourierChoices, giftSitesOf, savedDefaults } from './configRules'

/**
 * Loads what `OrderConfigForm` edits: the user's configuration or a shop's. `load` returns it as `config`, beside any
 * other data of the page. The form appears when that and the couriers are loaded; added services and gifts follow.
 */
export function useConfigForm<Loaded extends { config: OrderDefaults }>(
  page: Page,
  load: () => Promise<Loaded>,
  { needs, ofShop }: Pick<LoadOptions<Loaded>, 'needs'> & { ofShop?: boolean } = {},
) {
  const siteIds = ($user.getSites() ?? []).map((site) => site.site_id)

  const main = useLoad(
    page,
    async () => {
      const [loaded, couriers] = await Promise.all([
        load(),
        $api.order.loadSiteConfig({ deliver_type: deliverType.normal }),
      ])
      return { ...loaded, couriers: defaultCourierChoices(couriers.data) }
    },
    {
      needs,
      onSuccess({ config }) {
        initConfig(config)
        for (const section of [added, gifts]) {
          section.data = undefined
          void section.refresh()
        }
      },
    },
  )

  const later = { immediate: false, onError: ({ status }: RequestError) => void (page.pageStatus = status) }
  const added = useLoad(
    null,
    async () => {
      const { data } = await $api.goods.loadGiftGoodsList({ goods_type: goodsType.service })
      return data && addedSitesOf(data, siteIds, main.data?.config.def_lp_list, { ofShop })
    },
    later,
  )
  const gifts = useLoad(
    null,
    async () => {
      const { data } = await $api.goods.loadGiftGoodsList({ goods_type: goodsType.gift })
      return data && giftSitesOf(data, siteIds, main.data?.config.def_gift_list)
    },
    later,
  )

  return reactive({
    data: computed(() => main.data),
    addedSites: computed(() => added.data ?? []),
    giftSites: computed(() => gifts.data ?? []),
    /** The fields to save that both kinds of configuration have. */
    defaultsToSave: (config: OrderDefaults) => savedDefaults(config, added.data, gifts.data),
  })
}
