/*
 * Checks the short texts made from a goods record: service line, labels, sale line, freight prompt
 * and spec names. Each case names only the fields it is about.
 */
import { expect, test } from 'vitest'
import type { GoodsDetails } from '@/project/records/goods'
import { goodsLabels, promptText, saleLine, serviceText, specText } from './goodsTexts'

/**
 * The defaults are goods that are no gift and can be ordered, so '不可代发' and the gift prompt appear
 * only where a case asks for them.
 */
const goods = (fields: object) => ({ goods_type: 1, is_order: 1, ...fields }) as GoodsDetails

test.each([
  [{ refund_type: 0 }, '不支持退货 · 一件代发 · 极速退款'],
  [{ refund_type: 1 }, '支持退货(开孔不可退) · 一件代发 · 极速退款'],
  [{ refund_type: 50 }, '一件代发 · 极速退款'],
  [
    { refund_type: 100, seller_service: { print_type: 1 }, refund_additional: '3.00' },
    '支持退货 · 自主打单 · 需收档口退货费 · 一件代发 · 极速退款',
  ],
  [
    { refund_type: 120, seller_service: { print_type: 0 }, refund_additional: '0.00' },
    '支持退货 · 一件代发 · 极速退款',
  ],
])('the service line of %j', (fields, text) => expect(serviceText(goods(fields))).toBe(text))

// A missing rate and a rate of 100 both give no label, while 0 gives '不可退货'. Of two activities
// only the first is named.
test.each([
  [{}, []],
  [{ seller_service: { is_hold_refund_rate: 0 } }, ['不可退货']],
  [{ seller_service: { is_hold_refund_rate: 50 } }, ['50%可退']],
  [{ seller_service: { is_hold_refund_rate: 100 } }, []],
  [
    {
      activity_info: [{ name: '夏季大促' }, { name: '新品' }],
      is_pass: 1,
      is_copyright: 1,
      seller_service: { is_hold_refund_rate: 30 },
      refund_additional: 2,
      is_order: 0,
      cloud_disk: 'https://pan.example.com',
    },
    ['夏季大促', '精拍', '自有版权', '30%可退', '需退货费', '不可代发', '云盘下载'],
  ],
])('the labels of %j', (fields, texts) =>
  expect(goodsLabels(goods(fields)).map(({ text }) => text)).toEqual(texts),
)

// The first case sets all three fields, which shows the precedence: is_recommend, then is_hot,
// then the presale text.
test.each([
  [{ is_recommend: 1, is_hot: 1, is_presale: '预售中' }, '现货', '商品库存充足，如有缺货将立即取消标识！'],
  [{ is_hot: 1, is_presale: '预售中' }, '精选', '档口推荐商品，如发生缺货将立即取消标识！'],
  [{ is_presale: '预售中' }, '预售中', '当前下单发货时间未定，请谨慎下单！'],
  [{ is_presale: '7天内发货' }, '7天内发货', '请根据预售时间下单发货！'],
])('the sale line of %j', (fields, mark, text) => expect(saleLine(goods(fields))).toEqual({ mark, text }))

test('the freight prompt, and the names of the specs', () => {
  expect(
    [{ site_id: 1 }, { site_id: 12 }, { goods_type: 2 }].map((fields) => promptText(goods(fields))),
  ).toEqual([
    '平台代发 快递费2元起 | 商品价格以批发实时拿货为准。',
    '平台代发 快递费含包材1.5元起 | 商品价格以批发实时拿货为准。',
    '礼品商品 | 不可退货',
  ])
  // JavaScript lists integer keys in ascending order, so spec 3 comes before spec 8 although it is
  // written after it.
  expect(specText(goods({ specs: { 8: { spec_name: '颜色' }, 3: { spec_name: '尺码' } } }))).toBe(
    '尺码、颜色',
  )
})
