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
  /** What the button of the empty state calls. Without it, the page's loads and lists that have begun reload. */
  reloadDatas?: () => void
  /** A component inside a page that keeps a page status of its own; it does not speak for the page. */
  own?: boolean
}

type Moves = 'query' | 'emit' | 'close' | 'replace' | 'showLoading' | 'hideLoading'

/** Whatever opens, closes or masks something does nothing once the page has closed: a late reply needs no check. */
export interface Page<At = Link> extends Pick<PageContext<At>, Moves> {
  readonly isOpen: boolean
  readonly isTop: boolean
  /** Asks when the page is on top and its earlier dialogs are answered. */
  confirm(dialog: Dialog): Promise<DialogResult>
  /** A dialog with one button. */
  alert(dialog: Omit<Dialog, 'showCancel' | 'cancelText' | 'cancelColor'>): Promise<DialogResult>
  /** Closes, and tells 200 ms later (an answer, an app event). It tells also when the page had closed already. */
  closeThen(tell: () => void): void
  readonly navigateTo: typeof navigateTo

  readonly appProject: number
  readonly appProjectCode: string
  readonly appProjectInfo: ProjectInfo
  readonly appSystemInfo: Measures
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

const TITLE_BAR = 44
/** The page beneath is in sight again when it hears. */
const TELL_MS = 200

export interface PageLoad {
  /** What the page reloads when it names no `reloadDatas`. */
  reload(): unknown
  /** After a login: loads again what a visitor or another account has asked for. */
  followLogin?(): unknown
}

const pageLoads = new WeakMap<object, Set<PageLoad>>()

/** For loads and lists, which reload with their page. */
export function joinPage(page: object, load: PageLoad): void {
  pageLoads.get(page)?.add(load)
  onScopeDispose(() => pageLoads.get(page)?.delete(load))
}

/**
 * What nearly every page shares: its status, its dialogs and mask, its way out, and the measures of its layout. With its
 * route named, query and answers are typed.
 */
export function usePage<At extends Route | Link = Link>(options: PageOptions = {}): Page<At> {
  const appProjectInfo = config.getProjectInfo().data
  const context = usePageContext<At>()
  const { query, emit, close, replace, showLoading, hideLoading, isOpen, isTop } = context
  const measures = context.measures()
  const pageStatus = ref(1)

  const loads = new Set<PageLoad>()
  function reloadDatas(): void {
    if (options.reloadDatas) options.reloadDatas()
    else loads.forEach((load) => load.reload())
  }

  /** A covered page waits until it is in front again: the one above may have to load first. */
  function followLogin(): void {
    if (!isTop.value || $user.loginStatus() !== 1) return
    if (pageStatus.value === pageState.noLogin) reloadDatas()
    else loads.forEach((load) => load.followLogin?.())
  }
  onAppEvent('loginStatusUpdate_login', followLogin)
  watch(isTop, followLogin)

  function clickPageStatusBtnHandler(): void {
    if (pageStatus.value === pageState.noLogin && $user.loginStatus() !== 1) $user.goLogin()
    else if (pageStatus.value === pageState.noRight)
      void $user.reloadUserAccountInfo().then(() => isOpen.value && reloadDatas())
    else reloadDatas()
  }

  // What the phone asks a page for when it is shared: a card that always opens the start page.
  if (!options.own) {
    const { title, logo_url: imageUrl } = appProjectInfo
    context.expose({ shareMessage: () => ({ title, imageUrl, path: '/pages/index/index' }) })
  }

  const page = reactive({
    query,
    emit,
    close,
    replace,
    showLoading,
    hideLoading,
    isOpen,
    isTop,
    confirm: (dialog: Dialog) => openDialog(dialog, context),
    alert: (dialog: Dialog) => openDialog({ ...dialog, showCancel: false }, context),
    closeThen(tell: () => void) {
      close()
      setTimeout(tell, TELL_MS)
    },
    navigateTo: (...to: Parameters<typeof navigateTo>) => isOpen.value && navigateTo(...to),
    appProject: config.project(),
    appProjectCode: 'm',
    appProjectInfo,
    appSystemInfo: measures,
    pageStatus,
    pageCode: computed(() => toPageCode(pageStatus.value)),
    screenHeight: measures.windowHeight,
    screenWidth: measures.windowWidth,
    navigateBarHeight: measures.statusBarHeight + TITLE_BAR,
    bottomSafeArea: measures.safeAreaInsets?.bottom ?? 0,
    contentViewHeight: measures.windowHeight - TITLE_BAR,
    mainColor: color.main,
    reloadDatas,
    clickBackHandler: () => close(),
    clickPageStatusBtnHandler,
  }) as Page<At>
  pageLoads.set(page, loads)
  return page
}
