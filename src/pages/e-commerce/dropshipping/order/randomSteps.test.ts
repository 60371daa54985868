// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { outcomeOf } from '@/common/errors'
import { usePage } from '@/composables/usePage'
import { createOrderConfig } from '@/pages/order/submitOrder/core/orderConfig'
import { dropShippingBody, dropShippingDraft } from '@/pages/order/submitOrder/platform/platformOrders'
import { appEvents } from '@/platform'
import { $api } from '@/project/api'
import type { PricedCourier } from '@/project/records/courier'
import { orderStatus } from '@/project/records/order'
import {
  linesOf,
  type BoundGoodsItem,
  type DropShippingRow,
  type PtOrderItem,
} from '@/project/records/platformOrder'
import { toPlatformReceiver } from '@/project/records/receiver'
import { open, server, settle } from '@/testing/app'
import { openPart, PART_ROUTE } from '@/testing/part'
import { makeAccounts } from '../../../../../server/data/accounts'
import { receivers } from '../../../../../server/data/addresses'
import { pick } from '../../../../../server/data/chance'
import { ordersOf } from '../../../../../server/data/orders'
import { boundRecord } from '../../../../../server/data/platformOrderRecords'
import { platformOrdersOf, type Listing } from '../../../../../server/data/platformOrders'
import * as sellerChanges from './sellerChanges'
import { dropShippingRows } from './submitChecks'
import { useOrderList, type OrderList } from './useOrderList'

const ROWS = 'ptOrder/getList'
const CREATE = 'ptOrder/setDf'

/** A line of a platform order. */
interface Piece {
  number: string
  listing: Listing
  /** Id of the market order that ships it. */
  shippedBy?: string
  /** An order with it got no reply. */
  isUnanswered?: boolean
  /** The seller's own address and goods. They count more than the server's until he reloads the list. */
  own: { address?: string; skuId?: number }
}

/** Leaves three orders of three lines, two of them merged. `skus` are free for other bindings. */
function prepareOrders() {
  const owner = { state: server.state, user: server.state.part(makeAccounts).byMobile('13800138000')! }
  const all = platformOrdersOf(owner)
  const listings = all
    .filter(({ shopId }) => shopId === 11)
    .flatMap(({ lines }) => lines.map(({ listing }) => ({ ...listing, shopId: 41 })))
  const orders = all.filter(({ number }) => /^69041.*[245]$/.test(number))
  for (const order of orders) order.lines = listings.splice(0, 3).map((listing) => ({ listing, count: 1 }))
  all.splice(0, all.length, ...orders)
  return { orders, created: ordersOf(owner), skus: listings.map(({ sku }) => sku.sku_id) }
}

function requestFor(row: DropShippingRow) {
  const draft = dropShippingDraft(row, 4)
  const site = { wp_list: [{ id: 11 } as PricedCourier], wp_lp_list: [], added_list: [] }
  const config_info = createOrderConfig(draft, {}, { kind: 'dropShipping', site, reserved: [] })
  return dropShippingBody({ ...draft, config_info })
}

/** `drops`: the server stops listing a split order once a part of it is ordered. */
const cases = Array.from({ length: 16 }, (_, seed) => ({
  seed,
  drops: seed % 4 === 3,
}))

test.each(cases)(
  'each line is shipped once, to its latest address with its latest goods, or is still listed: %j',
  async ({ seed, drops }) => {
    const { orders, created, skus } = prepareOrders()
    const pieces = new Map<string, Piece>()
    for (const { number, lines } of orders)
      for (const { listing } of lines) pieces.set(number + listing.skuId, { number, listing, own: {} })

    const isStarted = (order_sn: string) => created.some(({ source }) => source.numbers.includes(order_sn))
    const withoutStarted = ({ data }: { data: PtOrderItem[] }) => {
      const rows = data.flatMap((row) => {
        const orders_info = row.orders_info.filter(({ order_sn }) => !isStarted(order_sn))
        const orders = orders_info.map(({ order_sn }) => order_sn)
        return orders.length ? { ...row, orders, orders_info } : []
      })
      return { data: rows, count: rows.length }
    }
    if (drops)
      server.distort = (content, path) =>
        path.endsWith(ROWS) ? withoutStarted(content as { data: PtOrderItem[] }) : content

    let list!: OrderList
    const { app } = await openPart(() => (list = useOrderList(usePage(), '4')))

    let draws = 0
    const any = <T>(choices: readonly T[]): T => pick(choices, (draws += 1), `seed ${seed}`)
    const newReceiver = () => ({ ...receivers.hangzhou, address: `${(draws += 1)}号` })
    const piecesIn = (row: PtOrderItem) => linesOf(row).map(({ id }) => pieces.get(String(id))!)
    const orderOf = ({ number }: Piece) => orders.find((order) => order.number === number)!
    const wanted = (piece: Piece) => ({
      address: piece.own.address ?? orderOf(piece).receiver.address,
      skuId: piece.own.skuId ?? piece.listing.bound[0].skuId,
    })
    const isWaiting = (piece: Piece) => !piece.shippedBy && !orderOf(piece).isSuspended
    // If the server drops an order, nothing tells whether a part without a reply was ordered. It counts as ordered.
    const mustBeListed = (piece: Piece) => isWaiting(piece) && !(drops && piece.isUnanswered)
    const forgetOwn = () => pieces.forEach((piece) => (piece.own = {}))
    const refresh = () => {
      list.list.refresh()
      return settle()
    }

    async function order(row: PtOrderItem, whileFormIsOpen?: () => Promise<void>) {
      const record = JSON.parse(JSON.stringify(dropShippingRows([row])[0])) as DropShippingRow
      const sent = piecesIn(row)
      const expected = sent.map(wanted)
      await whileFormIsOpen?.()
      const before = created.length
      any([() => {}, () => {}, () => server.lose(CREATE), () => server.fail(CREATE)])()
      const { kind } = await outcomeOf(() => $api.order.createDropShippingOrder(requestFor(record)))
      if (created.length > before) {
        const [{ id, receiver, lines }] = created
        expect(lines.map(({ sku }) => ({ address: receiver.address, skuId: sku.sku_id }))).toEqual(expected)
        expect(sent.filter(({ shippedBy }) => shippedBy)).toEqual([])
        for (const piece of sent) piece.shippedBy = id
      }
      if (kind === 'unknown') for (const piece of sent) piece.isUnanswered = true
      if (kind === 'refused') return expect(sent.some(({ shippedBy }) => shippedBy)).toBe(true)
      if (any([true, false])) server.fail(ROWS)
      appEvents.emit(kind === 'done' ? 'platformOrderSubmitted' : 'platformOrderUncertain', record)
      appEvents.emit('ordersCreated')
      await settle()
    }

    const steps: Record<string, (row: PtOrderItem) => unknown> = {
      split(row) {
        const info = any(row.orders_info)
        const groups: string[][] = [[], [], []]
        for (const { id } of info.items) any(groups).push(String(id))
        const filled = groups.filter(({ length }) => length)
        list.changeRow(row, sellerChanges.splitOrder(row, info, filled))
      },
      unmerge: (row) => list.changeRow(row, sellerChanges.unmerge(row)),
      bind(row) {
        const info = any(row.orders_info)
        const line = any(info.items)
        const skuId = any(skus)
        const goods = { ...boundRecord({ skuId, count: 1 }), total_count: 1 } as unknown as BoundGoodsItem
        const binding = { bind_items: [goods], goods_site_info: line.gl_info.goods_site_info }
        list.changeRow(row, sellerChanges.setTemporaryBinding(row, info, line, binding))
        pieces.get(String(line.id))!.own.skuId = skuId
      },
      move(row) {
        const receiver = newReceiver()
        list.changeRow(row, sellerChanges.changeReceiver(row, toPlatformReceiver(receiver)))
        for (const piece of piecesIn(row)) piece.own.address = receiver.address
      },
      order,
      orderDuringReload(row) {
        const release = server.hold(ROWS)
        list.list.pull()
        return order(row, () => {
          release()
          forgetOwn()
          return settle()
        })
      },
      reload() {
        forgetOwn()
        list.list.pull()
        return settle()
      },
    }
    if (!drops)
      Object.assign(steps, {
        async suspend(row) {
          const body = { pt_id: 4, shop_id: 41, daifa_status: 1 }
          for (const order_sn of row.orders)
            await $api.order.updateDropShippingOrderGuaqi({ ...body, order_sn })
          list.changeRow(row, sellerChanges.removeOrders(row, row.orders))
        },
        resumeElsewhere() {
          for (const one of orders) one.isSuspended = false
          return refresh()
        },
        bindElsewhere(row) {
          any(piecesIn(row)).listing.bound = [{ skuId: any(skus), count: 1 }]
          return refresh()
        },
        buyerMoves(row) {
          orderOf(any(piecesIn(row))).receiver = newReceiver()
          return refresh()
        },
        async cancel() {
          const unpaid = created.find(({ id }) =>
            [...pieces.values()].some(({ shippedBy }) => shippedBy === id),
          )
          if (!unpaid) return
          await $api.order.cancelOrder({ order_id: unpaid.id })
          for (const piece of pieces.values()) if (piece.shippedBy === unpaid.id) piece.shippedBy = undefined
          appEvents.emit('updateOrderStatusNotification', {
            order_ids: [unpaid.id],
            old_status: orderStatus.unpaid,
            new_status: orderStatus.cancelled,
          })
          await settle()
        },
        async leave() {
          forgetOwn()
          await app.back()
          await open(PART_ROUTE)
        },
      } satisfies typeof steps)

    const done: string[] = []
    for (let count = 0; count < 50; count += 1) {
      const { rows } = list.list
      const name = rows.length ? any(Object.keys(steps)) : any(['cancel', 'resumeElsewhere'])
      done.push(name)
      await steps[name]?.(any(rows))
      const shown = list.list.rows.flatMap(piecesIn)
      const missing = [...pieces.values()].filter((piece) => mustBeListed(piece) && !shown.includes(piece))
      expect([missing.length, shown.length], done.join(' ')).toEqual([0, new Set(shown).size])
    }
    await refresh()
    expect(list.list.rows.flatMap(piecesIn).filter((piece) => !isWaiting(piece))).toEqual([])
  },
)
