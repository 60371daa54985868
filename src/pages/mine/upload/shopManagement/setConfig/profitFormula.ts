/** The formula that makes a shop's price of a wholesale price, and the text in which it is stored. */
import { safeEval } from '@/common/formula'
import { toMoney } from '@/common/money'
import type { UpGoodsConfig } from '@/project/records/shopSettings'

export interface Parameter {
  key: string
  name: string
  unit: '元' | '%'
  /** Its minimum too. */
  default: number
}

const yuan = (key: string, name: string): Parameter => ({ key, name, unit: '元', default: 0 })
const param = yuan('param', '参数')
const modulus: Parameter = { key: 'modulus', name: '系数', unit: '%', default: 100 }

/** A type's position is its `def_lirun_formula_type`. */
export const lirunTypeList = [
  { title: '批发价 + 参数', parameters: [param] },
  { title: '批发价 x 系数', parameters: [modulus] },
  { title: '批发价 x 系数 + 参数', parameters: [param, modulus] },
  { title: '(批发价 + 参数) x 系数', parameters: [param, modulus] },
  {
    title: '(批发价 + 参数1) x 系数 + 参数2',
    parameters: [yuan('param1', '参数1'), modulus, yuan('param2', '参数2')],
  },
] as const

export interface Formula {
  type: number
  values: Record<string, number>
}

const SEPARATOR = '@@'
const EXAMPLE_PRICE = '20'

export const typeOf = ({ type }: Pick<Formula, 'type'>) => lirunTypeList[type] ?? lirunTypeList[0]

export const createFormula = (type: number, stored: Record<string, unknown> = {}): Formula => ({
  type,
  values: Object.fromEntries(
    typeOf({ type }).parameters.map(({ key, default: usual }) => [key, Number(stored[key]) || usual]),
  ),
})

function storedValues({ lirun_formula, lirun }: UpGoodsConfig): Record<string, unknown> | undefined {
  const [, text] = String(lirun_formula ?? '').split(SEPARATOR)
  if (text === undefined) return { param: lirun }
  try {
    const values: unknown = JSON.parse(text)
    if (typeof values !== 'object' || !values || Array.isArray(values)) return undefined
    return Object.values(values).every((value) => Number.isFinite(Number(value))) ? { ...values } : undefined
  } catch {
    return undefined
  }
}

/** One that is not `understood` shows defaults, which must not be saved in its place. */
export function readFormula(config: UpGoodsConfig): { formula: Formula; understood: boolean } {
  const type = Number(config.def_lirun_formula_type ?? 0)
  const values = storedValues(config)
  const isKnown = type in lirunTypeList
  return { formula: createFormula(isKnown ? type : 0, values), understood: isKnown && values !== undefined }
}

function fillIn(formula: Formula, write: (value: number, unit: string) => string): string {
  const { title, parameters } = typeOf(formula)
  let text = title.replace('x', '*')
  for (const { key, name, unit } of parameters)
    text = text.replace(name, write(formula.values[key] ?? 0, unit))
  return text
}

const expression = (formula: Formula): string =>
  fillIn(formula, (value, unit) => (unit === '%' ? `${value}/100` : `${value}`))

export const storedFormula = (formula: Formula): string =>
  expression(formula) + SEPARATOR + JSON.stringify(formula.values)

export function exampleOf(formula: Formula): string {
  const shown = fillIn(formula, (value, unit) => value + unit).replace('批发价', EXAMPLE_PRICE)
  return `${shown} = ${toMoney(safeEval(expression(formula).replace('批发价', EXAMPLE_PRICE)))} 元`
}
