// @vitest-environment jsdom
/** An editor is left before the server has replied, and opened again: the next change has to keep the one before. */
import { expect, test } from 'vitest'
import type { Route } from '@/platform'
import { open, openApp, server, type AppOptions, type Screen } from '@/testing/app'

interface Editor extends Pick<AppOptions, 'query'> {
  /** The page from which the editor is opened. */
  route: Route
  open: (app: Screen) => Promise<unknown>
  change: (app: Screen) => Promise<unknown>
  /** By default like `open`. */
  openAgain?: (app: Screen) => Promise<unknown>
  further?: (app: Screen) => Promise<unknown>
  save: string
  path: string
  /** What the call after the further change contains. */
  sent: object
}

const profit = {
  route: '/pages/mine/upload/shopManagement/shopManagement',
  query: { platform: 1, type: 1 },
  open: (app) => app.tapAgain('上款任务配置', { nth: 0 }),
  change: (app) => app.type('参数', '80'),
  further: (app) => app.type('输入品牌', '晓家'),
  save: '确认修改',
  path: 'setUpGoodsConfig',
  sent: { shop_id: 11, brand: '晓家', lirun_formula: '批发价 + 80@@{"param":80}' },
} satisfies Editor

const editors: Record<string, Editor> = {
  'the profit for a shop': profit,
  'the profit for all shops of a platform': {
    ...profit,
    openAgain: (app) => app.tapAgain('上款任务配置', { nth: 1 }),
    sent: { ...profit.sent, shop_id: 12 },
  },
  'the options for the orders of a shop': {
    route: '/pages/e-commerce/dropshipping/shopManagement/shopManagement',
    query: { platform: 1 },
    open: (app) => app.tapAgain('设置默认代发配置', { nth: 0 }),
    change: (app) => app.type('请输入代理备注', '已代发'),
    save: '确认修改',
    path: 'setShopConfig',
    sent: { pt_remark: '已代发' },
  },
  'the options for new orders': {
    route: '/pages/common/test/test',
    open: () => open('/pages/order/setConfig/setConfig'),
    change: (app) => app.type('请输入代理备注', '轻放'),
    save: '确认修改',
    path: 'user/saveConfig',
    sent: { def_df_remark: '轻放' },
  },
  'the parcel of a hang-tag application': {
    route: '/pages/mine/brand/applyList/applyList',
    open: (app) => app.tapAgain('修改申请', { nth: 0 }),
    change: (app) => app.type('请输入快递单号', 'SF999'),
    further: (app) => app.type('请输入备注', '急'),
    save: '修改申请',
    path: 'BrandApply/edit',
    sent: { courier_no: 'SF999', remark: '急' },
  },
  'an address': {
    route: '/pages/mine/shippingAddress/shippingAddress',
    open: (app) => app.tapAgain('修改', { nth: 0 }),
    change: (app) => app.type('请输入收货人手机号', '13900001111'),
    further: (app) => app.type('请输入收货人姓名', '林小满'),
    save: '修改发货地址',
    path: 'editColAddress',
    sent: { mobile: '13900001111', shipping_name: '林小满' },
  },
  'a supplier': {
    route: '/pages/mine/cloudWarehouse/supplier/supplier',
    open: (app) => app.tapAgain('编辑', { nth: 0 }),
    change: (app) => app.type('输入联系人名', '黄小华'),
    further: (app) => app.type('输入地址', '文三路'),
    save: '提交申请',
    path: 'erpUserGoodsSupplier/edit',
    sent: { supplier_user_name: '黄小华', supplier_address: '文三路' },
  },
  'the parcel of a stock-in': {
    route: '/pages/mine/cloudWarehouse/applyStockIn/applyStockIn',
    open: (app) => app.tapAgain('编辑', { nth: 0 }),
    change: (app) => app.type('输入单号', 'SF999'),
    further: (app) => app.type('请输入内容', '急'),
    save: '提交申请',
    path: 'EntryApply/edit',
    sent: { courier_no: ['75312004807107', 'SF999'], apply_note: '急' },
  },
  'the receiver of a parcel that is sent back': {
    route: '/pages/e-commerce/returnSendBack/returnSendBack',
    open: (app) => app.tapAgain('修改信息', { near: 'YT7700000011' }),
    change: (app) => app.type('请输入电话号码', '13900001111'),
    further: (app) => app.type('请输入详细地址', '文三路9号'),
    save: '修 改',
    path: 'courierReturnOrder/edit',
    sent: { receive_phone: '13900001111', receive_address: '文三路9号' },
  },
  'a stall discount': {
    route: '/pages/mine/sellersDiscount/sellersDiscount',
    open: () => open('/pages/mine/sellersDiscount/edit/edit', { query: { id: 505 } }),
    change: (app) => app.type('请输入优惠价', '20', { nth: 0 }),
    further: (app) => app.type('请输入申请备注', '每月300件'),
    save: '确定修改',
    path: 'userGoodsDiscount/edit',
    sent: { content: '每月300件', detail: [{ apply_sku_price: 20 }, {}, {}] },
  },
}

test.each(Object.entries(editors))(
  '%s: what is still being saved is kept by the next change',
  async (_, editor) => {
    const { save, path } = editor
    const app = await openApp(editor.route, { query: editor.query, real: /edit|apply|setConfig/ })
    await editor.open(app)
    await editor.change(app)
    const release = server.hold(path)
    await app.tap(save)
    await app.back()
    await (editor.openAgain ?? editor.open)(app)
    release()
    await app.settle()
    await editor.further?.(app)
    await app.tapAgain(save)
    expect(app.sent(path)[1]).toMatchObject(editor.sent)
  },
)
