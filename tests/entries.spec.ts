/** Taps every entry of the home and the mine tab. Each opens its page with data, or the login page for visitors. */
import type { Page } from '@playwright/test'
import { answerDialog, expect, opened, startLoggedIn, tapTab, test } from './fixtures'
import { launch, waitUntilIdle, watchCalls } from './sweep/calls'

const LOGIN = 'pages/account/login/password'

/** `content` is a text that the page only shows after its data has loaded. */
type Entry = [text: string, address: string, content: string | RegExp, forVisitors?: true]

const entries: Record<string, Entry[]> = {
  首页: [
    ['近期上新', 'goods/list/list?type=1&site=www', '货号', true],
    ['精选商品', 'goods/list/list?type=2&site=www', '货号', true],
    ['优质档口', 'shop/list/list?type=1&site=www', '当季档口排名', true],
    ['礼品代发', 'goods/list/gift', '定制礼品盒', true],
    ['全部分类', 'common/category/category?site=www', '连衣裙', true],
    ['更多排行', 'shop/list/rank', '人气值', true],
  ],
  我的: [
    ['￥', 'mine/wallet/wallet', '1286.50'],
    ['充值', 'mine/wallet/recarg/recarg', '充值金额'],
    ['我的订单', 'order/list/list?type=0', '订单号'],
    ['待支付', 'order/list/list?type=1', '取消订单'],
    ['待发货', 'order/list/list?type=2', '订单号'],
    ['已发货', 'order/list/list?type=3', '快递单号'],
    ['售后', 'order/list/list?type=4', '订单号'],
    ['历史订单', 'order/list/history', '订单号'],
    ['优惠券', 'mine/coupon/coupon', '运费立减券'],
    ['收藏商品', 'mine/collectGoods/collectGoods', '取消置顶'],
    ['关注档口', 'mine/collectShop/collectShop', '主营'],
    ['设置', 'mine/setter/setter', '账号与安全'],
    ['下单配置', 'order/setConfig/setConfig', '中通快递'],
    ['代发中心', 'e-commerce/dropshipping/index', /\d+\s*待发货/],
    ['吊牌管理', 'mine/brand/brand', '库存'],
    ['上货管理', 'mine/upload/index', '上传记录'],
    ['档口优惠', 'mine/sellersDiscount/sellersDiscount', '南风服饰'],
    ['云商品库', 'mine/cloudGoods/cloudGoods', '秋冬主推'],
    ['缺货统计', 'e-commerce/lackGoodsList/lackGoodsList', '缺货数'],
    ['退货列表', 'e-commerce/refundList/refundList', '订单号'],
    ['售后任务', 'e-commerce/refundTask/refundTask', '待处理'],
    ['订单理赔', 'order/redress/redress', '订单号'],
    ['退件寄回', 'e-commerce/returnSendBack/returnSendBack', '未揽收'],
    ['退件/备货仓', 'e-commerce/returnStocking/returnStocking', '货号'],
    ['退货地址', 'e-commerce/returnAddress/returnAddress', '广州退货组', true],
    ['浏览历史', 'mine/history/history', '无历史记录', true],
    ['APP更新', 'common/appDownload/appDownload', 'APP下载', true],
    ['档口入驻', 'mine/shop/apply/apply', '所属站点'],
    ['我的云仓', 'mine/cloudWarehouse/index', '320.00'],
    // These two show web pages, so look for their title.
    ['我的工厂', 'mine/factory/factory', '我的工厂'],
    ['招聘招租', 'mine/lease/lease', '招聘招租'],
  ],
}

test.describe.configure({ mode: 'parallel' })
test.use({ contextOptions: { reducedMotion: 'reduce' } })

async function openTab(page: Page, name: string) {
  await watchCalls(page)
  await launch(page, 'answered')
  // Close the notice, which opens when its picture has loaded.
  await page.getByLabel('关闭').tap()
  return tapTab(page, name)
}

for (const [name, rows] of Object.entries(entries))
  for (const isMember of [true, false])
    test(`the entries of ${name}, logged ${isMember ? 'in' : 'out'}`, async ({ page, server }) => {
      test.slow()
      const errors: Error[] = []
      page.on('pageerror', (error) => errors.push(error))
      if (isMember) await startLoggedIn(page, server)
      const tab = await openTab(page, name)

      for (const [text, address, content, forVisitors] of rows)
        await test.step(text, async () => {
          await tab.getByText(text, { exact: true }).first().tap()
          if (isMember || forVisitors) {
            const target = await opened(page, `pages/${address.split('?')[0]}`)
            await expect(page).toHaveURL(`/?calls=answered#/pages/${address}`)
            await expect(target).toContainText(content, { useInnerText: true })
          } else await opened(page, LOGIN)
          await waitUntilIdle(page)
          await page.goBack()
          await expect(tab).toBeVisible()
        })

      expect(await page.evaluate(() => window.sweptCalls.unknown), 'paths that the server lacks').toEqual([])
      expect(errors).toEqual([])
    })

test('a withdrawal without a linked account shows a message', async ({ page, server }) => {
  await startLoggedIn(page, server)
  const mine = await openTab(page, '我的')
  await mine.getByText('提现', { exact: true }).tap()
  await answerDialog(page, '确定', '还未绑定提现账号')
  await expect(mine).toBeVisible()
})
