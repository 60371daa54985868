/**
 * Work on goods that continues after its page has closed: listing them in shops, saving them. It belongs to the goods,
 * and their next page shows it, with the form that was sent. A failure that nobody has seen waits for that page.
 */
import { onScopeDispose, watch } from 'vue'
import { onUnload, usePageContext } from '@/platform'
import type { Id } from '@/project/records/common'
import { $user } from '@/project/user'

interface WorkKind<Work> {
  /** Called for a page that doesn't continue earlier work. `earlier` is the last one if it `isNeededLater`. */
  create(earlier?: Work): Work
  isRunning(work: Work): boolean
  isNeededLater?(work: Work): boolean
}

interface Entry<Work, Form> {
  work: Work
  form?: Form
  /** How many open pages show the work: none after the user has left. */
  pages: number
}

export function createGoodsWork<Work, Form>({ create, isRunning, isNeededLater }: WorkKind<Work>) {
  const entries = new Map<string, Entry<Work, Form>>()
  const keyOf = (goods: Id[] = []): string => [$user.accountId(), ...goods].join()

  /** The work that the next page of these goods has to show: it is running, or its end was seen by nobody. */
  function pending(goods?: Id[]): Entry<Work, Form> | undefined {
    const entry = entries.get(keyOf(goods))
    return entry && (isRunning(entry.work) || (entry.pages === 0 && entry.form)) ? entry : undefined
  }

  function forget(key: string, entry: Entry<Work, Form>): void {
    entry.form = undefined
    if (entries.get(key) === entry && !isNeededLater?.(entry.work)) entries.delete(key)
  }

  return {
    /** The form with which a new page has to continue, if any. */
    pendingForm: (goods?: Id[]): Form | undefined => pending(goods)?.form,

    /** For the setup of a page. `goods` are the ids by which the next page finds the work; new goods have none. */
    use(goods: Id[] | undefined, form: Form) {
      const key = keyOf(goods)
      const earlier = pending(goods)
      const entry = earlier ?? { work: create(entries.get(key)?.work), pages: 0 }
      if (goods) entries.set(key, entry)
      entry.form = form
      entry.pages += 1

      let isOpen = true
      function leave(): void {
        if (!isOpen) return
        isOpen = false
        entry.pages -= 1
        if (entry.pages === 0 && !isRunning(entry.work)) forget(key, entry)
      }
      // The component is disposed only after the closing animation, which may be too late for the next page.
      onUnload(leave)
      onScopeDispose(leave)

      const page = usePageContext()
      watch(
        () => isRunning(entry.work),
        (runs) => {
          // The login may have expired meanwhile. Its page opens above the form, which keeps its entries.
          if (!runs && page.isTop) $user.checkLogin()
        },
      )

      return {
        work: entry.work,
        /** The page continues earlier work, and has to show it from the start. */
        isContinued: earlier !== undefined,
        isShown: (): boolean => entry.pages > 0,
        /** Call it when the work has ended. What has failed is kept until a page has shown it. */
        end(hasSucceeded: boolean): void {
          if (entry.pages === 0 && hasSucceeded) forget(key, entry)
        },
      }
    },
  }
}
