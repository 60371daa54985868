import { computed, onScopeDispose, reactive, ref, watch } from 'vue'
import { config, type ProjectInfo } from '@/common/config'
import { openDialog, type Dialog, type DialogResult } from '@/common/dialog'
import { pageState, toPageCode, type PageCode } from '@/common/pageState'
import { color } from '@/common/theme'
import {
  onAppEvent,
  usePageContext,
  type Link,
  type Measures,
  type PageContext,
  type Route,
} from '@/platform'
import { navigateTo } from '@/project/router'
import { $user } from '@/project/user'

export interface PageOptions {
  /** For the failure panel's button and after a login. By default, all loads and lists that were started load again. */
  reloadDatas?: () => void
}

/** The page's context, its status and its dialogs. */
export interface Page<At = Link> extends PageContext<At> {
  /** Opens a dialog as soon as the page is on top and its earlier dialogs are closed. */
  confirm(dialog: Dialog): Promise<DialogResult>
  /** A dialog with one button. */
  alert(dialog: Omit<Dialog, 'showCancel' | 'cancelText' | 'cancelColor'>): Promise<DialogResult>
  /** Closes the page and calls back after the closing animation, also when the page was closed already. */
  closeThen(callback: () => void): void
  readonly navigateTo: typeof navigateTo

  readonly appProject: number
  readonly appProjectCode: string
  readonly appProjectInfo: ProjectInfo
  readonly appSystemInfo: Measures
  /** A count of rows, one of `pageState`, or the `status` of a failed call. */
  pageStatus: number
  readonly pageCode: PageCode
  readonly screenHeight: number
  readonly screenWidth: number
  readonly navigateBarHeight: number
  readonly bottomSafeArea: number
  readonly contentViewHeight: number
  readonly mainColor: string
  reloadDatas(): void
  clickBackHandler(): void
  clickPageStatusBtnHandler(): void
}

const TITLE_BAR_HEIGHT = 44
/** Wait for the closing animation, so that the page below is visible when it reacts. */
const CLOSING_MS = 200

export interface PageLoad {
  reload(): unknown
  /** Called after a login: loads again if the rows were requested without one or for another account. */
  followLogin?(): unknown
}

const pageLoads = new WeakMap<object, Set<PageLoad>>()

/** Makes a load or list reload together with its page. */
export function joinPage(page: object, load: PageLoad): void {
  pageLoads.get(page)?.add(load)
  onScopeDispose(() => pageLoads.get(page)?.delete(load))
}

/**
 * The page that calls it, or the page around the component that does: its status, dialogs, mask and title, and how it
 * closes. What opens, closes or masks does nothing once the page has closed, so a late reply needs no check. With its
 * route named, query and answers are typed.
 */
export function usePage<At extends Route | Link = Link>(options: PageOptions = {}): Page<At> {
  const appProjectInfo = config.getProjectInfo().data
  const context = usePageContext<At>()
  const measures = context.measures()
  const pageStatus = ref(1)

  const loads = new Set<PageLoad>()
  function reloadDatas(): void {
    if (options.reloadDatas) options.reloadDatas()
    else loads.forEach((load) => load.reload())
  }

  /** A covered page waits until it is on top again: the page above may have to load first. */
  function followLogin(): void {
    if (!context.isTop || $user.loginStatus() !== 1) return
    if (pageStatus.value === pageState.noLogin) reloadDatas()
    else loads.forEach((load) => load.followLogin?.())
  }
  onAppEvent('loginStatusUpdate_login', followLogin)
  watch(() => context.isTop, followLogin)

  function clickPageStatusBtnHandler(): void {
    if (pageStatus.value === pageState.noLogin && $user.loginStatus() !== 1) $user.goLogin()
    else if (pageStatus.value === pageState.noRight)
      void $user.reloadUserAccountInfo().then(() => context.isOpen && reloadDatas())
    else reloadDatas()
  }

  // For hosts that let users share a page, which Android and iOS don't. The card always opens the start page.
  const { title, logo_url: imageUrl } = appProjectInfo
  context.expose({ shareMessage: () => ({ title, imageUrl, path: '/pages/index/index' }) })

  const members = {
    confirm: (dialog: Dialog) => openDialog(dialog, context),
    alert: (dialog: Dialog) => openDialog({ ...dialog, showCancel: false }, context),
    closeThen(callback: () => void) {
      context.close()
      setTimeout(callback, CLOSING_MS)
    },
    navigateTo: (...to: Parameters<typeof navigateTo>) => context.isOpen && navigateTo(...to),
    appProject: config.project(),
    appProjectCode: 'm',
    appProjectInfo,
    appSystemInfo: measures,
    pageStatus,
    pageCode: computed(() => toPageCode(pageStatus.value)),
    screenHeight: measures.windowHeight,
    screenWidth: measures.windowWidth,
    navigateBarHeight: measures.statusBarHeight + TITLE_BAR_HEIGHT,
    bottomSafeArea: measures.safeAreaInsets?.bottom ?? 0,
    contentViewHeight: measures.windowHeight - TITLE_BAR_HEIGHT,
    mainColor: color.main,
    reloadDatas,
    clickBackHandler: () => context.close(),
    clickPageStatusBtnHandler,
  }
  // Not a spread, which would read `isOpen` once for all.
  const page = reactive(Object.assign(context, members)) as Page<At>
  pageLoads.set(page, loads)
  return page
}
