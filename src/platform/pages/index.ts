export * from './appEvents'
export { startApp } from './appLife'
export { addressedPage } from './browserHistory'
export { onRenderError } from './onRenderError'
export { quietMoment } from './covers'
export {
  onAppEvent,
  onAppLaunch,
  onAppShow,
  onBackPress,
  onBarButtonTap,
  onHide,
  onLoad,
  onShow,
  onUnload,
} from './hooks'
export { hideAllMasks } from './mask'
export * from './navigation'
export { default as PageStack } from './PageStack.vue'
export { setTabBadge } from './pageTable'
export { prefetchViews, prerenderTab } from './prefetch'
export * from './routes'
export { getPages, goBack, setUpPages } from './stack'
export { holdTaps, holdTapsForAmount } from './tapShield'
export type * from './types'
export { usePageContext } from './usePageContext'
