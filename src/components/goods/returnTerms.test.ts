/*
 * Checks which terms each return policy yields. Titles must match exactly, but contents only by a
 * telling fragment, so other wording can change freely.
 */
import { expect, test } from 'vitest'
import { returnTerms } from './returnTerms'

test.each([
  [{ refund_type: 0, goods_type: 2 }, '不支持退货', /^当前商品为礼品商品/],
  [{ refund_type: 0 }, '不支持退货', /5%的服务费/],
  [{ refund_type: 1 }, '支持退货(开孔不可退)', /\n注：/],
  [{ refund_type: 150, site_id: 1 }, '支持退货', /可申请退货\.$/],
  [{ refund_type: 100, site_id: '5' }, '支持退货', /\n\[沙河站\]特别提醒:/],
])('the terms for returns of %o', (goods, title, content) =>
  expect(returnTerms(goods)).toEqual({ title, content: expect.stringMatching(content) }),
)

// 50 lies below `returnPolicy.all` and equals neither special policy.
test('an unknown type of returns has no terms', () =>
  expect(returnTerms({ refund_type: 50 })).toBeUndefined())
