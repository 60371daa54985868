import { reactive } from 'vue'
import { showMessage } from '@/common/feedback'
import { isPassword } from '@/common/validators'
import type { Actions } from '@/composables/useAction'
import { usePageContext } from '@/platform'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'

export interface DownshelfResult {
  msg: string
  /** A text for each record that failed: its goods are still on sale. */
  failDataList: string[]
}

interface Options {
  /** Reloads what the page shows. */
  reload: () => unknown
  onSuccess?: (result: DownshelfResult) => void
}

/** Takes goods off sale on their platform, after the user has entered the login password. For `DownshelfGoodsPopup`. */
export function useDownshelf(
  { refuseIfBusy, runAction }: Actions,
  platform: Id,
  { reload, onSuccess }: Options,
) {
  const page = usePageContext()

  /** For a user who has closed the sheet, which would show the result. */
  const showResult = ({ msg, failDataList: { length } }: DownshelfResult) =>
    showMessage(length ? `${length}个商品未能下架，请到上传记录查看` : msg)

  const sheet = reactive({
    show: false,
    ids: [] as Id[],
    result: undefined as DownshelfResult | undefined,
    open(ids: Id[]): void {
      if (!refuseIfBusy()) Object.assign(sheet, { show: true, ids, result: undefined })
    },
    confirm: (password: string): Promise<void> =>
      runAction({
        validate: () => (isPassword(password) ? '' : '密码格式不正确！'),
        send: () =>
          $api.upload.downshelfGoods({ pt_id: platform, user_password: password, ids: sheet.ids.join(',') }),
        reload,
        onSuccess({ data, msg }) {
          const result = { msg, failDataList: data.failDataList }
          sheet.result = result
          onSuccess?.(result)
          if (!page.isOpen || !sheet.show) showResult(result)
        },
      }),
  })
  return sheet
}
