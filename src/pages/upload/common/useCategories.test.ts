// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { requestError } from '@/common/errors'
import { createGoodsUploadDatas } from '@/components/zrmrv/upload/common/common'
import { createProperty } from '@/components/zrmrv/upload/common/property'
import { aGoods, aSpec, someRules } from '@/components/zrmrv/upload/testRecords'
import type { UploadShop } from '@/project/records/upload'
import { server } from '@/testing/app'
import { openPart } from '@/testing/part'
import { pddPlatform } from '../pdd/platform'
import type { UploadForm } from './form'
import { CategoryRefusal, type CategorySource, type UploadPlatform } from './platform'
import { toUploadShop } from './shops'
import { useCategories } from './useCategories'

/**
 * Opens a form in category 7 with two shops. The test replies to the requests for a category with names of properties.
 */
async function openForm({
  ticked = [1],
  pt_c_id = 7,
  support_diy = true,
  own = {} as Partial<UploadPlatform>,
} = {}) {
  server.reply('ptUpGoodsCatTemplate/getList', [], Infinity)
  // The requests that the test has not answered yet, in the order in which they were made. The key
  // is category and shop, such as "7/1".
  const calls: { key: string; answer(names: string[]): void; fail(error: unknown): void }[] = []
  const category: CategorySource<string> = {
    converter: {
      // The name also serves as the id, so properties of the same name from two shops count as the
      // same one.
      createCategoryProperties: (names) =>
        names.map((name) => createProperty(1, { property_id: name, property_name: name })),
      createCategorySpecs: () => [aSpec('颜色', []), aSpec('尺码', [], { support_diy })],
    },
    // The function inside `attempt` makes a new entry in `calls` each time it runs, so a retry
    // shows up as another waiting request. The text names the shop, by which the tests tell the
    // dialogs apart.
    load: async ({ shop, cate_id, attempt }) => ({
      rules: {},
      propertys: await attempt(
        `店${shop.id}失败`,
        () =>
          new Promise<string[]>((answer, fail) => calls.push({ key: `${cate_id}/${shop.id}`, answer, fail })),
      ),
    }),
  }
  const dataItem = aGoods({ pt_c_id })
  // The shops in `ticked` get `is_default` 1, the others 0.
  const form: UploadForm = reactive({
    type: 0,
    site_code: '',
    goods_id: 1,
    dataItem,
    uploadDatas: createGoodsUploadDatas(dataItem),
    uploadRules: someRules(),
    serviceDatas: {},
    shopList: [1, 2].map((id) =>
      toUploadShop({
        id,
        shop_id: id,
        shop_name: '',
        pt_id: 1,
        is_default: Number(ticked.includes(id)),
        brand: '',
        template_name: '',
      }),
    ),
  })
  // The platform's own defaults for shops and services are switched off, and `own` comes last so
  // that a test can put some back.
  const platform = { ...pddPlatform, category, initShop: undefined, initService: undefined, ...own }
  const { app, part: categories } = await openPart(() => useCategories(form, platform))

  async function end(key: string, outcome: string[] | object): Promise<void> {
    // Without a match `findIndex` gives -1, and `splice` then takes the last call, or none from an
    // empty list. The check of the key below catches both, so a test can't answer the wrong
    // request by mistake.
    const [call] = calls.splice(
      calls.findIndex((one) => one.key === key),
      1,
    )
    expect(call?.key).toBe(key)
    if (Array.isArray(outcome)) call.answer(outcome)
    else call.fail(outcome)
    await app.settle()
  }
  async function change(id: number): Promise<void> {
    categories.change({ id, path: `分类${id}`, ids: [1, id] })
    await app.settle()
  }

  // The tick has to change before `followTick`, which gets the shop in its new state. Shop 1 is at
  // index 0.
  async function tick(id: number): Promise<void> {
    const shop = form.shopList[id - 1]
    shop.checked = !shop.checked
    categories.followTick(shop)
    await app.settle()
  }

  // After this the first requests are waiting, and a test can go on with `end`.
  categories.load()
  await app.settle()
  const names = () => form.uploadDatas.property_list.list.map(({ property_name }) => property_name).join()
  return {
    form,
    datas: form.uploadDatas,
    categories,
    app,
    end,
    change,
    tick,
    names,
    waiting: () => calls.map(({ key }) => key),
  }
}

test('a further shop adds its properties, and the records with what was entered stay', async () => {
  const { datas, end, tick, names } = await openForm()
  await end('7/1', ['甲'])
  const [property] = datas.property_list.list
  const [sku] = datas.sku_list
  property.property_value = '自填'
  Object.assign(sku, { sku_price: '88', store_count: 3 })
  await tick(2)
  // The second reply names 乙 first, yet 甲 keeps its place, because the new properties are added
  // after those that are there.
  await end('7/2', ['乙', '甲'])
  expect(names()).toBe('甲,乙')
  // Vue gives the same proxy for the same object, so `===` fails if a record was replaced by an
  // equal one.
  expect([datas.property_list.list[0] === property, datas.sku_list[0] === sku]).toEqual([true, true])
  expect([property.property_value, sku.sku_price, sku.store_count]).toEqual(['自填', '88', 3])
})

test('a shop that is no longer ticked adds nothing until it is ticked again', async () => {
  const { categories, end, tick, names, waiting } = await openForm()
  await end('7/1', ['甲'])
  await tick(2)
  expect(categories.isLoading.value).toBe(true)
  // Unticking ends the loading although the request is still open. Its reply comes later and must
  // not touch the form.
  await tick(2)
  expect(categories.isLoading.value).toBe(false)
  await end('7/2', ['乙'])
  expect(names()).toBe('甲')
  await tick(2)
  // No request is waiting, so the properties come from the reply that was kept.
  expect([names(), waiting()]).toEqual(['甲,乙', []])
})

test('when the only ticked shop is unticked before its reply, the first usable shop builds the form', async () => {
  const { end, tick, names } = await openForm({ ticked: [2] })
  await tick(2)
  // The reply of the unticked shop is not used. A request for shop 1 must be waiting after it, or
  // the next line fails.
  await end('7/2', ['乙'])
  await end('7/1', ['甲'])
  expect(names()).toBe('甲')
})

test('a reply after a change of category is kept, and used when its category is chosen again', async () => {
  const { app, datas, end, change, names, waiting } = await openForm()
  await change(8)
  await end('7/1', ['旧'])
  // The late reply belongs to category 7 while 8 is chosen, so the form stays empty and masked.
  expect([names(), app.isMasked()]).toEqual(['', true])
  await end('8/1', ['新'])
  expect([names(), datas.sku_list.length, datas.pt_c_id_path]).toEqual(['新', 4, [1, 8]])

  await change(7)
  // Category 7 is built at once from the kept reply, without a request.
  expect([names(), datas.sku_list.length, app.isMasked(), waiting()]).toEqual(['旧', 4, false, []])
  await change(9)
  // Category 9 has no reply yet. Until it comes, nothing of the former category may remain in the
  // product.
  expect(datas).toMatchObject({ property_list: { list: [] }, spec_list: [], sku_list: [], store_count: 0 })
})

test('the user is asked about the failures of two shops one after the other, and "返回" closes the page once', async () => {
  const { app, end, waiting } = await openForm({ ticked: [1, 2] })
  // The routes without the top one, which is what must be left after the page has closed once.
  const below = app.routes().slice(0, -1)
  await end('7/1', requestError('忙'))
  await end('7/2', requestError('忙'))
  expect(await app.answer('重新加载')).toContain('店1失败')
  // Choosing to reload sends the request for shop 1 again, while the dialog for shop 2 is still to
  // come.
  expect(waiting()).toEqual(['7/1'])
  expect(await app.answer('返回')).toContain('店2失败')
  // This failure arrives after the page has closed. It must neither open a dialog nor go back a
  // second time.
  await end('7/1', requestError('忙'))
  expect(app.dialog()).toBeFalsy()
  expect(app.routes()).toEqual(below)
})

test('a shop whose request fails twice is disabled, and the next one builds the form', async () => {
  const { app, form, end, names } = await openForm()
  await end('7/1', requestError('忙'))
  await app.answer('重新加载')
  // The second failure opens no further dialog. The shop is disabled, and the server's text about
  // the token becomes a message that the user can act on.
  await end('7/1', requestError('系统:access_token不存在'))
  expect(form.shopList[0]).toMatchObject({ disable: true, msg: '店铺授权已过期，请重新授权后再使用！' })
  // Shop 2 was not ticked, but is asked because the form needs a usable shop to be built.
  await end('7/2', ['乙'])
  expect([names(), app.isMasked()]).toEqual(['乙', false])
})

test('declining the retry for a further shop unticks it and leaves the form as it was', async () => {
  const { app, form, end, tick, names, waiting } = await openForm()
  await end('7/1', ['甲'])
  await tick(2)
  await end('7/2', requestError('忙'))
  await app.answer('返回')
  expect([names(), form.shopList[1].checked]).toEqual(['甲', false])
  await tick(2)
  // Unlike a reply, a failure is not kept: ticking the shop again sends a new request.
  expect(waiting()).toEqual(['7/2'])
})

test('a category that a further shop does not have disables only that shop', async () => {
  const { app, form, end, tick, names } = await openForm()
  await end('7/1', ['甲'])
  await tick(2)
  // A refusal is a definite answer, so no retry is offered as it is after a request error.
  await end('7/2', new CategoryRefusal('all', '无法获取到属性'))
  expect([names(), app.dialog()]).toEqual(['甲', ''])
  expect(form.shopList[1]).toMatchObject({ disable: true, msg: '无法获取到属性' })
})

test.each<[string, object, string]>([
  ['fails', requestError('忙'), '店1失败'],
  ['has no rules', new CategoryRefusal('all', '无法获取到属性'), '无法获取到属性'],
  ['is closed to the ticked shop', new CategoryRefusal('shop', '类目尚未开放'), '类目尚未开放'],
])(
  'when a changed category %s, "返回" leads to the former one with all that was entered',
  async (_case, error, text) => {
    const { app, categories, form, datas, end, change, waiting } = await openForm()
    await end('7/1', ['甲'])
    form.shopList[0].goods_title = '自填标题'
    datas.property_list.list[0].property_value = '自填'
    datas.sku_list[0].sku_price = '88'
    await change(8)
    // Category 8 is left before its reply, so the way back leads to 7, the last one that built the
    // form, and not to 8.
    await change(9)
    await end('9/1', error)
    expect(await app.answer('返回')).toContain(text)
    // The entered values return with the category: they are compared with what was typed, not with
    // fresh defaults.
    expect(datas).toMatchObject({ pt_c_id: 7, property_list: { list: [{ property_value: '自填' }] } })
    expect([datas.sku_list[0].sku_price, app.isMasked(), categories.isLoading.value]).toEqual([
      '88',
      false,
      false,
    ])
    expect(form.shopList[0]).toMatchObject({ goods_title: '自填标题', checked: true, disable: false })

    await change(9)
    // The request for 8 was never answered and still waits. That for 9 is made anew, since neither
    // its failure nor its refusal was kept.
    expect(waiting()).toEqual(['8/1', '9/1'])
  },
)

test('what the former category was still loading is loaded when it comes back', async () => {
  const { app, datas, end, change } = await openForm({ support_diy: false })
  // Held before the reply for the category, because specs with `support_diy` false make the form
  // ask for size groups right after it.
  const release = server.hold('getSpecValueGroup')
  await end('7/1', ['甲'])
  await change(8)
  // The size groups arrive while category 8 is chosen, so the SKUs of 7 can't be built from them
  // at this moment. They have to be there once "返回" has led back to 7.
  release()
  await app.settle()
  await end('8/1', requestError('忙'))
  await app.answer('返回')
  expect(datas.sku_list).toHaveLength(4)
})

test('a shop that can not use a category can be used again in the next', async () => {
  const { form, end, change, waiting } = await openForm()
  await end('7/1', new CategoryRefusal('shop', '类目尚未开放'))
  expect(form.shopList[0]).toMatchObject({ disable: true, checked: false, msg: '类目尚未开放' })
  // With shop 1 refused, the next usable shop is asked for the same category.
  expect(waiting()).toEqual(['7/2'])
  await change(8)
  // The refusal was for category 7 only, so the change to 8 lifts it and clears the message.
  expect(form.shopList[0]).toMatchObject({ disable: false, msg: '' })
})

test('a shop gets its defaults once for each category: what was set for it stays after unticking and after a failed check', async () => {
  const own = {
    preparesOnlyTickedShops: true,
    // Gives a value other than the 80 set below, so defaults that are applied a second time would
    // show as 95.
    initShop: (shop: UploadShop) => void (shop.template_value = 95),
  }
  const { categories, form, end, change, tick } = await openForm({ own })
  const [shop] = form.shopList
  await end('7/1', ['甲'])
  expect(shop.template_value).toBe(95)
  Object.assign(shop, { template_value: 80, brand: '云裳', brand_id: 5 })
  const kept = { template_value: 80, brand: '云裳', brand_id: 5 }
  // Unticks the shop, and the next call ticks it again.
  await tick(1)
  await tick(1)
  expect(shop).toMatchObject(kept)

  // The first check meets this refusal and the later ones get the templates below, so the shop is
  // disabled once and then recovers.
  server.refuse('shop/getTemplateList', { msg: '忙' })
  server.reply('shop/getTemplateList', [{ template_id: 1, template_name: '包邮' }], Infinity)
  await categories.recheckShops()
  expect(shop).toMatchObject({ disable: true, checked: false })
  await categories.recheckShops()
  // The failed check has also unticked the shop, so it is ticked by hand before its values are
  // compared.
  await tick(1)
  expect(shop).toMatchObject({ ...kept, disable: false })

  await change(8)
  await end('8/1', ['甲'])
  // In a new category the defaults apply again: 80 gives way to 95, and the brand is emptied.
  expect(shop).toMatchObject({ template_value: 95, brand: '' })
})

test('without a category nothing is loaded', async () => {
  const { app, tick, waiting } = await openForm({ pt_c_id: 0 })
  expect(await app.answer('确定')).toContain('请手动选择上传分类')
  await tick(2)
  // Ticking a shop must not start a request either, as there is no category to ask for.
  expect([waiting(), app.isMasked()]).toEqual([[], false])
})

test('the SKUs are built even if the size groups fail to load', async () => {
  const { datas, end } = await openForm({ support_diy: false })
  // Set before the reply for the category, because the size groups are requested after it.
  server.fail('', Infinity)
  await end('7/1', ['甲'])
  expect(datas.sku_list).toHaveLength(4)
})

test('the form counts as loading until the size groups have come and the SKUs are built', async () => {
  const { app, datas, categories, end } = await openForm({ support_diy: false })
  const release = server.hold('getSpecValueGroup')
  await end('7/1', ['甲'])
  // The properties are there already, but without SKUs the form is not complete, so it still
  // counts as loading.
  expect([datas.sku_list.length, categories.isLoading.value]).toEqual([0, true])
  release()
  await app.settle()
  expect([datas.sku_list.length, categories.isLoading.value]).toEqual([4, false])
})
