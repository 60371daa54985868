/** The built app with Capacitor's bridge script for Android and iOS, and a simulated native side. */
import type { Page } from '@playwright/test'
import { packPages } from '../phone/pagesPackage'
import {
  answerDialog,
  choosePhoto,
  expect,
  opened,
  openHome,
  openRoute,
  storedLogin,
  toast,
} from './fixtures'
import { test } from './phone/phone'

// The tests can run at the same time because they share no state: each one gets its own `page` and
// its own `phone`.
test.describe.configure({ mode: 'parallel' })

const HOME = 'pages/tabbar/home/home'
const LOGIN = 'pages/account/login/password'

/** Taps an entry of the sheet that asks where the picture comes from. */
const choose = (page: Page, entry: string) => page.getByRole('button', { name: entry, exact: true }).tap()

// Runs the same tests once for each system. `test.use` passes the name to the `phone` fixture,
// which chooses the bridge channel, the plugins and the first permissions by it.
for (const system of ['android', 'ios'] as const)
  test.describe(system, () => {
    test.use({ system })

    test('the user logs in with the remembered password', async ({ page, phone }) => {
      // The stored account is JSON text, so it carries its own quotes, while the password in the
      // secure storage is bare text.
      phone.preferences.set('storageKey__Tolvo_account', '"13800138000"')
      phone.secrets.set('capacitor-storage_storageKey__Tolvo_password', 'a123456')
      const login = await openRoute(page, LOGIN)
      await expect(login.getByPlaceholder('请输入密码')).toHaveValue('a123456')
      await login.getByText('我已阅读并同意').tap()
      await login.getByText('登 录').tap()
      await expect(toast(page)).toHaveText('登录成功！')
      await opened(page, HOME)
      await expect.poll(() => phone.preferences.get('storageKey__Tolvo_token')).toBeTruthy()
      // `optionsOf` has one entry for each call, so its length is the number of calls.
      expect(phone.optionsOf('SplashScreen.hide')).toHaveLength(1)
    })

    test('a chosen picture is uploaded', async ({ page, server, phone }) => {
      await phone.store(storedLogin(server))
      const settings = await openRoute(page, 'pages/account/setter/setter')
      await choosePhoto(page, settings.getByText('点击修改'))
      await page.getByRole('button', { name: '确定' }).tap()
      await expect(toast(page)).toHaveText('修改成功！')
      const [upload] = server.control.requests('userSpan/saveImage')
      expect(upload.body).toMatchObject({ type: 'pic', image: { type: 'image/jpeg' } })
      // Android's HTTP client can repeat requests. Those that change something are sent with `sendOnce`.
      const once = phone.optionsOf('PhoneDevice.sendOnce').map(({ url }) => url)
      // The whole list is compared: on Android the only call is the one that sets the picture, so
      // the upload itself must not go through `sendOnce`. On iOS there is none.
      expect(once).toEqual(system === 'android' ? [expect.stringContaining('users/setImg')] : [])
    })

    test('pictures of goods are saved to the album', async ({ page, server, phone }) => {
      await phone.store(storedLogin(server))
      const goods = await openRoute(page, 'pages/goods/details/details', { id: 10001 })
      await goods.getByText('上传/工具').tap()
      await goods.getByText('图片下载').tap()
      const pictures = await opened(page, 'pages/goods/details/image/image')
      // An http address is loaded by https.
      const old = page.waitForRequest('https://pictures.example.com/old.jpg')
      // The wait for the https request starts before this line, so the request can't be missed.
      // Setting `src` is enough to load a picture, even outside the document.
      await page.evaluate(() => void (new Image().src = 'http://pictures.example.com/old.jpg'))
      await old
      await pictures.getByLabel('选择').first().tap()
      await pictures.getByText('保存到本地').tap()
      await expect(toast(page)).toHaveText('下载完成！')
      expect(phone.album).toEqual([{ size: expect.any(Number), isVideo: false, album: 'Tolvo货源' }])
      // Saving to the album reads the picture from a file in `files`. The app has to delete that
      // file afterwards.
      expect(phone.files.size).toBe(0)
    })

    test('the app shows whether an Alipay payment succeeded, was cancelled or has an unknown result', async ({
      page,
      server,
      phone,
    }) => {
      await phone.store(storedLogin(server))
      const recharge = await openRoute(page, 'pages/mine/wallet/recarg/recarg')
      // The anchors matter: `^200` doesn't match a button such as 1200 元, and `^支付$` doesn't match
      // a longer label that contains the word.
      const [amount, pay] = [/^200\s*元/, /^支付$/].map((name) => recharge.getByRole('button', { name }))
      await amount!.tap()
      await pay!.tap()
      await answerDialog(page, '继续充值', '您已完成充值余额！')

      // The simulated payment app reads `payment` at every call, so the next tap gets this code.
      // Unlike the '9000' before, it doesn't tell the server of a payment.
      phone.payment = '6001'
      await amount!.tap()
      await pay!.tap()
      await expect(toast(page)).toHaveText('用户已取消支付')
      await recharge.getByLabel('关闭').tap()

      // The user returns without a result.
      phone.payment = ''
      // With an empty `payment` the simulator waits a second and replies '6004', again without
      // telling the server.
      await amount!.tap()
      await pay!.tap()
      await answerDialog(page, '查看余额明细', '支付结果未知')
      await opened(page, 'pages/mine/wallet/record/record')
    })

    test('a web page opens in a native web view and closes with its page', async ({ page, phone }) => {
      const login = await openRoute(page, LOGIN)
      await login.getByText('《隐私政策》').tap()
      const agreement = await opened(page, 'pages/common/protocol/protocol')
      // Exactly one web view may be open. The text is used as a pattern in which the slashes stand
      // for themselves, so they must occur in the address.
      await expect
        .poll(() => [...phone.webPages.values()])
        .toEqual([expect.stringMatching('/pageAgreement/')])
      if (system === 'android') await phone.emit('App', 'backButton', { canGoBack: false })
      else await agreement.getByLabel('返回').tap()
      await opened(page, LOGIN)
      // The web view is closed by a native call of its own, which may arrive after the page has
      // gone, so the size is polled.
      await expect.poll(() => phone.webPages.size).toBe(0)
    })

    test('a new version is installed', async ({ page, server, phone }) => {
      const shop = 'https://apps.example.com/market'
      // The simulated download refuses addresses that don't start with https, so on Android the
      // app has to change the scheme before it asks for the package.
      const download_url = system === 'android' ? 'http://localhost/api/files/packages/market.apk' : shop
      server.control.offerUpdate({ version: '99.0.0', download_url })
      await page.goto('/')
      const upgrade = await opened(page, 'pages/common/upgrade/upgrade')
      // On iOS the app store opens in the browser.
      const leaves = page.waitForRequest(shop).catch(() => undefined)
      await upgrade.getByText('立即更新').tap()
      // On Android nothing awaits `leaves`. Its `catch` keeps a wait that ends without a request
      // from becoming an unhandled rejection.
      if (system === 'ios') expect(await leaves).toBeTruthy()
      else
        await expect
          .poll(() => phone.optionsOf('FileOpener.open'))
          .toEqual([expect.objectContaining({ filePath: expect.stringMatching(/^file:.*\.apk$/) })])
    })

    test('new pages are installed without a new app version', async ({ page, server, phone }) => {
      const key = process.env.UPDATE_KEY
      // The test ends here if the key is missing or empty, so `key!` below is sure to be a usable
      // string.
      test.skip(!key, 'the build knows no key for updates')
      const about = { app: 'com.example.market', version: '2.9.0', code: '999' }
      const hot_url = 'https://updates.example.com/pages.wgt'
      // The simulator looks in `remoteFiles` before it sends a request, so the package made here
      // is what the app downloads from this address.
      phone.remoteFiles.set(hot_url, Buffer.from(packPages('phone/assets', about, key!)))
      server.control.offerUpdate({ hot: 1, hot_url, version_code: about.code })
      await page.goto('/')
      await (await opened(page, 'pages/common/upgrade/upgrade')).getByText('立即更新').tap()
      await expect.poll(() => phone.optionsOf('WebView.persistServerBasePath')).toHaveLength(1)
      // Read without polling, so the app must have set the path by the time it persists it.
      const [{ path }] = phone.optionsOf('WebView.setServerBasePath')
      expect(phone.files.has(`file://${String(path)}/logo.svg`)).toBe(true)
    })
  })

test.describe('android', () => {
  test('after the camera was refused twice, the app leads to the settings', async ({
    page,
    server,
    phone,
  }) => {
    await phone.store(storedLogin(server))
    // Each request from now on is refused. On Android a permission goes from 'prompt' to
    // 'prompt-with-rationale' at the first refusal and to 'denied' at the second, so the test
    // needs two attempts before the settings are offered.
    phone.grantsPermissions = false
    const home = await openHome(page)
    const search = home.getByLabel('以图搜图')
    await search.tap()
    await choose(page, '拍摄')
    await expect(toast(page)).toHaveText('获取图片失败！')

    await search.tap()
    await answerDialog(page, '确定', '相机/相册权限说明')
    await choose(page, '拍摄')
    await answerDialog(page, '确定', '相机/摄像头权限申请说明')
    await answerDialog(page, '去设置', '还没有该权限')
    await expect.poll(() => phone.optionsOf('NativeSettings.open')).toHaveLength(1)

    // Stands for the user's change in the settings. Setting `grantsPermissions` wouldn't be enough
    // here, since a request leaves a 'denied' permission as it is.
    Object.assign(phone.permissions, { camera: 'granted', 'photos-read': 'granted' })
    await search.tap()
    const chooser = page.waitForEvent('filechooser')
    await choose(page, '拍摄')
    const input = (await chooser).element()
    // In a file input, 'environment' asks for the camera that faces away from the user.
    expect(await input.getAttribute('capture')).toBe('environment')
  })

  test('the back key closes pages, and on a tab the app', async ({ page, phone }) => {
    // The event carries the same data on a page and on a tab, so the app has to tell them apart by
    // its own open pages.
    const back = () => phone.emit('App', 'backButton', { canGoBack: false })
    await openRoute(page, LOGIN)
    await back()
    const home = await opened(page, HOME)
    // Close the notice first, or the back key would close it.
    await home.getByLabel('关闭').tap()
    // The first press closed the login page and must not have ended the app as well.
    expect(phone.optionsOf('App.exitApp')).toHaveLength(0)
    await back()
    await expect.poll(() => phone.optionsOf('App.exitApp')).toHaveLength(1)
  })
})

test.describe('ios', () => {
  test.use({ system: 'ios' })

  test('after the album was refused once, the app leads to the settings', async ({ page, server, phone }) => {
    await phone.store(storedLogin(server))
    // On iOS 'photos-write' starts as 'prompt', and a single refusal makes it 'denied'. On Android
    // it is granted from the start, so this case can't arise there.
    phone.grantsPermissions = false
    const goods = await openRoute(page, 'pages/goods/details/details', { id: 10001 })
    const savePictures = async () => {
      await goods.getByText('上传/工具').tap()
      await goods.getByText('图片下载').tap()
    }
    await savePictures()
    // The refusal has to be recorded before the second attempt, or that attempt could still find
    // the permission at 'prompt'.
    await expect.poll(() => phone.permissions['photos-write']).toBe('denied')
    await savePictures()
    await expect.poll(() => phone.optionsOf('NativeSettings.open')).toHaveLength(1)
  })
})
