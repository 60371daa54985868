/** Reads outer SKU codes. Those of goods that were listed from the market contain the market SKU. */

/** Like `ab_A1#88#红色_XL`: site, stall, goods number and specs. */
interface NamedCode {
  /** 1 with the site's code, 0 without. */
  type: 0 | 1
  siteCode: string
  shopName: string
  goodsSn: string
  keyName: string
  specs: string[]
}

/**
 * Like `12_40_4_1`: encoded site and SKU ids, then the two numbers that decode them. Ids from a code that only looks
 * like this can be fractions, Infinity or NaN.
 */
interface NumberCode {
  type: 2
  siteId: number
  skuId: number
  mulValue: number
  addValue: number
}

const NAMED = /^(?:([A-Za-z\d]+)_)?([A-Za-z\d\u4e00-\u9fa5]+)#([A-Za-z\d\u4e00-\u9fa5]+)#(.+)$/

function parse(code: string): NamedCode | NumberCode | undefined {
  if (code.includes('#')) {
    const [, siteCode = '', shopName, goodsSn, keyName] = NAMED.exec(code) ?? []
    if (!keyName) return undefined
    return { type: siteCode ? 1 : 0, siteCode, shopName, goodsSn, keyName, specs: keyName.split('_') }
  }
  const numbers = code.split('_').map(Number)
  if (numbers.length !== 4) return undefined
  const [site, sku, mulValue, addValue] = numbers
  return { type: 2, siteId: site / mulValue - addValue, skuId: sku / mulValue - addValue, mulValue, addValue }
}

export const outerSkuCode = { parse }
