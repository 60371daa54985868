import { toRequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import type { Page } from '@/common/mixin'
import { $api } from '@/project/api'
import type { RequestError } from '@/project/api/http'
import { isSameId } from '@/project/records/common'
import type { AreaPrice, PricedCourier } from '@/project/records/courier'
import { areaPriceKey, areaPriceQuery, withAreaPrice } from '@/project/records/courierRules'
import { hasRegion, type SubmissionOrder } from './submission'

const NO_PRICE = '该快递暂无当前地区的报价'
const PRICE_PENDING = '正在获取当前地区的报价，请稍后再试'

/**
 * Prices the orders' couriers for their receivers' regions. Prices are held for the life of the page.
 * `couriersOf` gives an order's couriers at the prices of its site.
 */
export function useCourierPrices(
  page: Page,
  orders: () => SubmissionOrder[],
  couriersOf: (order: SubmissionOrder) => PricedCourier[],
) {
  const prices = new Map<string, AreaPrice>()
  let newest = 0

  /** Always starts from the site's list, so no courier keeps the price of a former region. */
  function updateOrderCourier(missing: string): void {
    for (const order of orders()) {
      const config = order.config_info
      config.courier_list = couriersOf(order).map((courier) => {
        const price = prices.get(areaPriceQuery(courier, order).order_sn)
        return price ? withAreaPrice(courier, price) : { ...courier, status: 0, error_msg: missing }
      })
      config.courierItem = config.courier_list.find(({ id }) => isSameId(id, config.courierItem?.id))
    }
  }

  function missingPrices() {
    const queries = orders()
      .filter(hasRegion)
      .flatMap((order) => couriersOf(order).map((courier) => areaPriceQuery(courier, order)))
      .filter(({ order_sn }) => !prices.has(order_sn))
    return [...new Map(queries.map((query) => [query.order_sn, query])).values()]
  }

  /** Call it whenever a region or a site has changed. Answers the failure of the request, which it has shown. */
  return async function loadCourierInfoByArea(): Promise<RequestError | undefined> {
    const turn = ++newest
    const list = missingPrices()
    let failure: RequestError | undefined

    if (list.length) {
      updateOrderCourier(PRICE_PENDING)
      page.showLoading()
      try {
        const { data } = await $api.order.loadCourierAmountByOrder({ list })
        for (const price of data) prices.set(areaPriceKey(price), price)
      } catch (error) {
        failure = toRequestError(error)
      }
    }

    // The late reply for a former region has only added its prices.
    if (turn === newest && page.isOpen) {
      page.hideLoading()
      updateOrderCourier(failure ? `加载失败 ${failure.msg}` : NO_PRICE)
      if (failure) showError(failure.msg)
    }
    return failure
  }
}
