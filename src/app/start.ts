import type { App } from 'vue'
import { isOwnWebPage } from '@/common/servers'
import { hideAllMasks, onAppLaunch, onAppShow, trustWebPages } from '@/platform'
import { $api } from '@/project/api'
import { store as $store } from '@/project/store'
import { $user } from '@/project/user'
import { $app } from './app'
import { saveAppVersion } from './checkAppVersion'
import { clearCache } from './clearCache'

declare module 'vue' {
  interface ComponentCustomProperties {
    $app: typeof $app
    $user: typeof $user
    $api: typeof $api
    $store: typeof $store
  }
}

/** Makes the services available in all templates, and registers what happens when the app is launched or returned to. */
export function installServices(app: App): void {
  Object.assign(app.config.globalProperties, { $app, $user, $api, $store })
  trustWebPages(isOwnWebPage)

  onAppLaunch(() => {
    clearCache()
    saveAppVersion().catch((fault: unknown) => console.error('version:', fault))
  })
  // A mask that was shown when the user left the app must not block it now.
  onAppShow(hideAllMasks)
}
