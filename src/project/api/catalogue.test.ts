/*
 * Checks which HTTP method, address and site code the calls in `$api` hand to the HTTP layer,
 * without any network traffic. A mock of `./http` records the options of each request in `sent`,
 * and the tests compare that list with what they expect. One table holds the cases that lead to a
 * single request; the tests after it cover arguments without a path, the order of two saves, and
 * the data sent. The tests share `sent`, so it is emptied before each of them.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { config } from '@/common/config'
import type { StockInBody, StockOutBody } from '../records/warehouseStock'
import type { RequestOptions } from './http'
import { $api } from './index'

/**
 * Holds the requests in the order in which they were made, so tests can check their sequence and
 * number as well as their content.
 */
const sent: RequestOptions[] = []
// Vitest runs `vi.mock` before the imports, so the modules behind `$api` get this mock in place of
// the real `http`. The factory may refer to `sent`, which is initialised later, only because
// `record` doesn't touch it until a call is made.
vi.mock('./http', () => {
  const record = (options: RequestOptions) => {
    sent.push(options)
    // `data` is an empty object even for calls that expect a list. A call must get through its own
    // handling of such a reply, or its row in the table fails with the rejection.
    return Promise.resolve({ status: 1, msg: '', data: {} })
  }
  return { http: { request: record, upload: record } }
})

beforeEach(() => {
  // Shortens the array in place, since the mock goes on pushing to this same one. Entries left
  // from an earlier test would break the comparisons, which cover the whole list.
  sent.length = 0
})

const { base, goods, shop, utils, user, order, upload } = $api
const list = { page: 1, limit: 60 }
/**
 * The cases add `type`, the one field in which they differ: 4 must lead to the address for users
 * without a login, 6 and the text '9' to the one for users with a login. `mail` is used in the
 * same way, with 1 and 5.
 */
const code = { imageCode: 'a1b2', msgType: 0, mobile: '13800138000' }
const mail = { imageCode: 'a1b2', email: 'a@b.cn' }
/**
 * Own and market goods get the same fields. The second argument of the upload calls picks the
 * address, as a number or as text.
 */
const files = { goods_id: 5, pt_id: 1, shop_type: 0 }
const listing = { ...files, shop_id: 11, up_data: {} }
/**
 * Expected addresses are built with `config`, so no host name is written into the table. A row
 * still fails if a call uses the wrong one of these three builders.
 */
const api = (path: string) => config.getApi(path)
const image = (path: string) => config.getImageApi(path)
const cloud = (path: string) => config.getCloudGoodsApi(path)

// A row holds a name, the call, its method, its address and its site. The call is wrapped in a
// function so that it starts inside its own test: made directly in the table, it would run while
// the table is built, and `beforeEach` would wipe its record.
test.each<[string, () => Promise<unknown>, string, string, string?]>([
  // Only calls about a site send its code. Without one, `http` adds the current site's, so there is none here.
  ['goods list', () => goods.loadGoodsList(list, 'sh'), 'GET', api('v1/getGoodsList'), 'sh'],
  ['goods list, no site', () => goods.loadGoodsList(list, ''), 'GET', api('v1/getGoodsList')],
  [
    'sign-up',
    () => base.doJoinActivity({ id: 1 }),
    'POST',
    api('sellerSign/sellerActivity/joinActivity'),
    'www',
  ],

  [
    'activity goods',
    () => base.loadActivityContentList(list, 1, 2, 'sh'),
    'GET',
    api('v1/getActivityGoodsList'),
    'sh',
  ],
  [
    'goods of an activity',
    () => base.loadActivityContentList(list, 2, 1, 'sh'),
    'GET',
    api('v1/getGoodsList'),
    'sh',
  ],
  [
    'stalls of an activity',
    () => base.loadActivityContentList(list, 2, 3, 'sh'),
    'GET',
    api('v1/getShopList'),
    'sh',
  ],

  [
    'picture, market',
    () => goods.loadGoodsListByImage(list, 'x', 'sh'),
    'POST',
    image('soutu/searchMvrGoodsV2'),
    'sh',
  ],
  [
    'picture, Taobao',
    () => goods.loadGoodsListByImage(list, 'x', 'sh', 1),
    'POST',
    image('soutu/searchTbGoods'),
    'sh',
  ],

  ['follow', () => shop.collectionShop({ shop_id: 1 }), 'POST', api('v1/user/collectShop')],
  ['follow, flag 0', () => shop.collectionShop({ shop_id: 1 }, 0), 'POST', api('v1/user/collectShop')],
  ['unfollow', () => shop.collectionShop({ shop_id: 1 }, 1), 'POST', api('v1/user/delColShop')],
  ['favourite', () => user.collectGoods({ goods_id: 1 }), 'POST', api('v1/user/collectGoods')],
  ['no favourite', () => user.collectGoods({ goods_id: [1, 2] }, 1), 'POST', api('v1/user/delColGoods')],

  [
    'code, new mobile',
    () => utils.sendMessageCode({ ...code, type: 4 }),
    'POST',
    api('newapi/user/users/sendMsgCodeNoLogin'),
  ],
  [
    'code, own mobile',
    () => utils.sendMessageCode({ ...code, type: 6 }),
    'POST',
    api('newapi/user/users/sendMsgCode'),
  ],
  [
    'code, type as text',
    () => utils.sendMessageCode({ ...code, type: '9' }),
    'POST',
    api('newapi/user/users/sendMsgCode'),
  ],
  [
    'mail',
    () => utils.sendEmailCode({ ...mail, type: 1 }),
    'POST',
    api('newapi/user/users/sendMsgCodeEmailNoLogin'),
  ],
  [
    'mail, login',
    () => utils.sendEmailCode({ ...mail, type: 5 }),
    'POST',
    api('newapi/user/users/sendMsgCodeEmail'),
  ],

  ['open a stall', () => user.applyShop({} as never), 'POST', api('v1/seller/saveOpen')],
  ['change the application', () => user.applyShop({} as never, 1), 'POST', api('v1/seller/editOpen')],
  [
    'own goods, new',
    () => user.editCloudWarehouseGoods({} as never, '0', 'sh'),
    'POST',
    api('v1/mrvUserGoods/add'),
    'sh',
  ],
  [
    'own goods, old',
    () => user.editCloudWarehouseGoods({} as never, '1', 'sh'),
    'POST',
    api('v1/mrvUserGoods/edit'),
    'sh',
  ],
  [
    'stock in',
    () => user.edtiCloudWarehouseApplyStockIn({} as StockInBody, 0),
    'POST',
    api('v1/erpUserhouseEntryApply/add'),
  ],
  [
    'stock out',
    () => user.editCloudWarehouseApplyStockOut({} as StockOutBody, 1),
    'POST',
    api('v1/erpUserhouseOutApply/edit'),
  ],
  [
    'supplier',
    () => user.editCloudWarehouseSupplierInfo({} as never, 0),
    'POST',
    api('v1/erpUserGoodsSupplier/add'),
  ],
  [
    'to the cloud',
    () => user.cloudFundsTransfer({ amount: 1 }, 0),
    'POST',
    api('v1/erpUserCloudFlows/addCloudBalance'),
  ],
  [
    'to the wallet',
    () => user.cloudFundsTransfer({ amount: 1 }, 1),
    'POST',
    api('v1/erpUserCloudFlows/decCloudBalance'),
  ],

  ['new library', () => user.addCloudGoodsLibrary({ title: 'a' }, 0), 'POST', cloud('api/warehouse/create')],
  [
    'shared library',
    () => user.addCloudGoodsLibrary({ share_code: 'a' }, 1),
    'POST',
    cloud('api/warehouse_share/add_by_share_code'),
  ],
  [
    'rename a library',
    () => user.editCloudGoodsLibrary({ title: 'a' }, 7),
    'POST',
    cloud('api/warehouse/update/7'),
  ],
  [
    'drop a shared library',
    () => user.deleteCloudGoodsLibrary(7, 0),
    'POST',
    cloud('api/warehouse_share/del_by_wh_id'),
  ],
  ['delete a library', () => user.deleteCloudGoodsLibrary(7, 1), 'DELETE', cloud('api/warehouse/delete/7')],

  [
    'bind by number',
    () => order.loadDropShippingOrderGoodsBindList(0, list, 'sh'),
    'GET',
    api('v1/getGoodsList'),
    'sh',
  ],
  [
    'bind by picture',
    () => order.loadDropShippingOrderGoodsBindList(1, list, 'sh'),
    'POST',
    image('goodsImgGetGlData_base64'),
    'sh',
  ],
  [
    'bind by code',
    () => order.loadDropShippingOrderGoodsBindList(3, list),
    'GET',
    api('v1/pddGoods/outCodeGetGlData'),
  ],
  ['bind a gift', () => order.loadDropShippingOrderGoodsBindList(4, list), 'GET', api('v1/getGoodsList')],

  [
    'list own goods',
    () => upload.loadUploadGoods(files, '1', 'sh'),
    'POST',
    api('v1/mrvUserGoods/getGoodsInfo'),
    'sh',
  ],
  ['list market goods', () => upload.loadUploadGoods(files, 0, 'sh'), 'GET', api('pt/upGoods/getGoodsInfo')],
  [
    'upload own goods',
    () => upload.uploadGoods(listing, 1, 'sh'),
    'POST',
    api('pt/upGoods/upGoodsUser'),
    'sh',
  ],
  ['upload market goods', () => upload.uploadGoods(listing, 0, 'sh'), 'POST', api('/pt/upGoodsV2/upGoods')],
  ['shops', () => upload.loadUploadShopList({ pt_id: 1, goods_id: 0 }), 'GET', api('pt/shop/getList')],
  [
    'shops of a goods',
    () => upload.loadUploadShopList({ pt_id: 1, goods_id: 5 }),
    'GET',
    api('pt/upGoodsV2/getShopsAndUpGoods'),
  ],
  [
    'new template',
    () => upload.saveUploadCategoryTemplate({ pt_id: 1, pt_cat_id: 7, template_name: '春装', data: [] }),
    'POST',
    api('pt/ptUpGoodsCatTemplate/add'),
  ],
  [
    'template with id 0',
    () => upload.saveUploadCategoryTemplate({ id: 0, template_name: '春装', data: [] }),
    'POST',
    api('pt/ptUpGoodsCatTemplate/edit'),
  ],
  ['categories 1', () => upload.loadUploadCateDatas({ pt_id: 1 }, 1), 'GET', api('pdd/pddGoods/getShowCate')],
  ['categories 2', () => upload.loadUploadCateDatas({ pt_id: 2 }, '2'), 'GET', api('tb/tbGoods/getShowCate')],
  ['categories 4', () => upload.loadUploadCateDatas({ pt_id: 4 }, 4), 'GET', api('pt/goodsCate/getCateTree')],
  [
    'automatic upload',
    () => upload.saveShopUploadConfig({ pt_id: 1 }, true),
    'POST',
    api('pt/shop/setConfig'),
  ],
])('%s', async (_name, call, method, url, site) => {
  await call()
  // Comparing the whole list also proves that exactly one request went out. A row without a site
  // expects undefined, so the call with `''` passes only if the empty code isn't sent as a header.
  expect(sent.map((options) => [options.method, options.url, options.header?.site])).toEqual([
    [method, url, site],
  ])
})

test('arguments for which there is no path are refused with a text for the user', async () => {
  // Only the text is compared; the other fields of the error may change without failing this test.
  const refused = { msg: '应用:api不可用' }
  await expect(base.loadActivityContentList(list, 1, 3)).rejects.toMatchObject(refused)
  // Types 0, 1, 3, 4 and 5 have a path, so 2 is the gap among them.
  await expect(order.loadDropShippingOrderGoodsBindList(2, list)).rejects.toMatchObject(refused)
  // Shows that the refusal comes before any request, not from a reply.
  expect(sent).toEqual([])
})

test('upload settings are saved first for the user, then for the shop', async () => {
  // Without the second argument this one call makes two requests. With `true`, as in the table, it
  // makes only the one for the shop.
  await upload.saveShopUploadConfig({ pt_id: 1 })
  expect(sent.map(({ url }) => url)).toEqual([api('v1/user/setUpGoodsConfig'), api('pt/shop/setConfig')])
})

test('a picture search sends the picture with the other fields, the address book sends nothing', async () => {
  // `crop` is a field that the method doesn't know by name. It has to arrive beside `img_base64`,
  // along with page 1 and limit 60.
  await goods.loadGoodsListByImage({ ...list, crop: 3 }, 'x')
  await user.loadShippingAddressList()
  // The address book has to send an empty object: undefined would not equal `{}` here.
  expect(sent.map(({ data }) => data)).toEqual([{ img_base64: 'x', page: 1, limit: 60, crop: 3 }, {}])
})
