import { useAction } from '@/composables/useAction'
import { useSheet } from '@/platform'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'

const load = () => import('./SubmitOrderRemarkPopup.vue')

/** The dialog for an order's remark. Both ways answer the new text, or nothing when the user backs out. */
export function useRemarkPopup() {
  const openSheet = useSheet()
  const { runAction } = useAction()

  /** For an order that is still to be created: nothing is sent. */
  const enterRemark = (text: string, texts?: { title: string; placeholder: string }) =>
    openSheet<string>(load, (answer) => ({ text, ...texts, onConfirm: answer }))

  /** Saves it on the server and writes it into the order. After a refusal the dialog stays, with the text. */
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
