/*
 * Lets the user create upload tasks for many goods in many shops at once. `open` checks that goods
 * are selected, loads the shops and shows the sheet; `create` then combines the chosen shops with
 * the goods selected at that moment. Both go through `runAction`, and the returned reactive object
 * holds the state that the sheet displays.
 */
import { reactive } from 'vue'
import { showSuccess } from '@/common/feedback'
import type { Actions } from '@/composables/useAction'
import type { Page } from '@/composables/usePage'
import { openPage } from '@/platform'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import { platformCode } from '@/project/records/platforms'
import type { ListingShop, PlatformShops } from '@/project/records/platformShop'

const SUCCESS_TEXT = '创建任务成功'

/** Creates an upload task for each selected goods item and each shop chosen in `CreateTaskPopup`. */
export function useBatchUpload(
  page: Pick<Page, 'confirm' | 'isOpen'>,
  { runAction }: Actions,
  selectedIds: () => Id[],
) {
  // With 22 goods and two shops this gives 44 tasks: all goods for the first shop, then all for
  // the second.
  const tasksFor = ({ pt_id, shop_id, shop_name }: ListingShop) =>
    selectedIds().map((goods_id) => ({ goods_id, pt_id, shop_id, shop_name }))

  const openTasks = () => openPage('/pages/mine/cloudGoods/taskList/taskList')

  const sheet = reactive({
    show: false,
    groups: [] as PlatformShops[],
    open: (): Promise<void> =>
      runAction({
        validate: () => (selectedIds().length ? '' : '请选择要上传的商品！'),
        send: () => $api.user.loadCloudGoodsPlatformShop(),
        onSuccess({ data }) {
          sheet.groups = data.filter(({ paitai }) => paitai !== platformCode.pinduoduo)
          sheet.show = true
        },
      }),
    create(shops: ListingShop[]): Promise<void> {
      const params = shops.flatMap(tasksFor)
      // Names each pair of goods and shop, so an unanswered submission can be described task by
      // task.
      const subject = params.map(({ goods_id, shop_id }) => `cloud goods ${goods_id} for shop ${shop_id}`)
      return runAction({
        validate: () => (shops.length ? '' : '请选择要上传的店铺！'),
        content: () => ({ params }),
        send: $api.user.createCloudGoodsTask,
        whereToCheck: { subject, text: '查看任务', open: openTasks },
        async onSuccess() {
          // A closed page can't ask a question, so a toast reports the success instead.
          if (!page.isOpen) return showSuccess(SUCCESS_TEXT)
          const content = '您当前批量创建任务成功是否前往查看？'
          const answer = await page.confirm({ title: SUCCESS_TEXT, content })
          // Runs after either answer, so the sheet also closes if the user stays here.
          sheet.show = false
          if (answer === 'confirm') openTasks()
        },
      })
    },
  })
  return sheet
}
