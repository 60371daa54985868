import { showSuccess } from '@/common/feedback'
import type { Page } from '@/common/mixin'
import type { Actions } from '@/common/submit'

interface AskedAction {
  title: string
  content: string
  send: () => Promise<unknown>
  /** The success toast. */
  done: string
}

/** For actions on a row that ask first, tell of their success and then have the list brought up to date. */
export const askedActions =
  (page: Pick<Page, 'confirm'>, { busy, run }: Actions, changed: () => void) =>
  async ({ title, content, send, done }: AskedAction): Promise<void> => {
    if (busy.value || (await page.confirm({ title, content })) !== 'confirm') return
    await run({
      send,
      accepted() {
        showSuccess(done)
        changed()
      },
    })
  }
