import { onBeforeMount, onScopeDispose, reactive } from 'vue'
import { type RequestError, toRequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { pageState } from '@/common/pageState'
import { usePageContext } from '@/platform'
import { joinPage, type Page } from './usePage'

export interface LoadOptions<Data> {
  /** Whether the page has what the load needs (an id, a hand-over). If not, nothing is asked: data-error state. */
  needs?: () => unknown
  /** The page status that an answer means, such as its count of rows: 1 unless the page says otherwise. */
  pageStatus?: (data: Data) => number
  /** Runs after each answer that counts, when `data` and the page status are set. */
  onSuccess?: (data: Data) => void
  /** Runs after each failure that counts, when the page status is set and the error shows. */
  onError?: (error: RequestError) => void
  /** The failures that the page tells in its own way, in place of the error toast. */
  silent?: (error: RequestError) => boolean
  /** false: it waits for the first `reload`. */
  immediate?: boolean
  /** false: `reload` shows no loading mask. */
  mask?: boolean
}

export interface MaskOption {
  mask?: boolean
}

export interface Load<Data> {
  /** The newest answer; the page may change it. Missing before the first one and while a failure panel shows. */
  data: Data | undefined
  readonly loading: boolean
  /** Loads behind the mask; a failure shows the failure panel. Never rejects. */
  reload(options?: MaskOption): Promise<void>
  /** Loads quietly; after a failure what is shown stays, and a toast tells. Never rejects. */
  refresh(options?: MaskOption): Promise<void>
}

/**
 * The record of a page, the twin of `usePagedList`: it loads when the page opens, and keeps the mask, the page status
 * and the error toast. Only the newest load counts, and none once the page has closed: so `load` only asks and
 * answers, and what changes the page belongs in `loaded`. Several calls are joined inside it, with `Promise.all`.
 * An answer of null is the data-error state. With `page` null the page status is left alone.
 */
export function useLoad<Data>(
  page: Pick<Page, 'pageStatus'> | null,
  load: () => Promise<Data | null | undefined>,
  options: LoadOptions<Data> = {},
): Load<Data> {
  const { needs = () => true, pageStatus = () => 1, onSuccess, onError, immediate = true } = options
  const context = usePageContext()
  let newest = 0
  let masked = false

  const state = reactive({
    data: undefined,
    loading: false,
    reload: ({ mask = options.mask ?? true }: MaskOption = {}) => run(mask, false),
    refresh: ({ mask = false }: MaskOption = {}) => run(mask, true),
  }) as Load<Data> & { loading: boolean }

  function show(data: Data | undefined, pageStatus: number): void {
    state.data = data
    if (page) page.pageStatus = pageStatus
  }

  function finish(): void {
    if (masked) context.hideLoading()
    masked = state.loading = false
  }

  async function run(mask: boolean, keeps: boolean): Promise<void> {
    if (!context.isOpen.value) return
    const turn = ++newest
    const counts = () => turn === newest && context.isOpen.value
    let stays = keeps && state.data !== undefined
    state.loading = true
    try {
      const asks = needs()
      if (asks && mask) {
        masked = true
        context.showLoading()
      }
      const data = asks ? await load() : undefined
      if (!counts()) return
      finish()
      if (data === undefined || data === null) return show(undefined, pageState.dataError)
      // From here on a fault leaves half a page.
      stays = false
      show(data, pageStatus(data))
      onSuccess?.(state.data!)
    } catch (thrown) {
      const error = toRequestError(thrown)
      if (!counts()) return
      finish()
      if (!stays) show(undefined, error.status)
      if (!options.silent?.(error)) showError(error.msg)
      onError?.(error)
    }
  }

  if (page) joinPage(page, { reload: () => newest && state.reload() })
  if (immediate) onBeforeMount(() => newest || state.reload())
  onScopeDispose(() => {
    newest++
    finish()
  })

  return state
}
