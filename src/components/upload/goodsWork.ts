/**
 * Work on goods that continues after its page has closed: listing them in shops, saving them. It belongs to the goods,
 * and their next page shows it. A failure that nobody has seen waits for that page.
 */
import { onScopeDispose, watch } from 'vue'
import { openDialog } from '@/common/dialog'
import { asLink, onUnload, openPage, quietMoment, usePageContext } from '@/platform'
import type { Id } from '@/project/records/common'
import { $user } from '@/project/user'

interface WorkKind<Work> {
  create(): Work
  isRunning(work: Work): boolean
  /** What the next page still needs of work that has ended, once the user knows how. */
  remainder?(work: Work): Work | undefined
}

interface GoodsName {
  goods_title: string
  goods_sn: string
}

interface Entry<Work> {
  key: string
  work: Work
  /** How many open pages show the work: none after the user has left. */
  pages: number
  /** The user has left while it was running. So the next page has to show it, with what was typed. */
  isPending: boolean
}

export function createGoodsWork<Work>({ create, isRunning, remainder }: WorkKind<Work>) {
  const entries = new Set<Entry<Work>>()

  /**
   * For the setup of a page. `goods` are the ids by which the next page finds the work. With `createsGoods` each page
   * creates others, so it finds only what has failed.
   */
  return function useGoodsWork(goods: Id[], createsGoods = false) {
    const key = [$user.accountId(), ...goods].join()
    const isFound = (entry: Entry<Work>) =>
      entry.key === key && !(createsGoods && (entry.pages > 0 || isRunning(entry.work)))
    const latest = [...entries].reverse().find(isFound)
    const entry = latest ?? { key, work: create(), pages: 0, isPending: false }
    const { work } = entry
    const isSameAccount = $user.sameAccount()
    entries.add(entry)
    entry.pages += 1

    function forget(): void {
      const rest = remainder?.(work)
      if (rest) entry.work = rest
      else entries.delete(entry)
    }

    let isOpen = true
    function leave(): void {
      if (!isOpen) return
      isOpen = false
      entry.pages -= 1
      if (entry.pages > 0) return
      if (isRunning(work)) entry.isPending = true
      else if (!entry.isPending) forget()
    }
    // The component is disposed only after the closing animation, which may be too late for the next page.
    onUnload(leave)
    onScopeDispose(leave)

    const page = usePageContext()
    watch(
      () => isRunning(work),
      (runs) => {
        // The login may have expired meanwhile. Its page opens above the form, which keeps its entries.
        if (!runs && page.isTop) $user.checkLogin()
      },
    )

    return {
      work,
      isShown: (): boolean => entry.pages > 0,
      /** Call it when the page has a form with what was typed, or when the user doesn't want one. */
      takeOver(): void {
        entry.isPending = false
      },
      /** Call it when the work has ended. What has failed is kept until a page has taken it over. */
      end(hasSucceeded: boolean): void {
        if (!hasSucceeded) return
        entry.isPending = false
        if (entry.pages === 0) forget()
      },
      /** Tells a user who has left the page what has failed. Unlike toasts, such dialogs don't cover each other. */
      async report(title: string, { goods_title, goods_sn }: GoodsName, results: string[]): Promise<void> {
        await quietMoment()
        if (entry.pages > 0) return
        const content = [`${goods_title}（货号：${goods_sn}）`, ...results].join('\n')
        const buttons = isSameAccount()
          ? { cancelText: '知道了', confirmText: '查看' }
          : { showCancel: false, confirmText: '知道了' }
        if ((await openDialog({ title, content, ...buttons })) !== 'confirm' || !isSameAccount()) return
        // Of several new goods, the page finds the latest.
        if (entries.delete(entry)) entries.add(entry)
        openPage(asLink(page.address))
      },
    }
  }
}
