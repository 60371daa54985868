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
    [
      'another property is added to the form, and what only the unticked shop requires is optional',
      [2, 0],
      1,
    ],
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

  test('what one of the ticked shops requires is demanded', async () => {
    const { reply } = platforms[code]
    const app = await open(code, reply([[1, 0]]), reply([[2, 0]]))
    const required: (string | undefined)[] = []
    for (const shop of ['店0', '店1', '店0', '店1', '店0']) {
      await app.tap(shop)
      required.push(/必填 0 \/ (\d)/.exec(app.text())?.[1])
    }
    expect(required).toEqual(['1', '2', '1', '1', '1'])
  })
})

test.each<[Code, string, object, object]>([
  ['sph', '支持7天无理由', { seven_day_return: false }, { seven_day_return: true }],
  ['ks', '七天无理由', ksReply([], { refundRuleList: [1, 4] }), ksReply([], { refundRuleList: [1] })],
])('%s: returns are declined again once no ticked shop has to accept them', async (code, row, ...replies) => {
  const app = await open(code, ...replies)
  await app.tapInTurn('店0', row, '不支持', '确定')
  const returns: (string | undefined)[] = []
  for (let times = 0; times < 2; times++) {
    await app.tap('店1')
    returns.push(new RegExp(`${row}\\s*(不?支持)`).exec(app.text())?.[1])
  }
  expect(returns).toEqual(['支持', '不支持'])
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
