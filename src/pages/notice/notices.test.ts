// @vitest-environment jsdom
import { describe, expect, test } from 'vitest'
import { checkNotice } from '@/app/checkNotice'
import { config } from '@/common/config'
import { storage } from '@/platform'
import { $user } from '@/project/user'
import { openApp, server } from '@/testing/app'
import { linkedGoodsId, linkedOrderId } from './messageLinks'

const SHORT_ORDER = '861204573920181013'

test.each([
  [`订单${SHORT_ORDER}缺货`, SHORT_ORDER],
  [`订单${SHORT_ORDER.slice(1)}`, undefined],
  [`您的订单${SHORT_ORDER}`, undefined],
  ['订单8612045739201810e3', undefined],
])('order id in the message %s', (variable, id) => expect(linkedOrderId({ variable })).toBe(id))

test.each([
  ['今日商品上新', '<a href="/9.html">https://a.cn/goods/12.html</a>', '12'],
  ['休息通知', '<a>https://a.cn/goods/12.html</a>', undefined],
  ['商品上新', '<a>https://a.cn/new.html/12.html</a>', undefined],
  ['商品上新', '<a href="/12.html">看看</a>', undefined],
  ['商品上新', '<a>a.cn/.html</a>', undefined],
])('goods id in the notice %s %s', (title, variable, id) =>
  expect(linkedGoodsId({ title, variable })).toBe(id),
)

describe('messages', () => {
  test('a tap opens the order; the message stays unread until the server has marked it as read', async () => {
    const app = await openApp('/pages/notice/user/user')
    const dots = () => app.texts('.dot').length
    expect(dots()).toBe(3)
    server.refuse('message/setRead', { msg: '系统繁忙' })
    await app.tap(/优惠券到账/)
    expect([dots(), app.toast()]).toEqual([3, ''])

    await app.tap(/订单缺货提醒/)
    expect(app.top()).toMatchObject({ route: 'pages/order/details/details', query: { id: SHORT_ORDER } })
    await app.back()
    expect(dots()).toBe(2)
    await app.tap(/订单缺货提醒/)
    expect(app.sent('message/setRead')).toEqual([{ msg_id: [33] }, { msg_id: [37] }])
  })

  test('the link in a notice of a stall opens the goods', async () => {
    const app = await openApp('/pages/notice/shop/shop')
    await app.tap(/^https.*10007\.html$/)
    expect(app.top()).toMatchObject({ route: 'pages/goods/details/details', query: { id: '10007' } })
  })

  test('an announcement keeps its picture, and scripts are removed', async () => {
    const app = await openApp('/pages/notice/system/details/details', { query: { id: 12 } })
    const html = app.wrapper.get('.ph-rich-text').html()
    expect(html).toContain('<img')
    expect(html).not.toMatch(/script|alert/)
  })
})

describe('order notices', () => {
  const ROUTE = '/pages/notice/order/order'
  const marked = (...id: number[]) => ({ id, check_status: 2 })

  test.each([
    ['订单缺货', 6, 'pages/order/details/details', { id: SHORT_ORDER }],
    ['上货商品下架/改价', 3, 'pages/mine/upload/record/details/details', { id: '9001', pt: '1' }],
    ['“晓晓女装”已入库200个', 2, 'pages/mine/brand/brand', { site: '1' }],
  ])('%s opens its page, and is marked as handled once, without a toast', async (text, id, route, query) => {
    const app = await openApp(ROUTE)
    await app.tap(text)
    expect(app.top()).toMatchObject({ route, query })
    await app.back()
    await app.tap(text)
    expect([app.sent('setCheckStatus'), app.toasts()]).toEqual([[marked(id)], []])
  })

  test('all loaded notices that are not handled yet can be marked together, and an error changes nothing', async () => {
    const app = await openApp(ROUTE)
    server.refuse('setCheckStatus', { msg: '请稍后再试' })
    await app.tap('我已处理', { nth: 0 })
    await app.answer('确定')
    expect([app.toast(), app.isMasked()]).toEqual(['系统:请稍后再试', false])

    await app.tap('批量处理当前通知(5)')
    await app.answer('确定')
    expect(app.sent('setCheckStatus').at(-1)).toEqual(marked(6, 5, 4, 3, 2))
    expect(app.toast()).toBe('设置完成！')
    expect(app.text()).not.toMatch(/批量处理|我已处理/)
  })

  test('a notice without an order id does nothing, and one of an unknown type is only marked as handled', async () => {
    const data = [
      { id: 1, notice_type: 1, notice_type_text: '下架', check_status: 0, order_id: '' },
      { id: 2, notice_type: 9, content: '仓库搬迁', check_status: '0' },
    ]
    server.reply('orderNotice/getList', { total: 2, data })
    const app = await openApp(ROUTE)
    await app.tap('前往订单')
    await app.tap('仓库搬迁')
    expect([app.top().route, app.sent('setCheckStatus')]).toEqual([ROUTE.slice(1), [marked(2)]])
  })
})

describe('the message tab', () => {
  const ROUTE = '/pages/tabbar/message/message'

  test('loads the number of notices whenever it is shown, and keeps the old one after an error', async () => {
    const app = await openApp(ROUTE)
    await app.tap('平台公告')
    server.fail('orderNotice/getList')
    await app.back()
    expect(app.sent('orderNotice/getList')).toEqual([{ check_status: 0 }, { check_status: 0 }])
    expect([app.texts('.zr-row .van-badge'), app.toasts()]).toEqual([['5'], []])
  })

  test('a logout removes the badge, and it is loaded again for the next user', async () => {
    const app = await openApp(ROUTE)
    expect(app.texts('.zr-row .van-badge')).toEqual(['5'])
    await $user.logout()
    await checkNotice()
    await app.settle()
    expect(app.texts('.zr-row .van-badge')).toEqual([])
    expect(app.sent('orderNotice/getList')).toHaveLength(2)
  })

  test('hides 商务合作 in an app for a single site', async () => {
    const app = await openApp(ROUTE, { before: () => storage.set(config.appSiteProjectKey, 'hz') })
    expect(app.texts('.zr-row')).toHaveLength(5)
    expect(app.text()).not.toContain('商务合作')
  })
})
