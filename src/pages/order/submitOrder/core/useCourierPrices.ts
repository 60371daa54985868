import { toRequestError, type RequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import type { Page } from '@/composables/usePage'
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import type { AreaPrice, AreaPriceQuery, PricedCourier } from '@/project/records/courier'
import { areaPriceKey, areaPriceQuery, withAreaPrice, withoutAreaPrice } from '@/project/records/courierRules'
import { hasRegion, type SubmissionOrder } from './submission'

const PRICE_PENDING = '正在获取当前地区的报价，请稍后再试'

/**
 * Prices the orders' couriers for their sites and their receivers' regions. Prices are held for the life of the page.
 * `couriersOf` gives an order's couriers at the prices of its site.
 */
export function useCourierPrices(
  page: Page,
  orders: () => SubmissionOrder[],
  couriersOf: (order: SubmissionOrder) => PricedCourier[],
) {
  /** Without a price for what the server has none for. */
  const prices = new Map<string, AreaPrice | undefined>()
  const keyAt = (site_code: string, areaKey: string) => `${site_code} ${areaKey}`
  const keyOf = ({ site_code, order_sn }: AreaPriceQuery) => keyAt(site_code, order_sn)
  let newest = 0

  /** Always starts from the site's list, so no courier keeps the price of a former region. */
  function updateOrderCourier(missing?: string): void {
    for (const order of orders()) {
      const config = order.config_info
      config.courier_list = couriersOf(order).map((courier) => {
        const price = prices.get(keyOf(areaPriceQuery(courier, order)))
        return price ? withAreaPrice(courier, price) : withoutAreaPrice(courier, missing)
      })
      config.courierItem = config.courier_list.find(({ id }) => isSameId(id, config.courierItem?.id))
    }
  }

  function missingPrices(): AreaPriceQuery[] {
    const queries = orders()
      .filter(hasRegion)
      .flatMap((order) => couriersOf(order).map((courier) => areaPriceQuery(courier, order)))
      .filter((query) => !prices.has(keyOf(query)))
    return [...new Map(queries.map((query) => [keyOf(query), query])).values()]
  }

  async function loadSitePrices(
    site_code: string,
    list: AreaPriceQuery[],
  ): Promise<RequestError | undefined> {
    try {
      const { data } = await $api.order.loadCourierAmountByOrder({ list })
      for (const query of list) prices.set(keyOf(query), undefined)
      for (const price of data) prices.set(keyAt(site_code, areaPriceKey(price)), price)
    } catch (error) {
      return toRequestError(error)
    }
  }

  /** A request for each site, since the answers don't name theirs. Gives the first failure. */
  async function loadPrices(queries: AreaPriceQuery[]): Promise<RequestError | undefined> {
    const sites = [...new Set(queries.map(({ site_code }) => site_code))]
    const ofSite = (site_code: string) => queries.filter((query) => query.site_code === site_code)
    const failures = await Promise.all(sites.map((site_code) => loadSitePrices(site_code, ofSite(site_code))))
    return failures.find(Boolean)
  }

  /**
   * Call it whenever a region or a site may have changed: it asks only for what is missing, so also again for what has
   * failed. Answers the failure of a request, which it has shown.
   */
  return async function loadCourierInfoByArea(): Promise<RequestError | undefined> {
    const turn = ++newest
    const queries = missingPrices()
    let failure: RequestError | undefined

    if (queries.length) {
      updateOrderCourier(PRICE_PENDING)
      page.showLoading()
      failure = await loadPrices(queries)
    }

    // The late reply for a former region has only added its prices.
    if (turn === newest && page.isOpen) {
      page.hideLoading()
      updateOrderCourier(failure && `加载失败 ${failure.msg}`)
      if (failure) showError(failure.msg)
    }
    return failure
  }
}
