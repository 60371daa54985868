export * from './appEvents'
export { startApp } from './appLife'
export { addressedPage } from './browserHistory'
export { onDrawFault } from './drawFaults'
export {
  onAppEvent,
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
export { hideAllMasks } from './mask'
export * from './navigation'
export { default as PageStack } from './PageStack.vue'
export { prefetchViews } from './prefetch'
export * from './routes'
export { getPages, goBack, setTabBadge, setUpPages } from './stack'
export { holdTaps, holdTapsForAmount } from './tapShield'
export type * from './types'
