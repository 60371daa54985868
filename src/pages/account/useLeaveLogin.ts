import { showMessage } from '@/common/feedback'
import { usePage } from '@/composables/usePage'
import { systemAlert } from '@/platform'
import { $user } from '@/project/user'

const title = '温馨提示'
const button = '确认'

/** The login ends at once, whether or not the user answers. Who has left the page is told by a toast. */
export function useLeaveLogin() {
  const page = usePage()

  async function leave(content: string, isAnswered: () => Promise<boolean>): Promise<void> {
    void $user.logout()
    if (!page.isOpen) showMessage(content)
    else if (await isAnswered()) page.close({ pages: Infinity })
  }

  return {
    leaveLogin: (content: string) =>
      leave(content, async () => (await page.alert({ title, content, confirmText: button })) === 'confirm'),
    /** Tells it in the phone's own dialog, which the back key answers too. */
    leaveLoginWithAlert: (content: string) =>
      leave(content, () => systemAlert({ title, content, button }).then(() => true)),
  }
}
