// @vitest-environment jsdom
/** The server carries out a request, but its reply is lost. The app has to find that out. */
import { expect, test, vi } from 'vitest'
import type { Route } from '@/platform'
import { $api } from '@/project/api'
import { addressEditor } from '@/project/pageLinks'
import { platformCode } from '@/project/records/platforms'
import { codeType } from '@/project/records/user'
import { $user } from '@/project/user'
import { open, openApp, server, type AppOptions, type Screen } from '@/testing/app'
import { choosePhotos } from '@/testing/choosers'
import { douyinOrderNo, pickAddress } from '@/testing/demo'
import { chooseSupplier } from '@/testing/warehouse'
import { receivers } from '../../server/data/addresses'
import { makeAccounts, mobileOf } from '../../server/data/accounts'
import { DEMO_CODE, makeCodes } from '../../server/data/codes'
import { loadStockOuts } from './mine/cloudWarehouse/applyStockOut/stockOuts'

interface Form extends Pick<AppOptions, 'query' | 'before'> {
  route: Route
  /** Fills the form in and sends it. The path of its call ends with `path`. */
  fill: (app: Screen, text?: string) => Promise<unknown>
  path: string
  /** A text that the user sees afterwards, or the route of the page that is open. */
  result: string | RegExp
  /** What happens when the server's records can't be looked up either, and the user tries again. */
  retry?: {
    /** The path of the call that looks for the outcome. */
    look: string
    /** Without it, another version replaces the former one. */
    correct?: (app: Screen) => Promise<unknown>
    button: string
  }
  /** Sends another thing of the same kind after that. By default a new page is filled in with this text. */
  another?: string | ((app: Screen) => Promise<unknown>)
}

const STOCK = '/pages/mine/cloudWarehouse'
const tag = { id: 1, brand_label_name: '晓晓女装', image_url: 'a.png', site_id: 1 }

async function fillTagApplication(app: Screen, number = 'SF123'): Promise<void> {
  await app.type('请输入快递单号', number)
  await app.tap('请选择快递公司')
  await app.tap('确定')
  await app.tap('提交申请')
}

function bindAccount(purpose: number): void {
  const user = server.state.part(makeAccounts).byMobile('13800138000')!
  Object.assign(user.wallet.accounts[0], { payId: 'chen@example.com', payName: '陈晓' })
  server.state.part(makeCodes).send(purpose, mobileOf(user))
}

const forms: Record<string, Form> = {
  'a refund': {
    route: '/pages/order/applyRefund/applyRefund',
    query: { id: '861204573920181011' },
    async fill(app) {
      await app.tap('减少', { nth: 0 })
      await app.tap('确认申请')
    },
    path: 'refund/save',
    result: 'tabbar/home',
    retry: {
      look: 'mrvOrder/getInfo',
      correct: (app) => app.tap('减少', { nth: 1 }),
      button: '确认申请',
    },
    async another(app) {
      await app.back()
      await open('/pages/order/applyRefund/applyRefund', { query: { id: '861204573920181011' } })
      await app.tap('确认申请')
    },
  },
  'an after-sales task': {
    route: '/pages/e-commerce/refundTask/apply/apply',
    async fill(app, number = 'SF100200') {
      await app.type('请输入快递单号', number)
      await app.type('请输入要回复的内容', '请查件')
      await app.tap('提交')
    },
    path: 'returnTask/add',
    result: '您已添加售后任务成功',
    retry: {
      look: 'returnTask/getList',
      correct: (app) => app.type('请输入快递单号', 'SF100201'),
      button: '提交',
    },
    another: 'SF100300',
  },
  'a reply in a task': {
    route: '/pages/e-commerce/refundTask/details/details',
    query: { id: 902 },
    async fill(app, text = '见图') {
      await app.tap('添加回复')
      await app.type('请输入回复内容~', text)
      await app.tap('确定')
    },
    path: 'returnTask/addLog',
    result: /售后进度记录.*见图(?!.*售后回复)/,
    retry: {
      look: 'returnTask/getInfo',
      correct: (app) => app.type('请输入回复内容~', '见下图'),
      button: '确定',
    },
    async another(app) {
      await app.tap('取消')
      await app.tap('添加回复')
      await app.type('请输入回复内容~', '收到了吗？')
      await app.tapAgain('确定')
    },
  },
  'a parcel to be sent back': {
    route: '/pages/e-commerce/returnSendBack/edit/edit',
    async fill(app, number = 'YT7700000001') {
      await app.type('请输入快递单号', number)
      await app.tap('检测快递单号')
      await pickAddress(app, '使用收藏地址簿', '陈晓')
      await app.tapInTurn('获取寄回费用', '申 请', '支付')
    },
    path: 'courierReturnOrder/save',
    result: '您的异常件申请已提交',
    retry: {
      look: 'courierReturnOrder/getList',
      correct: (app) => pickAddress(app, '使用收藏地址簿', '陈晓', { address: '文三路9号' }),
      button: '申 请',
    },
    async another(app) {
      await app.type('请输入快递单号', 'YT7700000004')
      await app.tap('检测快递单号')
      await app.tapAgain('获取寄回费用')
      await app.tapInTurn('申 请', '支付')
    },
  },
  'a stock-in': {
    route: `${STOCK}/applyStockIn/edit/edit`,
    async fill(app, number = 'SF3') {
      await chooseSupplier(app, '云裳制衣厂')
      await app.type('输入单号', number)
      await app.tap('增加商品')
      await app.emit('reloadDatas', [{ id: 5001 }])
      await app.back()
      await app.tap('提交申请')
    },
    path: 'EntryApply/add',
    result: '提交成功！',
    retry: {
      look: 'EntryApply/getList',
      correct: (app) => app.type('请输入内容', '共80件'),
      button: '提交申请',
    },
    another: 'SF4',
  },
  'a stock-out': {
    route: `${STOCK}/applyStockOut/edit/edit`,
    async fill(app, name = '陈晓') {
      await pickAddress(app, '收藏地址', name)
      await chooseSupplier(app, '云裳制衣厂')
      await app.tap('点击查看', { nth: 0 })
      await app.tap('增加', { nth: 0 })
      await app.tap('提交申请')
    },
    path: 'OutApply/add',
    result: '提交成功！',
    retry: {
      look: 'OutApply/getList',
      correct: (app) => pickAddress(app, '收藏地址', '陈晓', { mobile: '13900001111' }),
      button: '提交申请',
    },
    another: '林婉清',
  },
  'a transfer': {
    route: `${STOCK}/index`,
    async fill(app, amount = '100') {
      await app.tapAgain('转入')
      await app.type('输入金额', amount)
      await app.answer('确认')
    },
    path: 'addCloudBalance',
    result: /转账成功！.*420\.00.*1186\.50/,
    another: (app) => forms['a transfer'].fill(app, '50'),
  },
  'a withdrawal': {
    route: '/pages/mine/wallet/withdrawal/withdrawal',
    before: () => bindAccount(codeType.withdrawal),
    async fill(app) {
      server.reply('sendMsgCode', { yz_code: 'yz' })
      await app.type('请输入提现金额', '100')
      await app.type('请输入图形码', 'abcd')
      await app.tap('获取验证码')
      await app.type('请输入验证码', DEMO_CODE)
      await app.tap('确定提现')
    },
    path: 'saveWithdrawal',
    result: '您已申请提现，请耐心等待平台打款！',
    retry: {
      look: 'getAccountBalance',
      correct: (app) => app.type('请输入提现金额', '50'),
      button: '确定提现',
    },
  },
  'an account for withdrawals': {
    route: '/pages/mine/wallet/withdrawalAccount/edit/edit',
    query: { type: 1 },
    before: () => bindAccount(codeType.ownMobile),
    async fill(app) {
      await app.type('请输入支付宝认证姓名', '晓晓')
      await app.type('请输入支付宝账号', 'xiao@example.com')
      await app.tap('获取验证码')
      await app.emit('sendMessageOver', { yz_code: 'yz' })
      await app.back()
      await app.type('请输入短信验证码', DEMO_CODE)
      await app.tap('绑定账号')
    },
    path: 'setWithdrawalIdInfo',
    result: '绑定成功!',
    retry: {
      look: 'getWithdrawalIdInfo',
      button: '绑定账号',
    },
    async another(app) {
      await app.type('请输入支付宝账号', 'xiao@example.org')
      await app.tapAgain('绑定账号')
    },
  },
  'a hang-tag application': {
    route: '/pages/mine/brand/apply/apply',
    query: { id: 1 },
    before: () => $user.saveTempDatas(tag, 'brand'),
    fill: fillTagApplication,
    path: 'BrandApply/add',
    result: '收取您 1元费用',
    retry: {
      look: 'BrandApply/getList',
      correct: (app) => app.type('请输入快递单号', 'SF124'),
      button: '提交申请',
    },
    another: 'SF200',
  },
  'the fee of a hang-tag application': {
    route: '/pages/mine/brand/apply/apply',
    query: { id: 1 },
    before: () => $user.saveTempDatas(tag, 'brand'),
    async fill(app) {
      await fillTagApplication(app)
      await app.answer('立即支付')
      await app.tap('支付')
    },
    path: 'BrandApply/doPay',
    result: '支付成功，您可以通过申请列表',
  },
  'a stall discount': {
    route: '/pages/mine/sellersDiscount/apply/apply',
    async fill(app, goods = '0') {
      await app.tapAgain('搜索')
      await app.tap(/^货号/, { nth: Number(goods) })
      await app.tap('下一步,设置优惠')
      await app.tap('全选')
      await app.type('输入统一优惠价格', '1')
      await app.tap('批量设置勾选项')
      await app.tap('添加图片')
      await choosePhotos('a.png')
      await app.type('请输入申请备注', '长期合作')
      await app.tap('确定申请')
    },
    path: 'userGoodsDiscount/add',
    result: '您的申请已提交',
    retry: {
      look: 'userGoodsDiscount/getList',
      correct: (app) => app.type('请输入申请备注', '每月300件'),
      button: '确定申请',
    },
    async another(app) {
      await app.tap('重选商品')
      await forms['a stall discount'].fill(app, '1')
    },
  },
  'a supplier': {
    route: `${STOCK}/supplier/edit/edit`,
    async fill(app, name = '新厂') {
      await app.type('输入供应商名', name)
      await app.type('输入联系人名', '王')
      await app.type('输入联系号码', '13800138009')
      await app.type('输入地址', '路')
      await app.tap('提交申请')
    },
    path: 'Supplier/add',
    result: '成功',
    retry: {
      look: 'Supplier/getList',
      correct: (app) => app.type('输入地址', '文三路'),
      button: '提交申请',
    },
    another: '老厂',
  },
  'an address': {
    route: '/pages/mine/shippingAddress/edit/edit',
    async fill(app, name = '李四') {
      await app.type(/^智能识别参考/, `${name} 13900001111 广东省广州市天河区沙河大街1号`)
      await app.tap('自动识别')
      await expect.poll(() => app.isMasked()).toBe(false)
      await app.tap('添加发货地址', { nth: -1 })
    },
    path: 'colAddress/add',
    result: '添加成功！',
    retry: {
      look: 'colAddress/getList',
      correct: (app) => app.type('请输入收货人手机号', '13900002222'),
      button: '添加发货地址',
    },
    another: '王五',
  },
  'the parcel of a return': {
    route: '/pages/order/refundDetails/refundDetails',
    query: { id: '861204573920181051' },
    async fill(app) {
      await app.tap('填写快递单号')
      await app.type('点击填写退货快递单号', '123456')
      await app.tap('点击选取退货快递公司')
      await app.tap('顺丰速运')
      await app.tap('提交填写')
    },
    path: 'refund/edit',
    result: '修改完成！',
  },
}

test.each(Object.entries(forms))('%s is sent once', async (_, { route, fill, path, result, ...options }) => {
  const app = await openApp(route, options)
  server.lose(path)
  await fill(app)
  const seen = () => [app.top().route, ...app.toasts(), app.dialog(), app.text()].join(' ')
  await expect.poll(seen, { timeout: 3000 }).toMatch(result)
  expect([app.sent(path).length, seen()]).toEqual([1, expect.not.stringContaining('未收到服务器回复')])
})

/** Fills the form in and sends it. The server carries it out, but the app can't find that out. */
async function sendInVain(
  app: Screen,
  { fill, path, retry }: Pick<Form, 'fill' | 'path'> & { retry?: { look: string } },
): Promise<void> {
  server.lose(path)
  const release = server.hold(path)
  await fill(app)
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  server.fail(retry!.look, 2)
  release()
  await app.settle()
  await vi.advanceTimersByTimeAsync(3000)
  await app.settle()
  vi.useRealTimers()
}

const retried = Object.entries(forms).filter(([, { retry }]) => retry)

test.each(retried)('%s that is sent again without a change counts as done', async (_, form) => {
  const app = await openApp(form.route, form)
  await sendInVain(app, form)
  expect(await app.answer('知道了')).toContain('未收到服务器回复，可能已提交成功')
  await app.tapAgain(form.retry!.button)
  const seen = () => [app.top().route, ...app.toasts(), app.dialog(), app.text()].join(' ')
  await expect.poll(seen, { timeout: 3000 }).toMatch(form.result)
  expect(app.sent(form.path)).toHaveLength(1)
})

test.each(retried.filter(([, { retry }]) => retry?.correct))(
  '%s that was corrected is not taken for the former version',
  async (_, form) => {
    const app = await openApp(form.route, form)
    await sendInVain(app, form)
    await app.answer('知道了')
    await form.retry!.correct!(app)
    await app.tapAgain(form.retry!.button)
    expect(app.dialog()).toContain('当前内容尚未提交')
    expect([app.sent(form.path).length, app.toasts().join()]).toEqual([
      1,
      expect.not.stringContaining('成功'),
    ])
  },
)

test.each(Object.entries(forms).filter(([, { another }]) => another))(
  'after %s without a reply, another one is sent without a question',
  async (_, form) => {
    const { route, fill, path, retry, another } = form
    const app = await openApp(route, form)
    await sendInVain(app, { fill, path, retry: retry ?? { look: 'getAccountBalance' } })
    await app.answer('知道了')
    if (typeof another === 'string') {
      await app.back()
      await form.before?.()
      await open(route, form)
      await fill(app, another)
    } else await another!(app)
    await expect.poll(() => app.sent(path).length, { timeout: 3000 }).toBe(2)
  },
)

// The other forms can't be filled in again: their page or the server refuses a second record.
test.each([
  'an after-sales task',
  'a reply in a task',
  'a stock-in',
  'a stock-out',
  'a supplier',
  'an address',
])('%s is not doubled from a page that was opened anew', async (name) => {
  const form = forms[name]
  const app = await openApp(form.route, form)
  await sendInVain(app, form)
  await app.answer('知道了')
  await app.back()
  await open(form.route, form)
  await form.fill(app)
  expect([app.sent(form.path).length, app.dialog()]).toEqual([
    1,
    expect.stringMatching(/再次提交|当前内容尚未提交/),
  ])
})

test('a form whose page was left while it was being sent is not doubled from a new page', async () => {
  const { route, fill, path } = forms['an after-sales task']
  const app = await openApp(route)
  const release = server.hold(path)
  await fill(app)
  await app.back()
  await open(route)
  await fill(app)
  expect(await app.answer('取消')).toContain('确定要再次提交吗')
  release()
  await app.settle()
  expect([app.sent(path).length, app.toast()]).toEqual([1, '已提交成功！'])
})

test('an application whose picture was uploaded again is not doubled from a new page', async () => {
  const form = {
    path: 'BrandApply/add',
    retry: { look: 'BrandApply/getList' },
    async fill(app: Screen) {
      await app.type('请输入吊牌品牌名称', '晓晓女装')
      await app.tap('添加图片')
      await choosePhotos('a.png')
      await fillTagApplication(app)
    },
  }
  const route = '/pages/mine/brand/apply/apply'
  const app = await openApp(route)
  await sendInVain(app, form)
  await app.answer('知道了')
  await app.back()
  await open(route)
  await form.fill(app)
  expect([app.sent(form.path).length, app.dialog()]).toEqual([1, expect.stringContaining('再次提交')])
})

test('an address that is no longer to be saved is used without a question', async () => {
  const app = await openApp('/pages/mine/shippingAddress/edit/edit', {
    query: {
      type: addressEditor.temporary,
      item: JSON.stringify({ ...receivers.hangzhou, address: '文三路9号' }),
    },
  })
  await app.tap('确认时收藏地址')
  server.fail('colAddress/add')
  await app.tap('确定地址')
  await expect.poll(() => app.dialog(), { timeout: 8000 }).toContain('提交结果未知')
  await app.answer('知道了')
  await app.tap('确认时收藏地址')
  await app.tapAgain('确定地址')
  expect([app.dialog(), app.top().route]).toEqual(['', 'pages/tabbar/home/home'])
})

test('a look at the log keeps a reply that never arrived, and drops one that has', async () => {
  const { route, query, path, fill } = forms['a reply in a task']
  const app = await openApp(route, { query })
  const reopened = async () => {
    await app.answer('查看进度记录')
    await app.tapAgain('添加回复')
    return (await app.field('请输入回复内容~')).value
  }
  server.fail(path)
  await fill(app)
  await expect.poll(() => app.dialog(), { timeout: 8000 }).toContain('提交结果未知')
  expect(await reopened()).toBe('见图')

  server.lose(path)
  // The look-ups fail, and loading the log after them.
  server.refuse('returnTask/getInfo', {}, 4)
  await app.tapAgain('确定')
  await app.answer('再次提交')
  await expect.poll(() => app.dialog(), { timeout: 8000 }).toContain('提交结果未知')
  expect(await reopened()).toBe('')
}, 20_000)

test('a fee without a reply does not hold up the fee of another hang-tag application', async () => {
  const order = { order_brand_label_id: 1, brand_name: '晓晓女装', site_id: 1, apply_num: 10 }
  const posting = { image_url: 'a.png', courier_no: 'SF123', wp_name: '顺丰速运', remark: '' }
  const app = await openApp('/pages/mine/brand/applyList/applyList', {
    before: () => $api.user.applyBrand({ ...order, ...posting }),
  })
  await sendInVain(app, {
    async fill() {
      await app.tap('支付申请', { nth: 0 })
      await app.answer('立即支付')
      await app.tap('支付')
    },
    path: 'BrandApply/doPay',
    retry: { look: 'BrandApply/getList' },
  })
  await app.answer('知道了')
  await app.tapAgain('支付申请')
  expect(app.dialog()).toContain('申请吊牌费用 15元')
})

test('a transfer is not taken for an equal one that got no reply', async () => {
  const form = forms['a transfer']
  const app = await openApp(form.route)
  await sendInVain(app, { ...form, retry: { look: 'getAccountBalance' } })
  await app.answer('知道了')
  await app.tapAgain('转入')
  await app.type('输入金额', '100')
  await app.answer('确认')
  expect([app.dialog(), app.toasts()]).toEqual([expect.stringContaining('当前内容尚未提交'), []])
})

test.each(['a stock-in', 'a stock-out'])(
  '%s with the same content as an earlier one, that never arrived, is not taken for it',
  async (name) => {
    const { route, fill, path, result } = forms[name]
    const app = await openApp(route)
    await fill(app)
    await expect.poll(() => app.top().route).toBe('pages/tabbar/home/home')
    await open(route)
    server.fail(path)
    await fill(app)
    await expect.poll(() => app.dialog(), { timeout: 8000 }).toContain('提交结果未知')
    expect(app.toasts()).not.toContain(result)
  },
)

test('a stock-out that was created and then cancelled does not count as the next one', async () => {
  const form = forms['a stock-out']
  const app = await openApp(form.route)
  await sendInVain(app, form)
  await app.answer('知道了')
  const { rows } = await loadStockOuts({ page: 1, limit: 1 })
  await $api.user.cancelCloudWarehouseApplyStockOut({ id: rows[0].id })

  await app.tapAgain('提交申请')
  expect(await app.answer('取消')).toContain('确定要再次提交吗')
  expect(app.toasts()).not.toContain(form.result)
})

test.each<[string, Route, string, string, string]>([
  ['task', '/pages/e-commerce/refundTask/refundTask', '售后关闭', 'returnTask/delTask', '已关闭'],
  ['stock-out', `${STOCK}/applyStockOut/applyStockOut`, '撤销申请', 'OutApply/cancel', '已撤销'],
  // After the deletion, the next row is the first in the list.
  ['hang-tag application', '/pages/mine/brand/applyList/applyList', '删除申请', 'BrandApply/del', '待入库'],
  ['notice', '/pages/notice/order/order', '我已处理', 'orderNotice/setCheckStatus', '缺货已处理'],
  ['deleted address', '/pages/mine/shippingAddress/shippingAddress', '删除', 'colAddress/del', '陈晓'],
])(
  'the list shows the new state of a %s although the reply was lost',
  async (_, route, button, path, state) => {
    const app = await openApp(route)
    server.lose(path)
    await app.tap(button, { nth: 0 })
    await app.answer('确定')
    expect(await app.answer('知道了')).toContain('未收到服务器回复')
    expect(app.texts('.zr-card')[0]).toContain(state)
  },
)

test.each<[string, Route, AppOptions['query'], (app: Screen) => Promise<unknown>, string, string]>([
  [
    'nickname',
    '/pages/account/setter/setter',
    {},
    async (app) => {
      await app.tap('昵称')
      await app.type('请输入昵称', '晓晓')
      await app.tap('确认修改')
    },
    'setUserInfo',
    '晓晓',
  ],
  [
    'receiver of a parcel that is sent back',
    '/pages/e-commerce/returnSendBack/returnSendBack',
    {},
    async (app) => {
      await app.tap('修改信息', { near: 'YT7700000011' })
      await app.type('请输入电话号码', '13900001111')
      await app.tap('修 改')
    },
    'courierReturnOrder/edit',
    '13900001111',
  ],
  [
    'parcel of a hang-tag application',
    '/pages/mine/brand/applyList/applyList',
    {},
    async (app) => {
      await app.tap('修改申请', { nth: 0 })
      await app.type('请输入快递单号', 'SF999')
      await app.tap('修改申请')
    },
    'BrandApply/edit',
    'SF999',
  ],
  [
    'parcel of a stock-in',
    `${STOCK}/applyStockIn/applyStockIn`,
    {},
    async (app) => {
      await app.tap('编辑', { nth: 0 })
      await app.type('输入单号', 'SF999')
      await app.tap('提交申请')
    },
    'EntryApply/edit',
    'SF999',
  ],
  [
    'price of a stall discount',
    '/pages/mine/sellersDiscount/details/details',
    { id: 505 },
    async (app) => {
      await app.tap('修改申请')
      await app.type('请输入优惠价', '20.5', { nth: 0 })
      await app.tap('确定修改')
    },
    'userGoodsDiscount/edit',
    '￥20.5',
  ],
  [
    'permanently bound goods',
    '/pages/e-commerce/dropshipping/order/order',
    { platform: platformCode.douyin, skugl: 0 },
    async (app) => {
      await app.tap('永久绑定', { near: `订单号: ${douyinOrderNo(8)}` })
      await app.tap('增加', { nth: 0 })
      await app.tap('绑定并使用')
    },
    'saveSkuGl',
    '数量:2',
  ],
])(
  'the page below shows the new %s although the reply was lost',
  async (_, route, query, change, path, text) => {
    const app = await openApp(route, { query, real: /account|e-commerce|apply|edit/ })
    expect(app.text()).not.toContain(text)
    server.lose(path)
    await change(app)
    expect(await app.answer('知道了')).toContain('未收到服务器回复')
    await app.back()
    await expect.poll(() => app.text()).toContain(text)
  },
)
