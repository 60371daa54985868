import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { watch } from 'vue'
import { PhoneWebView } from '../device/native'
import { loadByHttps } from '../https'
import { followInBrowser } from './browserHistory'
import { tellFront, tellLaunch } from './hooks'
import { firstDrawing, has, openStartPage, pressBack, stack } from './stack'

/** Dark signs on a white bar, light ones on every other. */
async function styleStatusBar(): Promise<void> {
  const { SafeArea, SystemBarsStyle, SystemBarsType } = await import('@capacitor-community/safe-area')
  watch(
    () => {
      const page = stack.value.findLast((one) => !has(one, 'overlay'))
      return page && has(page, 'white-bar') ? SystemBarsStyle.Light : SystemBarsStyle.Dark
    },
    (style) => void SafeArea.setSystemBarsStyle({ style, type: SystemBarsType.StatusBar }),
    { immediate: true },
  )
}

async function followPhone(): Promise<void> {
  // After a restart of the app's page they would lie over it for good.
  void PhoneWebView.closeAll()
  void App.addListener('resume', () => tellFront(true))
  void App.addListener('pause', () => tellFront(false))
  void App.addListener('backButton', pressBack)
  await Promise.all([hideSplash(), styleStatusBar()])
}

/** The splash picture stays until the first page has been drawn. */
async function hideSplash(): Promise<void> {
  const [{ SplashScreen }] = await Promise.all([import('@capacitor/splash-screen'), firstDrawing])
  await SplashScreen.hide()
}

/** Runs the launch hooks and the first show hooks, then opens the start page. Before the app is mounted. */
export function startApp(): void {
  loadByHttps()
  if (Capacitor.isNativePlatform()) void followPhone()
  else {
    followInBrowser()
    document.addEventListener('visibilitychange', () => tellFront(!document.hidden))
  }
  tellLaunch()
  openStartPage()
}
