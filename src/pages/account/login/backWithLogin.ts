import { showSuccess } from '@/common/feedback'
import { system } from '@/common/system'
import { goBack } from '@/platform'

/** To the page that asked for the login. A top-up that waited for it goes on. */
export function backWithLogin(): void {
  goBack(1, 'slide-up')
  showSuccess('登录成功！')
  setTimeout(() => void system.rechargePay(), 500)
}
