import type { App } from 'vue'
import { onAppLaunch, onAppShow } from '@/platform'
import { $api } from '@/project/api'
import { $user } from '@/project/user'
import { $app } from './app'

declare module 'vue' {
  interface ComponentCustomProperties {
    $app: typeof import('./app').$app
    $user: typeof import('@/project/user').$user
    $api: typeof import('@/project/api').$api
  }
}

/** Before the app starts: the services by name in every template, and what the app does at launch and on return. */
export function installServices(app: App): void {
  Object.assign(app.config.globalProperties, { $app, $user, $api })

  onAppLaunch(() => {
    $app.system.clearCache()
    $app.system.saveAppVersion().catch((fault: unknown) => console.error('version:', fault))
  })
  // A mask left over from before must not block the app.
  onAppShow($app.hideLoading)
}
