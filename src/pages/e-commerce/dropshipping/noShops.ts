import type { Dialog } from '@/common/dialog'
import { platformTitle } from '@/project/platformHelper'
import type { Id } from '@/project/records/common'

export const noShopsDialog = (platform: Id): Dialog => ({
  title: '代发提示',
  content: `您当前还未绑定任何${platformTitle(platform)}店铺，请先到平台网页端进行店铺绑定,绑定后才可以使用代发功能！`,
})
