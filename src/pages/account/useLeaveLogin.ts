import { showMessage } from '@/common/feedback'
import { usePage } from '@/composables/usePage'
import { systemAlert } from '@/platform'
import { $user } from '@/project/user'

const title = '温馨提示'
const button = '确认'

/** Logs the user out at once and says why: in a dialog or, if the page has already closed, in a toast. */
export function useLeaveLogin() {
  const page = usePage()

  /** `showDialog` returns whether the user has confirmed. Then all pages above the tab are closed. */
  async function logOut(content: string, showDialog: () => Promise<boolean>): Promise<void> {
    void $user.logout()
    if (!page.isOpen) showMessage(content)
    else if (await showDialog()) page.close({ pages: Infinity })
  }

  return {
    leaveLogin: (content: string) =>
      logOut(content, async () => (await page.alert({ title, content, confirmText: button })) === 'confirm'),
    /** The same with the phone's own dialog, which the back key confirms too. */
    leaveLoginWithAlert: (content: string) =>
      logOut(content, () => systemAlert({ title, content, button }).then(() => true)),
  }
}
