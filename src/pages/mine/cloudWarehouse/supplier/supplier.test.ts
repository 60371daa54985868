// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { defineComponent, h } from 'vue'
import type { SupplierItem } from '@/project/records/warehouse'
import { $user } from '@/project/user'
import { openApp, server, type Screen } from '@/testing/app'
import { useSuppliers } from '../common/useSuppliers'
import SupplierRow from '../components/SupplierRow.vue'
import { storeSupplier } from './handOver'

const LIST = '/pages/mine/cloudWarehouse/supplier/supplier'
const EDITOR = '/pages/mine/cloudWarehouse/supplier/edit/edit'

const openList = (site?: string) => openApp(LIST, { query: { site }, real: /supplier/ })
/**
 * The state of each supplier's switch from top to bottom, read from `aria-checked` as users of
 * assistive technology get it.
 */
const switches = (app: Screen) =>
  app.wrapper.findAll('[role=switch]').map((one) => one.attributes('aria-checked') === 'true')
const sitesOf = (path: string) => server.requests(path).map(({ headers }) => headers.site)

/**
 * The name has 13 characters, and the tests expect the first 12 to be saved. An empty `address`
 * leaves the form incomplete.
 */
async function fill(app: Screen, address = '新塘镇牛仔城8号'): Promise<void> {
  await app.type('输入供应商名', '一二三四五六七八九十甲乙丙')
  await app.type('输入联系人名', '王芳')
  await app.type('输入联系号码', '13900139000')
  await app.type('输入地址', address)
  await app.tap('提交申请')
}

// The switches start as on, on, off. Cancelling and a refused request both have to leave them so.
test('disabling a supplier needs a confirmation, and the switch changes only after the reply', async () => {
  const app = await openList()
  await app.tap('状态', { nth: 0 })
  expect(await app.answer('取消')).toContain('确认要关闭该供应商么')
  server.refuse('setStatus', { msg: '请稍后再试' })
  await app.tap('状态', { nth: 2 })
  expect(switches(app)).toEqual([true, true, false])

  // Enabling the third supplier goes through without a question; disabling the first one waits for
  // `answer`.
  await app.tap('状态', { nth: 2 })
  await app.tap('状态', { nth: 0 })
  await app.answer()
  expect([app.toast(), switches(app)]).toEqual(['修改成功！', [false, true, true]])
  // Skips the refused request. A request from the cancelled attempt would shift the list and fail
  // here.
  expect(app.sent('setStatus').slice(1)).toEqual([
    { id: 303, status: 1 },
    { id: 301, status: 0 },
  ])
})

test('the first supplier of a site is added to that site', async () => {
  const app = await openList('xt')
  expect(app.text()).toContain('暂无供应商!')
  await app.tap('新增供应商')
  await fill(app)
  await expect.poll(() => app.texts('.zr-card h2')).toEqual(['供应商: 一二三四五六七八九十甲乙'])
  expect(sitesOf('erpUserGoodsSupplier/add')).toEqual(['xt'])
})

// The editor gets the supplier from the storage, where the list puts it. The request must
// therefore carry the id and the name that wasn't touched, besides the new contact.
test('a supplier is saved with its id; if the query names no warehouse site, the first one is used', async () => {
  const app = await openList('hz')
  await app.tap('编辑', { near: '供应商: 木棉针织' })
  await expect.poll(app.title).toBe('编辑供应商')
  await app.type('输入联系人名', '黄小华')
  await app.tap('提交申请')
  await expect.poll(app.text).toContain('黄小华 13700137002')
  expect(app.sent('erpUserGoodsSupplier/edit')).toMatchObject([{ id: 302, supplier_name: '木棉针织' }])
})

test('an incomplete form is not sent', async () => {
  const app = await openApp(EDITOR)
  await fill(app, '')
  expect([app.toast(), app.sent('erpUserGoodsSupplier/add')]).toEqual(['请完善供应商信息！', []])
})

// The query asks for 302. `storedSupplier` returns undefined for an empty storage as well as for
// 301, so old data is never edited under the wrong id.
test.each<[string, () => unknown]>([
  ['no supplier', () => {}],
  ['another supplier', () => storeSupplier({ id: 301 } as SupplierItem)],
])('with %s in the storage the editor shows no form', async (_case, before) => {
  const app = await openApp(EDITOR, { query: { id: 302 }, before })
  expect(app.wrapper.findComponent({ name: 'zr-empty' }).props('code')).toBe('data_err')
  expect(app.text()).not.toContain('提交申请')
})

test.each([LIST, '/pages/mine/cloudWarehouse/goodsList/goodsList'] as const)(
  '%s requests nothing without a warehouse site',
  async (route) => {
    // Runs before the page opens and leaves the user only the second and third site, neither of
    // which stores users' goods. `useListSites` then never calls its reload.
    const before = () => $user.saveSiteGroups([{ id: 0, site: $user.getSites()!.slice(1, 3) }])
    const app = await openApp(route, { before })
    expect(app.wrapper.findComponent({ name: 'zr-empty' }).props('code')).toBe('data_err')
    expect(app.sent('getList')).toEqual([])
  },
)

/**
 * Mounts a minimal form in place of a test page, to try `useSuppliers` and `SupplierRow` together
 * with the real supplier pages.
 */
async function openForm() {
  const route = '/pages/common/test/test'
  const chosen: string[] = []
  const Form = defineComponent(() => {
    const source = useSuppliers(() => 'www')
    void source.load()
    function onChange(supplier: SupplierItem): void {
      // Storing the choice is the page's job, as in a real form. `chosen` also records each change
      // event, so tests can count them.
      source.chosen = supplier
      chosen.push(supplier.supplier_name)
    }
    return () => h(SupplierRow, { source, onChange })
  })
  const app = await openApp(route, { views: { [route]: Form }, real: /supplier/ })
  // `offered` is a function because the options change with the search text and after a reload.
  return { app, chosen, offered: () => app.texts('.zr-option .zr-clamp-2') }
}

// 恒发服饰 is the disabled supplier: tapping it selects nothing, so confirming asks for a choice and
// no change is reported.
test('a disabled supplier is listed but can not be chosen, and the search text is kept', async () => {
  const { app, chosen, offered } = await openForm()
  await app.tap('供货商:')
  await app.tap('恒发服饰')
  await app.tap('确认')
  expect([app.toast(), chosen]).toEqual(['请选择供货商！', []])

  await app.type('请输入名称', '针织')
  await app.tap('木棉针织')
  // Cancelling drops the ticked option but not the search text, so the reopened picker shows one
  // supplier, unticked.
  await app.tap('取消')
  await app.tap('供货商:')
  expect([offered(), app.texts('.zr-option[aria-checked=true]')]).toEqual([['木棉针织'], []])
})

test('a supplier added meanwhile can be chosen, and the chosen one is kept', async () => {
  const { app, chosen, offered } = await openForm()
  await app.tap('供货商:')
  await app.tap('木棉针织')
  await app.tap('确认')
  // This link goes through `openSupplierList`, which makes the form reload its suppliers when it
  // is shown again after `back`.
  await app.tap('点击前往管理【供应商】')
  await app.tap('新增供应商')
  await fill(app)
  await expect.poll(() => app.texts('.zr-card h2')).toHaveLength(4)
  await app.back()

  await app.tap('供货商:')
  expect(offered()).toHaveLength(4)
  // The reload replaces all supplier objects, and the choice is found again by its id. It doesn't
  // count as a change, so `chosen` still has one entry.
  expect(app.texts('.zr-option[aria-checked=true] .zr-clamp-2')).toEqual(['木棉针织'])
  expect(chosen).toEqual(['木棉针织'])
})
