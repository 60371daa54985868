import { showModal } from '@/common/common'
import { getPages, goBack, systemAlert } from '@/platform'
import { $user } from '@/project/user'

const title = '温馨提示'
const button = '确认'

const toFirstPage = (): void => goBack(getPages().length - 1)

// The login ends at once, whether or not the user answers.

export function leaveLogin(content: string): void {
  void $user.logout()
  showModal({ title, content, showCancel: false, confirmText: button, success: toFirstPage })
}

/** Tells it in the phone's own dialog, which the back key answers too. */
export function leaveLoginWithAlert(content: string): void {
  void $user.logout()
  void systemAlert({ title, content, button }).then(toFirstPage)
}
