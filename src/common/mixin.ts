import { computed, onScopeDispose, reactive, ref } from 'vue'
import { appEvents, goBack, usePageContext, type Measures } from '@/platform'
import { $user } from '@/project/user'
import { config, type ProjectInfo } from './config'
import { color } from './theme'

export type PageCode =
  'success' | 'nodata' | 'nologin' | 'data_err' | 'developing' | 'power_err' | 'network_err' | 'system_err'

/** Page states that are no count of rows. */
export const pageState = { noLogin: -1, noData: 0, dataError: -2, developing: -999, noRight: -1001 } as const

const words: Record<number, PageCode> = {
  [pageState.noData]: 'nodata',
  [pageState.noLogin]: 'nologin',
  [pageState.dataError]: 'data_err',
  [pageState.developing]: 'developing',
  [pageState.noRight]: 'power_err',
}

/** The empty-state word of a page status: a count of rows, a state of the page or the `status` of a failed call. */
export function toPageCode(status: number): PageCode {
  if (status >= 1) return 'success'
  if (status <= -10000) return 'network_err'
  return words[status] ?? 'system_err'
}

export interface PageOptions {
  /** Loads the page's data: the button of the empty state calls it, and so may the page. */
  reloadDatas?: () => unknown
  /** A component inside a page that keeps a page status of its own; it does not speak for the page. */
  own?: boolean
}

export interface Page {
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

/** What nearly every page shares: its status, the measures that its layout needs, and the empty state's button. */
export function usePage(options: PageOptions = {}): Page {
  const appProjectInfo = config.getProjectInfo().data
  const context = usePageContext()
  const measures = context.measures()
  const pageStatus = ref(1)

  const leaving: (() => void)[] = []
  onScopeDispose(() => leaving.forEach((off) => off()))

  const reloadDatas = (): void => void options.reloadDatas?.()

  let awaitingLogin = false
  /** The login panel stays until the page has loaded again, so the next login loads it. */
  function reloadAfterLogin(): void {
    if (awaitingLogin) return
    awaitingLogin = true
    const off = appEvents.on<{ result: number }>('loginStatusUpdate_login', ({ result }) => {
      if (result !== 1) return
      off()
      awaitingLogin = false
      if (pageStatus.value === pageState.noLogin) reloadDatas()
    })
    leaving.push(off)
  }

  function clickPageStatusBtnHandler(): void {
    if (pageStatus.value === pageState.noLogin && $user.loginStatus() !== 1) {
      reloadAfterLogin()
      $user.goLogin()
    } else if (pageStatus.value === pageState.noRight) {
      leaving.push(appEvents.once('userAccountInfoUpdate', reloadDatas))
      $user.reloadUserAccountInfo()
    } else {
      reloadDatas()
    }
  }

  // What the phone asks a page for when it is shared: a card that always opens the start page.
  if (!options.own) {
    const { title, logo_url: imageUrl } = appProjectInfo
    context.expose({ shareMessage: () => ({ title, imageUrl, path: '/pages/index/index' }) })
  }

  return reactive({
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
    clickBackHandler: () => goBack(),
    clickPageStatusBtnHandler,
  })
}
