// @vitest-environment jsdom
/** After an upload that has failed unseen, the form is made anew, and has all that was typed. */
import { expect, test } from 'vitest'
import { changeCategroyPropertyValue, setChosenValues } from '@/components/zrmrv/upload/common/property'
import { statisticsSkuInfo, updateSkuListBySpecValue } from '@/components/zrmrv/upload/common/sku'
import { allowedValues, propertyKind, type PropertyItem, type ServiceOption } from '@/project/records/upload'
import { open, openApp, server, type Screen } from '@/testing/app'
import type { UploadForm } from './form'
import { chooseCategory } from './testPage'
import { usableShops } from './shops'
import UploadSubmit from './submit/components/UploadSubmit.vue'
import { productText } from './submit/productText'
import { submitStatus } from './submit/progress'

/**
 * Searches anew on each call and takes the last one found, since the page has another form after
 * it is opened again. Props kept from before belong to the former form.
 */
const submitOf = (app: Screen) => app.wrapper.findAllComponents(UploadSubmit).at(-1)!.props()

/**
 * The products of the ticked shops as they would be sent. Parsing the text lets `toEqual` compare
 * the contents without regard to the order of the keys.
 */
const productsOf = (app: Screen): unknown[] => {
  const { form, steps } = submitOf(app)
  return form.shopList
    .filter(({ checked }) => checked)
    .map((shop) => JSON.parse(productText({ form, steps }, shop)) as unknown)
}

/**
 * Properties of the kinds range and materials stay as they are, and so do those with a choice but
 * no allowed values.
 */
function fillProperty(property: PropertyItem): void {
  const last = allowedValues(property).at(-1)
  if (property.property_type === propertyKind.text) property.property_value = '自填'
  if (property.property_type === propertyKind.number)
    Object.assign(property, { property_value: '12', property_unit: property.property_units.at(-1) ?? '' })
  if (property.property_type === propertyKind.single && last) property.property_value = last
  if (property.property_type === propertyKind.multiple && last) setChosenValues(property, [last])
}

/** Leaves the page as if an upload were under way, which then fails. */
async function failUnseen(app: Screen): Promise<void> {
  // What was typed is read while the page is still open and stored with the work, from which the
  // next page takes it.
  const { upload, typed } = submitOf(app)
  upload.work.typed = typed()
  // The status has to be `uploading` while the page closes, so that the work counts as running and
  // outlives it. Only then is it set to `none`, which no page sees. Since that differs from
  // `checking`, the next page treats the work as continued.
  upload.work.submitStatus = submitStatus.uploading
  await app.back()
  upload.work.submitStatus = submitStatus.none
}

/** Changes something of each kind, as the user can. */
function typeEverywhere({ uploadDatas: datas, uploadRules: rules, dataItem, ...form }: UploadForm): void {
  // The id in the title makes the titles of the shops differ, so a mix-up between shops would
  // show.
  for (const shop of usableShops(form.shopList)) {
    shop.goods_title = `自拟标题${shop.id}`
    shop.template_id = shop.template_list.at(-1)?.template_id
  }
  // The new picture is put in front, so the order of the pictures is tested along with their
  // addresses.
  Object.assign(datas, {
    goods_sn: 'N9',
    outer_product_id: '编码9',
    desc_images: [{ image: 'own.jpg', w: 1, h: 1 }, ...datas.desc_images],
  })
  // Entries of the service data without `options` are left alone.
  for (const service of Object.values(form.serviceDatas as Record<string, Partial<ServiceOption>>))
    if (service.options) service.value = service.options.at(-1)?.value
  // `filter` makes its list before the loop starts, so a property that first becomes visible
  // through one of these changes is not filled.
  for (const property of datas.property_list.list.filter(({ show }) => show)) {
    fillProperty(property)
    changeCategroyPropertyValue(property, datas.property_list)
  }

  const [{ list }] = datas.spec_list
  // One value is removed, one gets another picture and one is added with the id 0, so that the
  // three kinds of change to a spec are covered.
  list.splice(1, 1)
  Object.assign(list[0], { image: 'spec.jpg', image_list: ['spec.jpg'] })
  list.push({ value: '自选色', value_id: 0, image: 'new.jpg', image_list: ['new.jpg'] })
  // Has to follow the changes to the values and come before those to the SKUs, which it brings in
  // line with the specs.
  updateSkuListBySpecValue({ datas, rules, goods: dataItem })
  // Relies on the update above: a SKU whose first value is no longer in `list` would make this
  // line throw.
  datas.sku_list.forEach((sku) => (sku.image = list.find(({ value }) => value === sku.specs[0].value)!.image))
  Object.assign(datas.sku_list[0], { sku_price: 777, sku_d_price: 700, store_count: 3, sku_code: '自编' })
  statisticsSkuInfo(datas, rules)
  // Set after the statistics, so that they can't replace the typed price.
  datas.sold_price = '1999'
}

test('another category', async () => {
  const route = '/pages/upload/pdd/pdd'
  const app = await openApp(route, { query: { id: 10001 } })
  await chooseCategory(app, '女装', '上装', 'T恤')
  typeEverywhere(submitOf(app).form)
  // Taken before the page is left, as the measure for the form that is made anew.
  const products = productsOf(app)
  await failUnseen(app)
  await open(route, { query: { id: 10001 } })
  await app.tap('返回修改')
  expect(app.text()).toContain('女装-上装-T恤')
  expect(productsOf(app)).toEqual(products)
})

test('a shop that can only be used after "刷新店铺"', async () => {
  const route = '/pages/upload/pdd/pdd'
  const app = await openApp(route, { query: { id: 10001 } })
  const [{ id }] = usableShops(submitOf(app).form.shopList)
  // Looks the shop up on each call, because the reopened page has new shop records.
  const shopNow = () => submitOf(app).form.shopList.find((shop) => shop.id === id)
  typeEverywhere(submitOf(app).form)
  const title = shopNow()?.goods_title
  await failUnseen(app)
  // Has to stand before `open`: the reopened page then can't get the shop's templates and disables
  // it. The typed title must wait until the shop can be used again.
  server.refuse('getTemplateList', { msg: '网络繁忙' })
  await open(route, { query: { id: 10001 } })
  await app.tap('返回修改')
  expect(shopNow()).toMatchObject({ disable: true, checked: false })
  await app.tap('刷新店铺')
  expect(shopNow()).toMatchObject({ disable: false, goods_title: title })
})

test('a discount that is typed while the brands are loaded', async () => {
  // Holds the reply back, so that the discount is typed while the brands are still missing. The
  // reply must neither erase it nor count as something typed itself.
  const release = server.hold('shop/getBrandList')
  const app = await openApp('/pages/upload/pdd/pdd', { query: { id: 10001 } })
  await app.type('满件折扣', '80')
  release()
  await app.settle()
  expect(submitOf(app).typed()).toEqual({ shops: { 11: { two_discount: expect.stringContaining('80') } } })
})

test.each([
  '/pages/upload/pdd/pdd',
  '/pages/upload/tb/tb',
  '/pages/upload/jd/jd',
  '/pages/upload/dy/dy',
  '/pages/upload/xhs/xhs',
  '/pages/upload/ks/ks',
  '/pages/upload/sph/sph',
] as const)('on %s', async (route) => {
  const app = await openApp(route, { query: { id: 10001 } })
  const { form, typed } = submitOf(app)
  // Only the platform's recommendation, which is kept so that it needn't be asked again.
  expect(Object.keys(typed())).toEqual(form.prediction ? ['prediction'] : [])
  // Ticks the remaining usable shops, so that their products are compared too. Disabled ones can't
  // be ticked.
  for (const shop of form.shopList) if (!shop.checked && !shop.disable) await app.tap(shop.shop_name)
  typeEverywhere(form)
  await app.settle()
  const products = productsOf(app)

  // Comparing this as well shows that the restored parts still count as typed, so a second failure
  // would not lose them.
  const before = typed()
  await failUnseen(app)
  await open(route, { query: { id: 10001 } })
  await app.tap('返回修改')
  expect(productsOf(app)).toEqual(products)
  expect(submitOf(app).typed()).toEqual(before)
})
