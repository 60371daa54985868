export { appEvents } from './appEvents'
export { startApp } from './appLife'
export { addressedPage } from './browserHistory'
export {
  onAppHide,
  onAppLaunch,
  onAppShow,
  onBackPress,
  onBarButtonTap,
  onHide,
  onLoad,
  onShow,
  onUnload,
  usePageContext,
} from './hooks'
export { default as PageStack } from './PageStack.vue'
export { prefetchViews } from './prefetch'
export { getPages, goBack, openPage, replacePage, setTabBadge, setUpPages, switchTab } from './stack'
export type * from './types'
