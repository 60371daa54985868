import { showMessage } from '@/common/feedback'
import { pageState } from '@/common/pageState'
import { type Page } from '@/composables/usePage'
import { $user } from '@/project/user'

export const isActivated = (): boolean => $user.getUser()?.isActivatedAccount !== 0

/** Recharging and withdrawing need an activated account. Otherwise the page shows the "no permission" panel. */
export function checkActivated(page: Pick<Page, 'pageStatus'>): boolean {
  const allowed = isActivated()
  page.pageStatus = allowed ? 1 : pageState.noRight
  if (!allowed) showMessage('账号还未激活！')
  return allowed
}
