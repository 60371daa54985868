// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { server } from '@/testing/app'
import { openPart } from '@/testing/part'
import { useRemarkPopup } from './useRemarkPopup'

test('after a refusal the dialog keeps the new remark, and the order its old one', async () => {
  const {
    app,
    part: { editOrderRemark },
  } = await openPart(useRemarkPopup)
  const order = { id: '861204573920181011', remark: '旧备注' }
  const edited = editOrderRemark(order)
  await app.type('订单备注', '新备注')
  server.refuse('editOrderRemark', { msg: '繁忙' })
  await app.tap('确定')
  expect([app.toast(), order.remark, (await app.field('订单备注')).value]).toEqual([
    '系统:繁忙',
    '旧备注',
    '新备注',
  ])

  await app.tapAgain('确定')
  expect([await edited, order.remark]).toEqual(['新备注', '新备注'])
  expect(app.sent('editOrderRemark')[1]).toEqual({ order_id: order.id, remark: '新备注' })
})
