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
  /** The code of the site to search on. */
  site: () => string | undefined
  /** The address of the picture that the search by picture goes by. */
  picture: () => string | undefined
  /** The site's stalls, where the page has loaded them already. */
  shops?: () => ShopItem[] | undefined
  /** Further fields of a search in this mode. */
  params?: (mode: number) => SearchFields
  /** Runs after the first page of each search. */
  found?: (rows: FoundGoods[], mode: number) => void
}

export type GoodsSearch = ReturnType<typeof useGoodsSearch>

/** The search for goods to put in the place of others: its terms, and its results forty at a time. */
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
  /** The last search: further pages belong to it, whatever has been typed since. */
  let asked: { mode: number; params: SearchFields; site?: string } | undefined
  /** Counts the results shown. A reply is dropped when others have come meanwhile, as after a change of site. */
  let shown = 0
  let base64 = ''
  const shopsBySite = new Map<string | undefined, ShopItem[]>()

  /** Shows rows as the whole result; without any it clears the results. */
  function show(rows: FoundGoods[] = [], total = rows.length): void {
    shown++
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

  const ask = (number: number, { mode, params, site } = asked!) =>
    $api.order.loadDropShippingOrderGoodsBindList(
      mode,
      { page: number, limit: PAGE_SIZE, is_sku_list: 0, ...params },
      site,
    )

  async function search(): Promise<void> {
    const { mode } = terms
    if (mode === searchMode.number && !terms.shop && !terms.goodsSn)
      return showError('请先选择店铺名称或者填写商品货号！')
    const turn = shown
    await runAction({
      async send() {
        asked = {
          mode,
          params: { ...(await termsOf(mode)), ...options.params?.(mode) },
          site: options.site(),
        }
        return ask(1)
      },
      onSuccess(reply) {
        if (turn !== shown) return
        show(reply.rows, reply.total || reply.rows.length)
        options.found?.(reply.rows, mode)
      },
      onError: () => void (turn === shown && show()),
    })
  }

  const pages = computed(() => Math.ceil(count.value / PAGE_SIZE))

  async function next(): Promise<void> {
    if (page.value >= pages.value) return
    const number = page.value + 1
    // The search by picture answers all its rows at once.
    const isThere =
      asked?.mode === searchMode.picture || loaded.value.length >= Math.min(PAGE_SIZE * number, count.value)
    if (isThere) return void (page.value = number)
    const turn = shown
    await runAction({
      send: () => ask(number),
      onSuccess(reply) {
        if (turn !== shown) return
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
    /** Those of the page shown. */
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
