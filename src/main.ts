import './platform/oldWebViews'
import { createApp } from 'vue'
import { installServices } from '@/app/start'
import { config } from '@/common/config'
import {
  addressedPage,
  exitApp,
  prefetchViews,
  prerenderTab,
  setUpPages,
  startApp,
  storage,
  type ViewLoader,
} from '@/platform'
import App from './App.vue'
import { likelyPages, pages, slowestTab, tabs, view } from './pages'
import './styles/tokens.css'
import './styles/base.css'
import './styles/classes.css'
import './styles/iconfont.css'

// Swipes, pickers and lists listen to touch events only, so a mouse must cause some.
if (!('ontouchstart' in window)) void import('@vant/touch-emulator')

const app = createApp(App)
installServices(app)
setUpPages({ pages, tabs, view, leaveApp: exitApp })

/** Opens a page for developers in place of the start page. */
function openInstead(title: string, load: ViewLoader): void {
  const route = 'extra'
  setUpPages({
    pages: [{ route, title, styles: [] }, ...pages],
    tabs,
    view: (requested) => (requested === route ? load : view(requested)),
  })
}
// Shows every component of the kit in all its states.
if (import.meta.env.DEV && location.pathname === '/kit')
  openInstead('组件', () => import('./components/zrview-ui/gallery/gallery.vue'))
// What the benchmark scrolls through.
if (import.meta.env.MODE === 'bench' && location.pathname === '/bench')
  openInstead('3000 件商品', () => import('./bench/cards.vue'))

void storage.ready.then(() => {
  // The start page then opens the page that the browser's address names.
  const requested = addressedPage()
  if (requested) storage.set(config.onLaunchOptions, requested)

  startApp()
  app.mount('#app')
  setTimeout(() => void prefetchViews(likelyPages).then(() => prerenderTab(slowestTab)), 4000)
})
