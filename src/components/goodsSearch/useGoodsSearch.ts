import { computed, reactive, ref, shallowRef } from 'vue'
import { requestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { imagePathToBase64 } from '@/common/imageBase64'
import { useAction } from '@/composables/useAction'
import { useSheet } from '@/platform'
import { $api } from '@/project/api'
import { searchMode, type FoundGoods, type SearchFields } from '@/project/records/foundGoods'
import type { ShopItem } from '@/project/records/shop'

const PAGE_SIZE = 40

export interface GoodsSearchOptions {
  /** Returns the code of the site to search on. */
  site: () => string | undefined
  /** Returns the URL of the picture for the search by picture. */
  picture: () => string | undefined
  /** Returns the site's stalls if the page has loaded them already. */
  shops?: () => ShopItem[] | undefined
  /** Returns further fields for a search in this mode. */
  params?: (mode: number) => SearchFields
  /** Called when the first page of a search has loaded. */
  onFound?: (rows: FoundGoods[], mode: number) => void
}

export type GoodsSearch = ReturnType<typeof useGoodsSearch>

/** Searches for goods, such as a replacement for those of an order line. The results come in pages of forty. */
export function useGoodsSearch(options: GoodsSearchOptions) {
  const { runAction } = useAction()
  const openSheet = useSheet()
  const terms = reactive({
    mode: searchMode.number as number,
    shop: undefined as ShopItem | undefined,
    goodsSn: '',
  })
  const loaded = shallowRef<FoundGoods[]>([])
  const count = ref(0)
  const page = ref(1)
  /** Further pages are loaded with these fields, even if the user has typed something else since. */
  let lastSearch: { mode: number; params: SearchFields; site?: string } | undefined
  /** Rises whenever the results are replaced, such as for another site. Replies to earlier requests are then ignored. */
  let version = 0
  let base64 = ''
  const shopsBySite = new Map<string | undefined, ShopItem[]>()

  /** Replaces the results. Without rows it clears them. */
  function show(rows: FoundGoods[] = [], total = rows.length): void {
    version++
    loaded.value = rows
    count.value = total
    page.value = 1
  }

  async function termsOf(mode: number): Promise<SearchFields> {
    if (mode === searchMode.number) return { shop_id: terms.shop?.id, key: terms.goodsSn }
    if (mode !== searchMode.picture) return {}
    base64 ||= await imagePathToBase64(options.picture() ?? '').catch((error: Error) => {
      throw requestError(error.message)
    })
    return { base64, crop: '3' }
  }

  const loadPage = (number: number, { mode, params, site } = lastSearch!) =>
    $api.order.loadDropShippingOrderGoodsBindList(
      mode,
      { page: number, limit: PAGE_SIZE, is_sku_list: 0, ...params },
      site,
    )

  async function search(): Promise<void> {
    const { mode } = terms
    if (mode === searchMode.number && !terms.shop && !terms.goodsSn)
      return showError('请先选择店铺名称或者填写商品货号！')
    const searched = version
    await runAction({
      async send() {
        lastSearch = {
          mode,
          params: { ...(await termsOf(mode)), ...options.params?.(mode) },
          site: options.site(),
        }
        return loadPage(1)
      },
      onSuccess(reply) {
        if (searched !== version) return
        show(reply.rows, reply.total || reply.rows.length)
        options.onFound?.(reply.rows, mode)
      },
      onError: () => void (searched === version && show()),
    })
  }

  const pages = computed(() => Math.ceil(count.value / PAGE_SIZE))

  async function next(): Promise<void> {
    if (page.value >= pages.value) return
    const number = page.value + 1
    // The reply to a search by picture contains all rows.
    const isLoaded =
      lastSearch?.mode === searchMode.picture ||
      loaded.value.length >= Math.min(PAGE_SIZE * number, count.value)
    if (isLoaded) return void (page.value = number)
    const searched = version
    await runAction({
      send: () => loadPage(number),
      onSuccess(reply) {
        if (searched !== version) return
        loaded.value = [...loaded.value.slice(0, PAGE_SIZE * (number - 1)), ...reply.rows]
        count.value = Math.max(reply.total, loaded.value.length)
        page.value = Math.min(number, pages.value)
      },
    })
  }

  function chooseShop(): Promise<void> {
    const site = options.site()
    const known = options.shops?.() ?? shopsBySite.get(site)
    return runAction({
      mask: !known,
      send: async () => known ?? (await $api.shop.loadAllShop({}, site)).data,
      async onSuccess(shops) {
        shopsBySite.set(site, shops)
        if (site !== options.site()) return
        const shop = await openSheet<ShopItem>(
          () => import('./SearchShopPopup.vue'),
          (onConfirm) => ({ shops, current: terms.shop, onConfirm }),
        )
        terms.shop = shop ?? terms.shop
      },
    })
  }

  return reactive({
    terms,
    page,
    pages,
    /** The rows of the current page. */
    rows: computed(() =>
      loaded.value.slice(PAGE_SIZE * (page.value - 1), Math.min(PAGE_SIZE * page.value, count.value)),
    ),
    search,
    next,
    previous: (): void => void (page.value = Math.max(1, page.value - 1)),
    show,
    chooseShop,
  })
}
