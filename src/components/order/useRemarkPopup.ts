import { useAction } from '@/composables/useAction'
import { useSheet } from '@/platform'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'

const load = () => import('./SubmitOrderRemarkPopup.vue')

/** The dialog for an order's remark. Both functions return the new text, or undefined when the user cancels. */
export function useRemarkPopup() {
  const openSheet = useSheet()
  const { runAction } = useAction()

  /** For an order that isn't created yet: sends nothing. */
  const enterRemark = (text: string, texts?: { title: string; placeholder: string }) =>
    openSheet<string>(load, (answer) => ({ text, ...texts, onConfirm: answer }))

  /** Saves the remark on the server and in `order`. If that fails, the dialog stays open with the text. */
  const editOrderRemark = (order: { id: Id; remark?: string }) =>
    openSheet<string>(load, (answer) => ({
      text: order.remark,
      onConfirm: (remark: string) =>
        runAction({
          send: () => $api.order.updateOrderRemark({ order_id: order.id, remark }),
          onSuccess: () => answer((order.remark = remark)),
        }),
    }))

  return { enterRemark, editOrderRemark }
}
