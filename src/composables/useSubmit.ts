import { computed, type Ref } from 'vue'
import type { Call, Form } from './action'
import { useAction } from './useAction'

export interface Submit<Input extends unknown[]> {
  /** False while a request is under way. */
  allowUseSubmit: Readonly<Ref<boolean>>
  submit: (...input: Input) => Promise<void>
  release: () => void
}

/** Sends a page's form, one request at a time. What the user typed stays when the server refuses it. */
export function useSubmit<Reply, Content>(form: Form<Reply, Content>): Submit<[]>
export function useSubmit<Reply, Input extends unknown[]>(form: Call<Reply, Input>): Submit<Input>
export function useSubmit<Reply, Input extends unknown[]>(
  form: Form<Reply, unknown> | Call<Reply, Input>,
): Submit<Input> {
  const { busy, runAction, release } = useAction()
  return {
    allowUseSubmit: computed(() => !busy.value),
    submit: (...input) => runAction(form.content ? form : { ...form, send: () => form.send(...input) }),
    release,
  }
}
