// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { $api } from '@/project/api'
import { openApp, server, type Screen } from '@/testing/app'
import { pickAddress } from '@/testing/demo'
import { changeSite, chooseSupplier } from '@/testing/warehouse'
import { editType } from '@/project/records/common'

const EDITOR = '/pages/mine/cloudWarehouse/applyStockOut/edit/edit'
const STOCK = 'getGoodsStockNumGroup'

const chooseAddress = (app: Screen) => pickAddress(app, '收藏地址', '林婉清')

/**
 * One supplier with one goods and a single SKU, whose count is the stock under test.
 */
const stockOf = (count: number | string) => [
  {
    sellers_id: '302',
    goods_list: [{ goods_id: 5004, sku_list: [{ sku_id: 500401, goods_id: 5004, sku_code: 'A', count }] }],
  },
]

/**
 * The stock reply has to be set before the supplier is chosen, because that choice requests the
 * stock. Tapping A then ticks the SKU with all its pieces, if it has any.
 */
async function openWithStock(count: number | string): Promise<Screen> {
  const app = await openApp(EDITOR)
  await chooseAddress(app)
  server.reply(STOCK, stockOf(count))
  await chooseSupplier(app, '木棉针织')
  await app.tap('点击查看')
  await app.tap('A')
  return app
}

test('validation checks the address first, then the goods', async () => {
  const app = await openApp(EDITOR)
  await app.tap('提交申请')
  await chooseAddress(app)
  await app.tap('提交申请')
  // `toasts` returns both messages in order, so this also shows that the second check is reached
  // once the address is there.
  expect(app.toasts()).toEqual(['请先填写地址！', '请选择要申请的商品sku和数量！'])
})

test.each([0, -3, '-3'])(
  'a SKU with %j pieces in stock can neither be ticked nor given a quantity',
  async (count) => {
    const app = await openWithStock(count)
    expect(app.text()).toContain('无库存')
    // `openWithStock` has already tapped the SKU, so an empty result means that the tap was
    // ignored, and no number box means that no quantity can be typed.
    expect([app.texts('.zr-number-box'), app.texts('[role=checkbox][aria-checked=true]')]).toEqual([[], []])
  },
)

test('if there is less in stock by now, the form shows that and can be sent again', async () => {
  // The form believes in 26 pieces while the server has 25, so the first request asks for one too
  // many.
  const app = await openWithStock(26)
  await app.tap('提交申请')
  expect(app.toast()).toContain('库存不足')
  expect(app.text()).toContain('库存(件/个): 25')
  await app.tap('提交申请')
  expect(app.toast()).toBe('申请成功')
  // The second request has 25 without any typing: the refreshed stock has also lowered the
  // quantity entered.
  expect(app.sent('OutApply/add')[1]).toMatchObject({ supplier_id: 302, detail_list: [{ apply_num: 25 }] })
})

test('a SKU without a goods id is sent with the id of its goods', async () => {
  const app = await openApp(EDITOR)
  await chooseAddress(app)
  // The SKU has no `goods_id` of its own, so the 5004 in the body has to come from the goods
  // around it.
  const sku_list = [{ sku_id: 500401, sku_code: 'A', count: 4 }]
  server.reply(STOCK, [{ sellers_id: 302, goods_list: [{ goods_id: 5004, sku_list }] }])
  await chooseSupplier(app, '木棉针织')
  await app.tap('点击查看')
  await app.tap('A')
  await app.tap('提交申请')
  expect(app.sent('OutApply/add')).toMatchObject([{ detail_list: [{ user_goods_id: 5004, apply_num: 4 }] }])
})

// In the first case the reply lists stock for supplier 302 alone, so the newly chosen one has
// none. In the second the request itself is refused.
test.each([
  ['该供货商没有已入库商品！', () => server.reply(STOCK, stockOf(1))],
  ['系统:繁忙', () => server.refuse(STOCK, { msg: '繁忙' })],
])('after "%s" the previous supplier and its ticks are kept', async (toast, prepare) => {
  const app = await openWithStock(4)
  prepare()
  await chooseSupplier(app, '云裳制衣厂')
  expect(app.toast()).toBe(toast)
  await app.tap('提交申请')
  // Still supplier 302 with its 4 pieces: the form may not switch until the new supplier's stock
  // is known to be usable.
  expect(app.sent('OutApply/add')).toMatchObject([{ supplier_id: 302, detail_list: [{ apply_num: 4 }] }])
})

test('changing the site clears supplier and goods, and keeps the address', async () => {
  const app = await openWithStock(4)
  await changeSite(app, '沙河')
  expect(app.text()).toMatch(/林婉清.*沙河.*未选择/)
  await app.tap('提交申请')
  // The address is checked before the goods, so this message also proves that the address was
  // kept.
  expect(app.toast()).toBe('请选择要申请的商品sku和数量！')
})

const savedStockOut = async (id: number) =>
  (await $api.user.loadCloudWarehouseApplyStockOutDetails({ id }, 'www')).data

test('an application for the whole stock can be saved without changes', async () => {
  const app = await openApp(EDITOR, {
    query: { type: 1, id: 7207 },
    // Saves the application with 43 pieces before the editor opens. The form then has to count
    // these pieces as available, or it couldn't send the same quantity again.
    async before() {
      const detail_list = [{ sku_code: '', user_goods_id: 5001, user_sku_id: 500101, apply_num: 43 }]
      const { supplier_info, ...saved } = await savedStockOut(7207)
      await $api.user.editCloudWarehouseApplyStockOut(
        { ...saved, supplier_id: supplier_info.id, supplier_type: 1, apply_note: ' 急\n两箱', detail_list },
        editType.change,
        'www',
      )
    },
  })
  // `update_time` is left out on both sides, as saving may change it. Everything else must be
  // equal, including the space and line break in the note.
  const { update_time: _before, ...before } = await savedStockOut(7207)
  await app.tap('提交申请')
  const { update_time: _after, ...after } = await savedStockOut(7207)
  expect([app.toast(), after]).toEqual(['修改成功', before])
})

test('a saved application fills address and note, and its pieces can be requested again', async () => {
  const app = await openApp(EDITOR, { query: { type: 1, id: 7207 } })
  await chooseSupplier(app, '木棉针织')
  await app.tap('点击查看')
  // A tick requests the whole stock of that SKU, which is why the store count of goods 5004 is 0
  // at the end.
  await app.tap(/#MM208#/, { nth: 0 })
  await app.tap('提交申请')
  expect(app.sent('OutApply/edit')).toMatchObject([
    { id: '7207', receive_name: '林婉清', receive_area: '西湖区', apply_note: '直播样品，请尽快寄出' },
  ])
  const stock = async (id: number) =>
    (await $api.user.loadCloudWarehouseGoodsDetails({ id }, 'www')).data.sku_list[0].store_count
  expect([await stock(5001), await stock(5004)]).toEqual([43, 0])
})
