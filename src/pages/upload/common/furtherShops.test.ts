// @vitest-environment jsdom
/** How the reply for a shop that is ticked later changes the form, with the records of several platforms. */
import { describe, expect, test } from 'vitest'
import { openApp, server } from '@/testing/app'
import { givenGoods } from './testPage'

type Row = [id: number, kind: 0 | 1]

const ksReply = (rows: Row[], categoryConfig?: object) => ({
  categoryConfig,
  propConfigs: rows.map(([propId, kind]) => ({
    propId,
    propName: `属性${propId}`,
    propInputType: ['TEXT', 'RADIO'][kind],
    required: true,
  })),
})

const platforms = {
  sph: {
    route: '/pages/upload/sph/sph',
    shop: 121,
    call: 'getCategoryAttribute',
    reply: (rows: Row[]) => ({
      product_attr_list: rows.map(([id, kind]) => ({
        id,
        name: `属性${id}`,
        type_v2: ['string', 'select_one'][kind],
        _required: true,
      })),
    }),
  },
  xhs: {
    route: '/pages/upload/xhs/xhs',
    shop: 61,
    call: 'getAttributeLists',
    reply: (rows: Row[]) =>
      rows.map(([id, inputType]) => ({ id, name: `属性${id}`, inputType, isRequired: true })),
  },
  ks: { route: '/pages/upload/ks/ks', shop: 71, call: 'getCategoryConfig', reply: ksReply },
} as const
type Code = keyof typeof platforms

/** Opens a form with three shops. The first one builds it; 店1 and 店2 are loaded when they are ticked. */
async function open(code: Code, ...replies: unknown[]) {
  const { route, shop, call } = platforms[code]
  givenGoods()
  const shops = [0, 1, 2].map((at) => ({ id: shop + at, shop_name: `店${at}` }))
  server.reply('getShopsAndUpGoods', shops)
  server.reply('shop/getTemplateList', [{ template_id: 1, template_name: '包邮' }], Infinity)
  server.reply('getVariations', [], Infinity)
  server.reply('getLogisticsList', [], Infinity)
  server.reply('getBrandList', [], Infinity)
  for (const reply of replies) server.reply(call, reply)
  return openApp(route, { query: { id: 10001 } })
}

describe.each(['sph', 'xhs', 'ks'] as const)('%s', (code) => {
  test.each<[string, Row, number]>([
    ['the same property changes nothing', [1, 0], 1],
    ['another property is added to the form', [2, 0], 2],
    ['the same property of another kind changes nothing', [1, 1], 1],
  ])('%s', async (_case, row, total) => {
    const { reply } = platforms[code]
    const app = await open(code, reply([[1, 0]]), reply([row]))
    const price = /请输入..价/
    await app.type(price, '99')
    await app.tap('店1')
    expect(app.text()).toContain(`必填 0 / ${total}`)
    expect((await app.field(price)).value).toBe('99')
  })
})

test("Kuaishou's services are those of the last reply that contains any", async () => {
  const app = await open(
    'ks',
    ksReply([[1, 0]], { refundRuleList: [1], allergyRefund: 1 }),
    ksReply([[1, 0]], { refundRuleList: [13], brokenRefund: 1 }),
    ksReply([[2, 0]]),
  )
  expect(app.text()).toMatch(/七天无理由\s*支持.*服务承诺\s*过敏包退/s)
  for (const shop of ['店1', '店2']) {
    await app.tap(shop)
    expect(app.text()).toMatch(/七天无理由\s*不可退.*服务承诺\s*破损包退/s)
  }
})
