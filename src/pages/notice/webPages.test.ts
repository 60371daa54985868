// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { config } from '@/common/config'
import { openPage, asLink, storage } from '@/platform'
import { settings } from '@/settings'
import { openApp } from '@/testing/app'

const { webUrl, mobileWebUrl, chatUrl, tutorialUrl } = settings
const TOKEN = 'a%2Bb%26c%3D'
const old = (route: string) => `${mobileWebUrl}/old/#/pages/${route}?isWebView=true&token=${TOKEN}`

async function open(route: string, site = '') {
  const app = await openApp(asLink(`/pages/${route}`), {
    before() {
      storage.set(config.loginInfo().token, 'a+b&c=')
      storage.set(config.appSiteProjectKey, site)
    },
  })
  const frame = app.wrapper.find('iframe')
  return { app, address: frame.exists() ? frame.attributes('src')!.replace(/\d{13}/, 'NOW') : '' }
}

test.each([
  ['mine/lease/lease', '', `${old('convenience/convenienceList')}&time=NOW`],
  ['mine/shop/shop?site=hz', '', `${mobileWebUrl}/seller/home/?token=${TOKEN}`],
  [
    'mine/shop/shop?site=hz',
    'hz',
    `https://hz.${new URL(mobileWebUrl).hostname}/seller/home/?token=${TOKEN}`,
  ],
  ['mine/shop/menu/menu?type=0&site=a%26b', '', `${old('me/shop/List/StallInfo')}&site_code=a%26b`],
  ['mine/shop/menu/menu?type=9', '', `${mobileWebUrl}/seller/booth/statisticians/`],
  ['mine/shop/menu/menu', '', ''],
  ['mine/shop/upload/upload', '', old('me/shop/List/GoodsInfo')],
  ['mine/shop/upload/upload?type=4', '', `${old('me/shop/List/GoodsInfo')}&platform=4`],
  ['notice/customService/customService', '', `${chatUrl}/chatH5/workStation?token=userToken_${TOKEN}&t=NOW`],
  [
    'notice/customService/customService',
    'hz',
    `${chatUrl}/chatH5/workStation?token=userToken_${TOKEN}&t=NOW&site=hz`,
  ],
  [
    'notice/customService/chat/chat?id=1%23&site_code=hz',
    '',
    `${webUrl}/chat/h5/dialogues?id=1%23&token=${TOKEN}&code=hz`,
  ],
  ['notice/problem/problem?type=0', '', tutorialUrl],
  ['notice/problem/problem?type=2', 'hz', `${webUrl}/pageAgreement/refundProblem_hz`],
  ['notice/problem/problem?type=11', 'hz', `${webUrl}/pageAgreement/dropShipProblem`],
  ['notice/problem/problem?type=5', '', ''],
])('address of the web page in %s, with the app site "%s"', async (route, site, expected) => {
  expect((await open(route, site)).address).toBe(expected)
})

test.each(['notice/problem/problem', 'mine/shop/shop?site=', 'notice/customService/chat/chat'])(
  '%s shows the data error panel, since its query is incomplete',
  async (route) => {
    const { app, address } = await open(route)
    expect(address).toBe('')
    expect(app.text()).toContain('当前页面数据不见了')
  },
)

test.each([
  ['notice/customService/customService', 'camera; microphone; clipboard-write'],
  ['notice/problem/problem?type=0', undefined],
  [`common/webview/webview?url=${encodeURIComponent('https://seller.example/')}`, undefined],
])('permissions of the web page in %s: %s', async (route, accesses) => {
  const { app } = await open(route)
  expect(app.wrapper.get('iframe').attributes('allow')).toBe(accesses)
})

test('the title bar button of a conversation replaces it with the customer service page', async () => {
  const { app } = await open('notice/customService/chat/chat?id=1')
  expect(app.title()).toBe('客服')
  await app.tapBarButton()
  expect(app.top().route).toBe('pages/notice/customService/customService')
  expect(app.routes()).not.toContain('pages/notice/customService/chat/chat')
})

test('a loaded web page shows no progress bar after coming back to it', async () => {
  const app = await openApp('/pages/notice/contactUs/contactUs')
  await app.wrapper.get('iframe').trigger('load')
  openPage('/pages/notice/activity/activity')
  await app.settle()
  await app.back()
  expect(app.wrapper.find('.ph-web-view__bar').exists()).toBe(false)
})
