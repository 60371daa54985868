import { createApp } from 'vue'
import { config } from '@/common/config'
import { installServices } from '@/common/start'
import { addressedPage, exitApp, prefetchViews, setUpPages, startApp, storage } from '@/platform'
import App from './App.vue'
import { likelyPages, pages, tabs, view } from './pages'
import './styles/tokens.css'
import './styles/base.css'
import './styles/iconfont.css'

// Swipes, pickers and lists hear touches only.
if (!('ontouchstart' in window)) void import('@vant/touch-emulator')

const app = createApp(App)
installServices(app)
setUpPages({ pages, tabs, view, leaveApp: exitApp })

// Every control of the kit in all its states, for development.
if (import.meta.env.DEV && location.pathname === '/kit') {
  const gallery = () => import('./components/zrview-ui/gallery/gallery.vue')
  setUpPages({
    pages: [{ route: 'kit', title: '组件', styles: [] }, ...pages],
    tabs,
    view: (route) => (route === 'kit' ? gallery : view(route)),
  })
}

void storage.ready.then(() => {
  // The start page hands over to the page that the browser's address names.
  const asked = addressedPage()
  if (asked) storage.set(config.onLaunchOptions, asked)

  startApp()
  app.mount('#app')
  setTimeout(() => void prefetchViews(likelyPages), 4000)
})
