import { watch, type Ref } from 'vue'
import { system } from '@/app/system'
import { showError, showSuccess } from '@/common/feedback'
import { useSubmit } from '@/composables/useAction'
import { onAppEvent, usePageContext, type PageContext } from '@/platform'
import type { ApiReply } from '@/project/api/http'
import { $user } from '@/project/user'

interface LoginOutcome {
  result: number
  msg: string
}

interface LoginFormOptions {
  loadingText: string
  validate: () => string
  send: () => Promise<ApiReply<{ token: string }>>
  /** Whether the mask stays while the account loads. */
  goesOn?: 'masked' | 'unmasked'
  /** The server has let the user in; the account is still to be loaded. */
  onSuccess?: () => void
  /** The user is logged in. */
  onLoggedIn?: () => void
}

interface LoginForm {
  /** False until the login that this page began has ended. */
  submitBtnUserEnabled: Readonly<Ref<boolean>>
  submit: () => Promise<void>
}

/** To the page that asked for the login. A top-up that waited for it goes on. */
function backWithLogin(page: PageContext): void {
  page.close({ animation: 'slide-up' })
  showSuccess('登录成功！')
  setTimeout(() => void system.rechargePay(), 500)
}

/** A page that logs the user in: it sends its form and waits for the account. */
export function useLoginForm(options: LoginFormOptions): LoginForm {
  const page = usePageContext()
  const { isTop } = page
  const { goesOn = 'masked', onSuccess, onLoggedIn = () => backWithLogin(page), ...form } = options
  const { allowUseSubmit, submit, release } = useSubmit({
    ...form,
    goesOn,
    onSuccess({ data }) {
      void $user.login(data.token)
      onSuccess?.()
    },
  })

  /** Came while another page covered this one. */
  let kept: LoginOutcome | undefined

  function finish({ result, msg }: LoginOutcome): void {
    kept = undefined
    release()
    if (result === 1) onLoggedIn()
    else showError(msg)
  }

  /** The page on top alone answers a login, but one that a covered page has begun still ends there. */
  function loginStatusUpdateCallBack(outcome: LoginOutcome): void {
    if (isTop.value) finish(outcome)
    else if (!allowUseSubmit.value) kept = outcome
  }
  onAppEvent('loginStatusUpdate_login', loginStatusUpdateCallBack)
  watch(isTop, (top) => top && kept && finish(kept))

  return { submitBtnUserEnabled: allowUseSubmit, submit }
}
