import { onBeforeMount, onScopeDispose, reactive } from 'vue'
import { type RequestError, toRequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { pageState } from '@/common/pageState'
import { usePageContext } from '@/platform'
import { joinPage, type Page } from './usePage'

export interface LoadOptions<Data> {
  /** Returns something falsy if the page lacks what the load needs, such as an id. Then nothing is requested: data error. */
  needs?: () => unknown
  /** The page status that belongs to the data, such as its count of rows. By default 1. */
  pageStatus?: (data: Data) => number
  /** Called after each successful load, when `data` and the page status are set. */
  onSuccess?: (data: Data) => void
  /** Called after each failed load, when the page status is set and the error toast shows. */
  onError?: (error: RequestError) => void
  /** Returns true for errors that shall not show the error toast. */
  silent?: (error: RequestError) => boolean
  /** false: loads at the first `reload`, not when the page opens. */
  immediate?: boolean
  /** false: `reload` shows no loading mask. */
  mask?: boolean
}

export interface MaskOption {
  mask?: boolean
}

export interface Load<Data> {
  /** The newest data, which the page may change. Undefined before the first reply and after a failed `reload`. */
  data: Data | undefined
  readonly loading: boolean
  /** Loads behind the mask. A failure replaces the content by the failure panel. Never rejects. */
  reload(options?: MaskOption): Promise<void>
  /** Loads without a mask. A failure keeps the content and shows a toast. Never rejects. */
  refresh(options?: MaskOption): Promise<void>
}

/**
 * Loads the record of a page when it opens. Mask, page status and error toast are taken care of. Replies to an older load
 * or to a closed page are dropped, so change the page in `onSuccess`, not in `load`. If `load` returns null, the page
 * status becomes "data error". With `page` null, no page status changes. For the rows of a list take `usePagedList`.
 */
export function useLoad<Data>(
  page: Pick<Page, 'pageStatus'> | null,
  load: () => Promise<Data | null | undefined>,
  options: LoadOptions<Data> = {},
): Load<Data> {
  const { needs = () => true, pageStatus = () => 1, onSuccess, onError, immediate = true } = options
  const context = usePageContext()
  let newestLoad = 0
  let isMasked = false

  const state = reactive({
    data: undefined,
    loading: false,
    reload: ({ mask = options.mask ?? true }: MaskOption = {}) => start(mask, false),
    refresh: ({ mask = false }: MaskOption = {}) => start(mask, true),
  }) as Load<Data> & { loading: boolean }

  function show(data: Data | undefined, status: number): void {
    state.data = data
    if (page) page.pageStatus = status
  }

  function finish(): void {
    if (isMasked) context.hideLoading()
    isMasked = state.loading = false
  }

  async function start(mask: boolean, isRefresh: boolean): Promise<void> {
    if (!context.isOpen) return
    const thisLoad = ++newestLoad
    const isLatest = () => thisLoad === newestLoad && context.isOpen
    let keepsData = isRefresh && state.data !== undefined
    state.loading = true
    try {
      const canLoad = needs()
      if (canLoad && mask) {
        isMasked = true
        context.showLoading()
      }
      const data = canLoad ? await load() : undefined
      if (!isLatest()) return
      finish()
      if (data === undefined || data === null) return show(undefined, pageState.dataError)
      // If one of these callbacks throws, the page is half changed, so the failure panel has to replace it.
      keepsData = false
      show(data, pageStatus(data))
      onSuccess?.(state.data!)
    } catch (thrown) {
      const error = toRequestError(thrown)
      if (!isLatest()) return
      finish()
      if (!keepsData) show(undefined, error.status)
      if (!options.silent?.(error)) showError(error.msg)
      onError?.(error)
    }
  }

  if (page) joinPage(page, { reload: () => newestLoad && state.reload() })
  if (immediate) onBeforeMount(() => newestLoad || state.reload())
  onScopeDispose(() => {
    newestLoad++
    finish()
  })

  return state
}
