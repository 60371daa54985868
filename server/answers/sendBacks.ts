/*
 * Handles applications to send back goods, either a parcel held at a site or items from the return
 * stock. `draftOf` checks the request and builds the application for both the fee quote and the
 * saving, so the same rules apply to each. Saving books the fee, takes the goods out and stores
 * the application; cancelling reverses all three. Editing and cancelling go through `findWaiting`,
 * which refuses an application that is no longer waiting.
 */
import type { Consignee } from '../../src/project/records/receiver'
import {
  type CheckedParcel,
  type ReturnStockGoodsItem,
  sendBackKind,
  sendBackStatus,
  sendBackWay,
} from '../../src/project/records/sendBack'
import { platformCode } from '../../src/project/records/platforms'
import { now } from '../data/clock'
import { bookCourier } from '../data/couriers'
import { byId, remove } from '../data/lists'
import { nextSerial } from '../data/orders'
import {
  feeOf,
  type HeldGoods,
  isWaiting,
  noConsignee,
  parcelsOf,
  returnStockOf,
  type SendBack,
  sendBackRecord,
  sendBacksOf,
  STOCK_SITE,
  wayNames,
} from '../data/sendBacks'
import { siteInfo } from '../data/sites'
import { walletChange } from '../data/wallet'
import { matching } from '../filters'
import { ok, paged, refuse } from '../reply'
import type { Group, MemberCall } from '../router'
import { consigneeOf, contactOf } from './receiver'

const PATH = 'v1/courierReturnOrder'

/**
 * Looks at applications first because saving takes the parcel out of `parcelsOf`; a second try
 * would otherwise be told that it doesn't exist. Applications for stock goods have no parcel,
 * hence the `?.`.
 */
function findParcel(call: MemberCall) {
  const number = call.text('courier_no')
  if (sendBacksOf(call).some(({ parcel }) => parcel?.number === number)) refuse('该快递已申请，请勿重复提交')
  return parcelsOf(call).find((one) => one.number === number) ?? refuse('未查询到该快递单号的异常件')
}

/**
 * Return stock exists at one site. Elsewhere the empty list makes each requested item fail as not
 * in stock.
 */
const stockAt = (call: MemberCall) => (call.site === STOCK_SITE ? returnStockOf(call) : [])

function requestedStock(call: MemberCall): HeldGoods[] {
  const items = call.list('items') as { sku_id: number; goods_num: number }[]
  if (!items.length) refuse('请选择要寄回的商品')
  return items.map(({ sku_id, goods_num: count }) => {
    const one = stockAt(call).find(({ skuId }) => skuId === Number(sku_id)) ?? refuse('商品不在备货仓')
    // With 3 held, 1 to 3 pass, while 0, 4 and 1.5 are refused. The count isn't converted, so the
    // text "2" fails too.
    if (!Number.isInteger(count) || count < 1 || count > one.count) refuse(`${one.skuCode}库存不足`)
    // A copy with the requested count; the stock entry itself changes only in `moveGoods`.
    return { ...one, count }
  })
}

/**
 * Destruction needs no contact, pick-up only name and phone, and courier delivery the address as
 * well.
 */
function consigneeFor(way: number, call: MemberCall): Consignee {
  if (way === sendBackWay.destroy) return noConsignee
  return way === sendBackWay.pickUp ? { ...noConsignee, ...contactOf(call) } : consigneeOf(call)
}

/**
 * Needs `province_id`, whereas `consigneeOf` reads the province as text, so courier requests must
 * send both.
 */
const book = ({ number }: MemberCall, site: string) =>
  bookCourier(number('wp_id'), {
    site,
    isGift: false,
    platform: platformCode.market,
    province: number('province_id') || refuse('请选择省份'),
  })

/** The application in the request. */
function draftOf(call: MemberCall): Omit<SendBack, 'id' | 'status' | 'createdAt'> {
  const { site } = call
  const way = call.number('courier_type')
  const parcel = call.number('goods_type') === sendBackKind.parcel ? findParcel(call) : undefined
  if (parcel && parcel.site !== site) refuse('该快递不在当前站点')
  // A parcel brings its own list of ways. Stock goods have none and can go by courier only.
  if (!(parcel?.ways ?? [sendBackWay.courier]).includes(way)) refuse('该快递不支持所选的退回方式')
  // Without a courier, `courier` stays undefined and the freight is 0.
  const booked = way === sendBackWay.courier ? book(call, site) : undefined
  return {
    site,
    way,
    parcel,
    goods: parcel?.goods ?? requestedStock(call),
    consignee: consigneeFor(way, call),
    courier: booked?.courier,
    freight: booked?.rate.freight ?? 0,
  }
}

/** Takes the application's goods out of the warehouse (-1), or puts them back (1). */
function moveGoods(call: MemberCall, { parcel, goods }: SendBack, direction: 1 | -1) {
  const parcels = parcelsOf(call)
  // A parcel moves as a whole, stock goods by count: taking 2 of 5 leaves 3, and cancelling
  // restores 5. Stock entries stay in the list even at 0, which lets the `!` lookup find them
  // again on cancelling.
  if (parcel && direction > 0) parcels.push(parcel)
  else if (parcel) remove(parcels, parcel)
  else
    for (const { skuId, count } of goods)
      returnStockOf(call).find((one) => one.skuId === skuId)!.count += direction * count
}

function findWaiting(call: MemberCall) {
  const one = byId(sendBacksOf(call), call.number('id'), '申请不存在')
  return isWaiting(one) ? one : refuse('快递已揽收，无法操作')
}

export const sendBacks: Group = ({ member }) => {
  member('GET', `${PATH}/getList`, (call) => {
    // A missing or zero `site_id` lists the applications of all sites.
    const site = call.number('site_id')
    const rows = sendBacksOf(call)
      .map(sendBackRecord)
      .filter((row) => !site || row.site_info.site_id === site)
      .filter(
        matching(call, ['goods_type', 'order_status', 'courier_type'], ['refund_record_no', 'courier_no']),
      )
    return paged(rows, call)
  })

  member('GET', `${PATH}/checkWpCode`, (call) => {
    // Refuses a parcel that has an application already, before the member fills in the form.
    // `subsidy` is in hundredths, so 250 is shown as 2.5, and only for destruction.
    const { number, site, ways, subsidy } = findParcel(call)
    return ok({
      courier_no: number,
      site_info: siteInfo(site),
      courier_type_arr: ways.map((way) => ({
        courier_type: way,
        courier_name: wayNames[way],
        destory_money: way === sendBackWay.destroy ? subsidy / 100 : 0,
      })),
    } satisfies CheckedParcel)
  })

  // Runs the full draft, so a quote is refused for the same missing fields as a save.
  member('POST', `${PATH}/calculateAmount`, (call) => ok(feeOf(draftOf(call))))

  member('POST', `${PATH}/save`, (call) => {
    const draft = draftOf(call)
    // Parcels to be destroyed are done at once; there is no staff here to do it later.
    const isDone = draft.way === sendBackWay.destroy
    const status = isDone ? sendBackStatus.collected : sendBackStatus.waiting
    const one = { ...draft, id: nextSerial(call), status, createdAt: now() }
    // Comes after all checks of `draftOf` and before the goods move, so if the booking throws,
    // stock and applications are unchanged. A payment of 800 is booked as -800, and cancelling
    // books +800 under the same `J` number.
    call.user.wallet.book(
      isDone ? walletChange.feeBack : walletChange.fee,
      -feeOf(one).payment_money,
      `J${one.id}`,
    )
    moveGoods(call, one, -1)
    sendBacksOf(call).unshift(one)
    return ok()
  })

  // Does not change the fee, which is paid already.
  member('POST', `${PATH}/edit`, (call) => {
    const one = findWaiting(call)
    const consignee = consigneeFor(one.way, call)
    // Only an application that had a courier books one again; others need no `province_id`. Both
    // values are ready before the assignment, so a refusal changes neither. The stored `freight`
    // stays as it was.
    Object.assign(one, { consignee, courier: one.courier && book(call, one.site).courier })
    return ok()
  })

  member('POST', `${PATH}/cancel`, (call) => {
    const one = findWaiting(call)
    call.user.wallet.book(walletChange.feeBack, feeOf(one).payment_money, `J${one.id}`)
    moveGoods(call, one, 1)
    remove(sendBacksOf(call), one)
    return ok()
  })

  // Hides entries that `moveGoods` brought down to 0. An empty search text is contained in any
  // number or code, so it filters nothing.
  member('POST', 'v1/refundPickingGoods/getListGroup', (call) =>
    ok(
      stockAt(call)
        .filter(({ count, goodsNumber }) => count && goodsNumber.includes(call.text('goods_no')))
        .filter(({ skuCode }) => skuCode.includes(call.text('sku_code')))
        .map((one): ReturnStockGoodsItem => ({
          sku_id: one.skuId,
          sku_code: one.skuCode,
          goods_no: one.goodsNumber,
          goods_count: one.count,
        })),
    ),
  )
}
