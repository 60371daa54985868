import { reactive } from 'vue'
import { showMessage } from '@/common/feedback'
import type { Actions } from '@/composables/useAction'
import { usePageContext } from '@/platform'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'

export interface DownshelfResult {
  msg: string
  /** One text for each record whose goods are still on sale. */
  failDataList: string[]
}

const SHORTEST_PASSWORD = 6

interface Options {
  /** Loads again what the page shows of the goods. */
  reload: () => unknown
  done?: (result: DownshelfResult) => void
}

/** Takes platform goods off sale, behind the login password. `DownshelfGoodsPopup` draws it. */
export function useDownshelf({ busy, runAction }: Actions, platform: Id, { reload, done }: Options) {
  const { isOpen } = usePageContext()

  /** For a user who has left, and does not see the sheet's list of what is still on sale. */
  const tellResult = ({ msg, failDataList: { length } }: DownshelfResult) =>
    showMessage(length ? `${length}个商品未能下架，请到上传记录查看` : msg)

  const sheet = reactive({
    show: false,
    ids: [] as Id[],
    result: undefined as DownshelfResult | undefined,
    open(ids: Id[]): void {
      if (!busy.value) Object.assign(sheet, { show: true, ids, result: undefined })
    },
    confirm: (password: string): Promise<void> =>
      runAction({
        validate: () => (password.length < SHORTEST_PASSWORD ? '密码格式不正确！' : ''),
        send: () =>
          $api.upload.downshelfGoods({ pt_id: platform, user_password: password, ids: sheet.ids.join(',') }),
        reload,
        onSuccess({ data, msg }) {
          const result = { msg, failDataList: data.failDataList }
          sheet.result = result
          done?.(result)
          if (!isOpen.value || !sheet.show) tellResult(result)
        },
      }),
  })
  return sheet
}
