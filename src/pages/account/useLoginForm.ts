import { watch, type Ref } from 'vue'
import { rechargePay } from '@/app/rechargePay'
import { showError, showSuccess } from '@/common/feedback'
import { useSubmit } from '@/composables/useSubmit'
import { onAppEvent, usePageContext, type PageContext } from '@/platform'
import type { ApiReply } from '@/project/api/http'
import type { AccountResult } from '@/project/appEvents'
import { $user } from '@/project/user'

interface LoginFormOptions {
  loadingText: string
  validate: () => string
  send: () => Promise<ApiReply<{ token: string }>>
  /** Whether the loading mask stays until the account has been loaded; by default it does. */
  masksAccount?: boolean
  /** Called when the server has accepted the login. The user's account is still being loaded. */
  onSuccess?: () => void
  /** Called when the account has been loaded too. By default the page closes. */
  onLoggedIn?: () => void
}

interface LoginForm {
  /** False while a login of this page is under way. */
  submitBtnUserEnabled: Readonly<Ref<boolean>>
  submit: () => Promise<void>
}

/** Returns to the page that has opened the login. If the user was about to top up the wallet, that continues. */
function closeAfterLogin(page: PageContext): void {
  page.close({ animation: 'slide-up' })
  showSuccess('登录成功！')
  setTimeout(() => void rechargePay(), 500)
}

/** The form of a page that logs the user in: sends it, then waits until the account has been loaded. */
export function useLoginForm(options: LoginFormOptions): LoginForm {
  const page = usePageContext()
  const { masksAccount = true, onSuccess, onLoggedIn = () => closeAfterLogin(page), ...form } = options
  const { allowUseSubmit, submit, release } = useSubmit({
    ...form,
    once: true,
    onSuccess({ data }) {
      void $user.login(data.token)
      if (masksAccount) page.showLoading(form.loadingText)
      onSuccess?.()
    },
  })

  /** The outcome of a login that ended while another page covered this one. */
  let pendingOutcome: AccountResult | undefined

  function finish({ result, msg }: AccountResult): void {
    pendingOutcome = undefined
    if (!allowUseSubmit.value) page.hideLoading()
    release()
    if (result === 1) onLoggedIn()
    else showError(msg)
  }

  /** Every login page gets this event. Only the one on top reacts, or later the covered one that had sent the login. */
  function loginStatusUpdateCallBack(outcome: AccountResult): void {
    if (page.isTop) finish(outcome)
    else if (!allowUseSubmit.value) pendingOutcome = outcome
  }
  onAppEvent('loginStatusUpdate_login', loginStatusUpdateCallBack)
  watch(
    () => page.isTop,
    (isTop) => isTop && pendingOutcome && finish(pendingOutcome),
  )

  return { submitBtnUserEnabled: allowUseSubmit, submit }
}
