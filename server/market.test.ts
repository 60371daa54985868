/*
 * Checks browsing goods and filling a cart by sending requests through testCaller. Each test makes
 * its own shopper, and a cart belongs to that caller: a second one logged in with the same mobile
 * starts empty. Cart changes are read back with a new list call instead of being taken from the
 * reply that made them.
 */
import { expect, test } from 'vitest'
import { NEW_MOBILE, testCaller } from './testCaller'

interface Row {
  id: number
  price: string
  title: string
  is_hot: number
  shop_name: string
}
interface Sku {
  id: number
  sku_id: number
  key_name: string
  store_count: number
}
interface Line {
  id: number
  sku_id: number
  count: number
}

function shopper() {
  const { call, login } = testCaller()
  return {
    call,
    login,
    // Flattens the nested groups of the reply into one list of SKU lines and keeps their order,
    // which the cart test relies on.
    cart: async () => {
      const { data } = await call<{ data: { goods_list: { sku: Line[] }[] }[] }>('v1/cart/getList?page=1')
      return data.data.flatMap(({ goods_list }) => goods_list.flatMap(({ sku }) => sku))
    },
  }
}

test('a goods list is filtered, sorted and paged without missing or repeated rows', async () => {
  const { call } = shopper()
  const filters = 'cat_id=5101&is_hot=1&price_range=20 - 60&sort=priceBYasc&limit=40'
  const first = await call<Row[]>(`v1/getGoodsList?page=1&${filters}`)
  const total = first.count ?? 0
  const rows = [...first.data]
  // Stops once as many rows as the reported total have arrived. An empty page fails the check
  // inside, so a total that is too high cannot keep the loop running.
  for (let page = 2; rows.length < total; page += 1) {
    const { data } = await call<Row[]>(`v1/getGoodsList?page=${page}&${filters}`)
    expect(data.length).toBeGreaterThan(0)
    rows.push(...data)
  }
  expect(total).toBeGreaterThan(80)
  // A repeated row would fill the place of a missing one and still reach the total, so distinct
  // ids are counted.
  expect(new Set(rows.map(({ id }) => id)).size).toBe(total)
  expect(rows.every(({ is_hot }) => is_hot === 1)).toBe(true)
  // Some stalls give a text instead of a price to visitors who are not logged in. It becomes NaN
  // and is left out before order and lower limit are checked.
  const prices = rows.map(({ price }) => Number(price)).filter((price) => !Number.isNaN(price))
  expect(prices).toEqual([...prices].sort((one, other) => one - other))
  expect(Math.min(...prices)).toBeGreaterThanOrEqual(20)
  expect((await call<Row[]>(`v1/getGoodsList?page=1&${filters}&key=没有这样的商品`)).count).toBe(0)
})

test('some stalls show prices only after login', async () => {
  const { call, login } = shopper()
  const price = async () => (await call<Row>('v1/getGoodsInfo?goods_id=10014')).data.price
  expect(await price()).toBe('登录后查看')
  await login()
  expect(Number(await price())).toBeGreaterThan(0)
})

test('a SKU is added to the cart by its id, added again, changed and removed', async () => {
  const { call, login, cart } = shopper()
  const add = (sku: number, count: number) =>
    call('v1/cart/addNew', { goods_id: 10001, sku_arr: [{ sku_id: sku, key_name: '', count }] })
  expect((await add(1, 1)).status).toBe(3)

  await login(NEW_MOBILE)
  const { data } = await call<{ sku_list: Sku[] }>('v1/getGoodsInfo?goods_id=10001')
  const [one, other] = data.sku_list
  // An entry has two ids, and the cart takes `id`. This call with `sku_id` is refused, so its
  // piece is missing below: 2 + 3 = 5, not 6. The cart line itself reports `sku_id`.
  expect((await add(one.sku_id, 1)).status).toBe(0)
  await add(one.id, 2)
  await add(one.id, 3)
  await add(other.id, 1)
  expect((await cart()).map(({ sku_id, count }) => [sku_id, count])).toEqual([
    [other.sku_id, 1],
    [one.sku_id, 5],
  ])

  // The line added last comes first. Its count of 0 is refused with status 0, and 7 is then
  // accepted.
  const [latest, earliest] = await cart()
  expect((await call('v1/cart/editNew', { c_id: latest.id, count: 0 })).status).toBe(0)
  await call('v1/cart/editNew', { c_id: latest.id, count: 7 })
  await call('v1/cart/delNew', { c_id: [earliest.id] })
  expect(await cart()).toMatchObject([{ id: latest.id, count: 7 }])

  const elsewhere = shopper()
  await elsewhere.login(NEW_MOBILE)
  expect(await elsewhere.cart()).toEqual([])
})

test('goods that are sold out, off sale, not orderable or incomplete cannot be added to the cart', async () => {
  const { call, login } = shopper()
  await login()
  // Takes the first SKU of the goods, so each id in the list below must have one, and returns the
  // message of the attempt.
  const refusal = async (goods_id: number) => {
    const { data } = await call<{ sku_list: Sku[] }>(`v1/getGoodsInfo?goods_id=${goods_id}`)
    const sku_arr = [{ sku_id: data.sku_list[0].id, count: 1 }]
    return (await call('v1/cart/addNew', { goods_id, sku_arr })).msg
  }
  expect(await refusal(10003)).toBe('当前规格已缺货')
  expect(await refusal(10004)).toBe('商品已下架')
  expect(await refusal(10005)).toBe('档口不支持下单')
  expect(await refusal(10006)).toBe('当前商品未完善，请联系客服修改！')
})

test.each(['is_hot=1', 'is_recommend=1', 'is_pass=1', 'is_perfect=1', 'image_type=1', 'price_range= - 20'])(
  'the filter %s changes the first goods of a list',
  async (filter) => {
    const { call } = shopper()
    const first = async (query: string) =>
      (await call<Row[]>(`v1/getGoodsList?page=1&limit=4&${query}`)).data.map(({ id }) => id)
    expect(await first(filter)).not.toEqual(await first(''))
  },
)
