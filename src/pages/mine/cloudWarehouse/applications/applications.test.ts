// @vitest-environment jsdom
import { describe, expect, test } from 'vitest'
import { $api } from '@/project/api'
import { openApp, server } from '@/testing/app'
import { chooseSupplier } from '@/testing/warehouse'

const IN = '/pages/mine/cloudWarehouse/applyStockIn'
const OUT = '/pages/mine/cloudWarehouse/applyStockOut'

// Each test runs once for stock-in and once for stock-out. `id` is the application of the first
// revocable card, and also the one that the editor loads.
describe.each([
  { name: '入库申请', list: `${IN}/applyStockIn`, editor: `${IN}/edit/edit`, path: 'EntryApply', id: 7107 },
  { name: '出库申请', list: `${OUT}/applyStockOut`, editor: `${OUT}/edit/edit`, path: 'OutApply', id: 7207 },
] as const)('$name', ({ name, list, editor, path, id }) => {
  test('only open applications can be revoked, after a confirmation', async () => {
    const app = await openApp(list)
    // A function, so that the cards are read again after each step. The pattern needs the button
    // text after the remark, so a card without the button doesn't count.
    const revocable = () => app.texts('.zr-card').filter((text) => /备注:.*撤销申请/.test(text))
    expect(revocable()).toHaveLength(2)
    expect(revocable()[0]).toContain('未知')

    // The second card is cancelled and the first confirmed. The single request expected below
    // therefore also proves that the cancelled dialog has sent nothing.
    await app.tap('撤销申请', { nth: 1 })
    expect(await app.answer('取消')).toContain(`是否确定撤销该${name}？`)
    await app.tap('撤销申请', { nth: 0 })
    await app.answer()
    expect([app.sent(`${path}/cancel`), app.toast()]).toEqual([[{ id }], '撤销成功'])
    expect(app.texts('.zr-card')[0]).toContain('已撤销')
    expect(revocable()).toHaveLength(1)
  })

  test('requests and the editor use the chosen site, and the list reloads after a submission', async () => {
    const app = await openApp(list)
    await app.tap('新塘')
    expect(app.text()).toContain(`暂无云商品${name}!`)
    await app.tap(name)
    expect(app.top().query).toEqual({ site: 'xt' })
    // Stands in for the editor's event after a submission. The requests are then www on opening,
    // xt after the tap, and xt again for the event, so the choice of site survives the reload.
    await app.emit('reloadDatas', 0)
    const sites = server.requests(`${path}/getList`).map(({ headers }) => headers.site)
    expect(sites).toEqual(['www', 'xt', 'xt'])
  })

  test('the list starts with the site of the query', async () => {
    await openApp(list, { query: { site: 'xt' } })
    expect(server.requests(`${path}/getList`).map(({ headers }) => headers.site)).toEqual(['xt'])
  })

  test('a user without warehouse sites gets an empty page, and nothing is requested', async () => {
    const app = await openApp(list, { markets: false })
    expect([app.sent('getList'), app.texts('.zr-bottom-bar')]).toEqual([[], []])
    expect(app.texts('.zr-empty')).toHaveLength(1)
  })

  // Type 1 without an id makes the `needs` condition of `useApplicationEditor` false, so neither
  // the suppliers nor the applications are requested.
  test('the editor loads nothing when it should change an application but gets no id', async () => {
    const app = await openApp(editor, { query: { type: 1 } })
    expect([app.title(), app.sent('getList')]).toEqual([`编辑${name}`, []])
    expect(app.text()).not.toContain('提交申请')
  })

  // After a failure `needsSaved` is still true, as only `onSuccess` clears it. The retry thus
  // requests the application again and not just the suppliers.
  test('a saved application that failed to load is loaded by the retry button', async () => {
    server.fail(`${path}/getInfo`)
    const app = await openApp(editor, { query: { type: 1, id } })
    await app.tap('重新加载')
    expect(app.text()).toContain('云裳制衣厂')
  })

  test('a supplier added on the supplier page can be chosen afterwards, and the form keeps its values', async () => {
    const app = await openApp(editor)
    await chooseSupplier(app, '木棉针织')
    await app.type('请输入内容', '急')
    await app.tap('点击前往管理【供应商】')
    const supplier = {
      supplier_name: '新厂',
      supplier_user_name: '王',
      supplier_mobile: '1',
      supplier_address: '路',
    }
    // Saved directly through the API instead of the supplier page's form. The editor was opened
    // without a site in its query.
    await $api.user.editCloudWarehouseSupplierInfo(supplier, 0, 'www')
    await app.back()

    expect(app.text()).toContain('木棉针织')
    expect((await app.field('请输入内容')).value).toBe('急')
    // Opens the choice of suppliers, where the new one must be listed although another is chosen.
    await app.tap('供货商:')
    expect(app.text()).toContain('新厂')
  })
})
