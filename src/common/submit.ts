import { ref, type Ref } from 'vue'
import { onUnload } from '@/platform'
import type { RequestError } from '@/project/api/http'
import { hideLoading, showError, showLoading, showMessage } from './feedback'

interface SubmitOptions<Input extends unknown[], Reply> {
  /** Stands on the loading mask. */
  title?: string
  /** What keeps the form from being sent, '' when nothing does. */
  fault?: () => string
  send: (...input: Input) => Promise<Reply>
  accepted: (reply: Reply) => void
  /** The server's answer is not the end yet: the owner calls `release`. The mask stays until then or goes now. */
  goesOn?: 'masked' | 'unmasked'
}

interface Submit<Input extends unknown[]> {
  /** False while a request is under way. */
  allowUseSubmit: Readonly<Ref<boolean>>
  submit: (...input: Input) => Promise<void>
  release: () => void
}

/** Sends a page's form, once at a time. What the user typed stays when the server refuses. */
export function useSubmit<Input extends unknown[], Reply>(
  options: SubmitOptions<Input, Reply>,
): Submit<Input> {
  const { title, fault, send, accepted, goesOn } = options
  const allowUseSubmit = ref(true)

  // The back key works behind the mask. It goes with its page, and a late answer leaves the next page's mask alone.
  let left = false
  onUnload(() => {
    if (!allowUseSubmit.value) hideLoading()
    left = true
  })
  const unmask = (): void => void (left || hideLoading())

  function release(): void {
    unmask()
    allowUseSubmit.value = true
  }

  async function submit(...input: Input): Promise<void> {
    if (!allowUseSubmit.value) return
    const text = fault?.()
    if (text) return showMessage(text)
    allowUseSubmit.value = false
    showLoading(title)
    let reply: Reply
    try {
      reply = await send(...input)
    } catch (error) {
      release()
      return showError((error as RequestError).msg)
    }
    if (!goesOn) release()
    else if (goesOn === 'unmasked') unmask()
    accepted(reply)
  }

  return { allowUseSubmit, submit, release }
}
