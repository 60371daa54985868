/** Goods that were listed from the market carry a trace of it in their outer SKU code. */

interface NamedCode {
  /** 1 with the site's code, 0 without. */
  type: 0 | 1
  siteCode: string
  shopName: string
  goodsSn: string
  keyName: string
  specs: string[]
}

/** Four numbers; the first two hide the ids. Nothing is checked: they can be fractions, infinite or NaN. */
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
