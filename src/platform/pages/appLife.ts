import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { watch } from 'vue'
import { PhoneWebView } from '../device/native'
import { loadByHttps } from '../https'
import { reloadLostPictures } from '../lostPictures'
import { pressBack } from './backPress'
import { followInBrowser } from './browserHistory'
import { callForegroundHooks, callLaunchHooks } from './hooks'
import { hasStyle } from './livePage'
import { openStartPage, stack } from './stack'
import { firstMount } from './visibility'

/** Dark text and icons in the phone's status bar above a white title bar, light ones above any other. */
async function styleStatusBar(): Promise<void> {
  const { SafeArea, SystemBarsStyle, SystemBarsType } = await import('@capacitor-community/safe-area')
  watch(
    () => {
      const page = stack.value.findLast((one) => !hasStyle(one, 'overlay'))
      return page && hasStyle(page, 'white-bar') ? SystemBarsStyle.Light : SystemBarsStyle.Dark
    },
    (style) => void SafeArea.setSystemBarsStyle({ style, type: SystemBarsType.StatusBar }),
    { immediate: true },
  )
}

async function followPhone(): Promise<void> {
  // Web pages opened before the app's own page was reloaded would cover it for good.
  void PhoneWebView.closeAll()
  void App.addListener('resume', () => callForegroundHooks(true))
  void App.addListener('pause', () => callForegroundHooks(false))
  void App.addListener('backButton', pressBack)
  await Promise.all([hideSplash(), styleStatusBar()])
}

/** The splash picture stays until the first page is there. */
async function hideSplash(): Promise<void> {
  const [{ SplashScreen }] = await Promise.all([import('@capacitor/splash-screen'), firstMount])
  await SplashScreen.hide()
}

/** Calls the launch hooks and the first show hooks, then opens the start page. To be called before the app is mounted. */
export function startApp(): void {
  loadByHttps()
  reloadLostPictures()
  if (Capacitor.isNativePlatform()) void followPhone()
  else {
    followInBrowser()
    document.addEventListener('visibilitychange', () => callForegroundHooks(!document.hidden))
  }
  callLaunchHooks()
  openStartPage()
}
