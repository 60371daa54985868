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
 * Loads the couriers' prices for the region of each order's receiver, and caches them while the page is open.
 * `couriersOf` returns an order's couriers at the prices of its site.
 */
export function useCourierPrices(
  page: Page,
  orders: () => SubmissionOrder[],
  couriersOf: (order: SubmissionOrder) => PricedCourier[],
) {
  /** By site, courier and region. Undefined where the server has no price. */
  const prices = new Map<string, AreaPrice | undefined>()
  const keyAt = (site_code: string, areaKey: string) => `${site_code} ${areaKey}`
  const keyOf = ({ site_code, order_sn }: AreaPriceQuery) => keyAt(site_code, order_sn)
  let latestCall = 0

  /** Sets the couriers of all orders to the cached prices. `reason` is shown for those without one. */
  function updateOrderCourier(reason?: string): void {
    for (const order of orders()) {
      const config = order.config_info
      config.courier_list = couriersOf(order).map((courier) => {
        const price = prices.get(keyOf(areaPriceQuery(courier, order)))
        return price ? withAreaPrice(courier, price) : withoutAreaPrice(courier, reason)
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

  /** Sends a request for each site, since a reply doesn't name its site. Returns the first failure. */
  async function loadPrices(queries: AreaPriceQuery[]): Promise<RequestError | undefined> {
    const sites = [...new Set(queries.map(({ site_code }) => site_code))]
    const ofSite = (site_code: string) => queries.filter((query) => query.site_code === site_code)
    const failures = await Promise.all(sites.map((site_code) => loadSitePrices(site_code, ofSite(site_code))))
    return failures.find(Boolean)
  }

  /**
   * To be called whenever an order's region or site may have changed. Loads only the prices that are not cached, and
   * those that have failed before. Returns a failure, which it has shown as a toast.
   */
  return async function loadCourierInfoByArea(): Promise<RequestError | undefined> {
    const thisCall = ++latestCall
    const queries = missingPrices()
    let failure: RequestError | undefined

    if (queries.length) {
      updateOrderCourier(PRICE_PENDING)
      page.showLoading()
      failure = await loadPrices(queries)
    }

    // Only the latest call updates the orders. The prices of the others are cached all the same.
    if (thisCall === latestCall && page.isOpen) {
      page.hideLoading()
      updateOrderCourier(failure && `加载失败 ${failure.msg}`)
      if (failure) showError(failure.msg)
    }
    return failure
  }
}
