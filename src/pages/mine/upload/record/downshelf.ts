import { reactive } from 'vue'
import type { Actions } from '@/common/submit'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'

export interface DownshelfResult {
  msg: string
  /** One text for each record whose goods are still on sale. */
  failDataList: string[]
}

const SHORTEST_PASSWORD = 6

/** Takes platform goods off sale, behind the login password. `DownshelfGoodsPopup` draws it. */
export function useDownshelf({ busy, run }: Actions, platform: Id, done: (result: DownshelfResult) => void) {
  const sheet = reactive({
    show: false,
    ids: [] as Id[],
    result: undefined as DownshelfResult | undefined,
    open(ids: Id[]): void {
      if (!busy.value) Object.assign(sheet, { show: true, ids, result: undefined })
    },
    confirm: (password: string): Promise<void> =>
      run({
        fault: () => (password.length < SHORTEST_PASSWORD ? '密码格式不正确！' : ''),
        send: () =>
          $api.upload.downshelfGoods({ pt_id: platform, user_password: password, ids: sheet.ids.join(',') }),
        accepted({ data, msg }) {
          sheet.result = { msg, failDataList: data.failDataList }
          done(sheet.result)
        },
      }),
  })
  return sheet
}
