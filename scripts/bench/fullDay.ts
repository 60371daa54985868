/** Everyday tasks of a seller, with a given number of records, and the memory after a day of them. */
import { makeAccounts } from '../../server/data/accounts'
import { cartOf } from '../../server/data/cart'
import { findGoods, marketOf } from '../../server/data/goods'
import { skusOf } from '../../server/data/goodsRecords'
import { listingGoods } from '../../server/data/listing/goods'
import { pdd } from '../../server/data/listing/pdd'
import { pathTo } from '../../server/data/listing/platform'
import { memoryOf } from './goodsPages'
import { repeat, timeTap, TOP, type Seller } from './seller'

const ROUNDS = 9
const TOTAL = `${TOP} [data-test=total]`
const ORDER_DETAILS = 'pages/order/details/details'
const UPLOAD = 'pages/upload/pdd/pdd'

/** False for the special cases that server/data/goods.ts lists, such as goods that can't be ordered. */
const isUsual = ({ id }: { id: number }): boolean => id % 10_000 > 100

/** Fills the cart with three SKUs each of goods from 20 stalls, which is one page of the cart. */
function fillCart({ control: { state } }: Seller['server'], lines: number): void {
  const cart = cartOf({ state, user: state.part(makeAccounts).byMobile('13800138000')! })
  const market = marketOf('www')
  const offered = market.shops
    .slice(0, 20)
    .flatMap(market.goodsOf)
    .flatMap((goods) =>
      skusOf(goods)
        .slice(0, 3)
        .map((sku) => ({ goods, sku })),
    )
    .filter(({ goods, sku }) => isUsual(goods) && goods.isOnSale && sku.store_count)
  if (offered.length < lines) throw new Error(`The stalls offer only ${offered.length} lines.`)
  cart.lines = offered.slice(0, lines).map((line, at) => ({ ...line, id: 5000 + at, count: 1 }))
}

export async function measureCart({ page, top, server, open }: Seller, lines: number) {
  fillCart(server, lines)
  await open('pages/shopCart/shopCart', '.cart-line')
  const all = top.getByRole('checkbox', { name: '全选' })
  return repeat(ROUNDS, async () => {
    const selectAll = await timeTap(page, all, TOTAL)
    await top.getByText(`结算(${lines})`).waitFor()
    const count = await timeTap(page, top.getByLabel('增加').first(), TOTAL)
    await all.tap()
    return { selectAll, count }
  })
}

export async function measureCourier({ page, top, services, open }: Seller, orders: number) {
  await services.evaluate(async ({ $api, $user }, orders) => {
    const [row] = (await $api.order.loadDropShippingOrderList({ page: 1, limit: 1, pt_id: 1 })).rows
    for (const { gl_info } of row.orders_info.flatMap((order) => order.items))
      gl_info.bind_items = gl_info.gl_info.map((goods) => ({ ...goods, total_count: 1 }))
    const site = { site_id: 1, site_code: 'www', site_name: '广州' }
    await $user.saveSubmitOrderContent(
      Array.from({ length: orders }, (_, key) => ({ ...row, ...site, key })),
      1,
    )
  }, orders)
  await open('pages/order/submitOrder/submitDropShippingOrder', '.submit-order-item', { platform: 1 })
  await page.getByText('我已知晓').tap()
  const sheet = page.locator('.zr-sheet:visible')
  return repeat(ROUNDS, async (round) => {
    const row = top.locator('.submit-order-item .zr-row', { hasText: '快递公司' }).first()
    const opening = await timeTap(page, row, `${TOP} .zr-sheet .zr-option`)
    await sheet.getByText(round % 2 ? '中通快递' : '顺丰速运').tap()
    const choice = await timeTap(page, sheet.getByRole('button', { name: '确定' }), TOTAL)
    await sheet.waitFor({ state: 'hidden' })
    return { courier: opening + choice }
  })
}

/** Goods with `skus` SKUs: ten sizes, the rest by colours. */
function goodsWith(skus: number) {
  const stored = findGoods(10001)!
  const goods = listingGoods(stored, pathTo(pdd.tree, pdd.categoryOf(stored)))
  const [colours, sizes] = [skus / 10, 10].map((length, spec) =>
    Array.from({ length }, (_, at) => ({
      ...goods.spec[spec].list[0],
      value: `${goods.spec[spec].list[0].value}${at + 1}`,
      value_id: 1000 * spec + at + 1,
    })),
  )
  return {
    ...goods,
    spec: [colours, sizes].map((list, spec) => ({ ...goods.spec[spec], list })),
    sku_list: colours.flatMap((colour) =>
      sizes.map((size) => ({ ...goods.sku_list[0], key_name: `${colour.value}_${size.value}` })),
    ),
  }
}

export async function measureSkus({ page, top, server, open }: Seller, skus: number) {
  server.control.reply('upGoods/getGoodsInfo', goodsWith(skus))
  await open(UPLOAD, `text=已设置 ${skus}个规格`, { id: 10001 })
  const sheet = page.locator('.zr-sheet:visible', { hasText: '库存与价格' })
  return repeat(ROUNDS, async (round) => {
    const row = top.locator('.zr-row', { hasText: '价格库存' })
    const list = await timeTap(page, row, `${TOP} .van-popup:not([style*="display: none"]) .sku-line`)
    await sheet.locator('.sku-line').first().tap()
    await page.getByPlaceholder('请输入单买价').fill(String(100 + round))
    const price = await timeTap(page, page.getByRole('button', { name: '确定修改' }), `${TOP} .sku-line`)
    await sheet.getByRole('button', { name: '确定', exact: true }).tap()
    await sheet.waitFor({ state: 'hidden' })
    return { list, price }
  })
}

export async function measureDayMemory(seller: Seller) {
  const { services, open, back } = seller
  const ids = await services.evaluate(async ({ $api }) => {
    const { rows } = await $api.order.loadOrderList({ page: 1, limit: 50 })
    return rows.map(({ id }) => id)
  })
  // Only goods in stock: for others the upload page first shows a dialog.
  const listable = marketOf('www').goods.filter(
    (goods) => isUsual(goods) && skusOf(goods).every(({ store_count }) => store_count),
  )
  async function work(from: number, to: number): Promise<void> {
    for (let at = from; at < to; at++) {
      await open(ORDER_DETAILS, '.zr-card', { id: ids[at % ids.length] })
      await back()
      if (at % 5) continue
      await open(UPLOAD, 'text=价格区间', { id: listable[at / 5].id })
      await back()
    }
  }
  await work(0, 5)
  const few = await memoryOf(seller)
  await work(5, 50)
  return { few, many: await memoryOf(seller) }
}
