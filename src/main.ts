import './platform/oldWebViews'
import { createApp } from 'vue'
import { installServices } from '@/app/start'
import { config } from '@/common/config'
import {
  addressedPage,
  exitApp,
  prefetchViews,
  setUpPages,
  startApp,
  storage,
  type ViewLoader,
} from '@/platform'
import App from './App.vue'
import { likelyPages, pages, tabs, view } from './pages'
import './styles/tokens.css'
import './styles/base.css'
import './styles/classes.css'
import './styles/iconfont.css'

// Swipes, pickers and lists hear touches only.
if (!('ontouchstart' in window)) void import('@vant/touch-emulator')

const app = createApp(App)
installServices(app)
setUpPages({ pages, tabs, view, leaveApp: exitApp })

/** A page that is no part of the app, in place of its start page. */
function openInstead(title: string, load: ViewLoader): void {
  const route = 'extra'
  setUpPages({
    pages: [{ route, title, styles: [] }, ...pages],
    tabs,
    view: (asked) => (asked === route ? load : view(asked)),
  })
}
// Every control of the kit in all its states, for development.
if (import.meta.env.DEV && location.pathname === '/kit')
  openInstead('组件', () => import('./components/zrview-ui/gallery/gallery.vue'))
// What the benchmark scrolls through.
if (import.meta.env.MODE === 'bench' && location.pathname === '/bench')
  openInstead('3000 件商品', () => import('./bench/cards.vue'))

void storage.ready.then(() => {
  // The start page hands over to the page that the browser's address names.
  const asked = addressedPage()
  if (asked) storage.set(config.onLaunchOptions, asked)

  startApp()
  app.mount('#app')
  setTimeout(() => void prefetchViews(likelyPages), 4000)
})
