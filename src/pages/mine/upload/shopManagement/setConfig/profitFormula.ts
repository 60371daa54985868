/** The formula for a shop's prices, calculated from the wholesale price, and the text in which it is saved. */
import { safeEval } from '@/common/formula'
import { toAmount, toMoney } from '@/common/money'
import { read } from '@/common/shape'
import type { UpGoodsConfig } from '@/project/records/shopSettings'

export interface Parameter {
  key: string
  name: string
  unit: '元' | '%'
  /** Also the minimum. */
  default: number
}

const yuan = (key: string, name: string): Parameter => ({ key, name, unit: '元', default: 0 })
const param = yuan('param', '参数')
const modulus: Parameter = { key: 'modulus', name: '系数', unit: '%', default: 100 }

/** The types of formulas. The position in the list is the `def_lirun_formula_type`. */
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
  values: Record<string, number | string>
}

const SEPARATOR = '@@'
const EXAMPLE_PRICE = '20'

export const typeOf = ({ type }: Pick<Formula, 'type'>) => lirunTypeList[type] ?? lirunTypeList[0]

export const createFormula = (type: number, stored: Formula['values'] = {}): Formula => ({
  type,
  values: Object.fromEntries(
    typeOf({ type }).parameters.map(({ key, default: usual }) => [key, stored[key] ?? usual]),
  ),
})

function fillIn(formula: Formula, write: (value: number | string, unit: string) => string): string {
  const { title, parameters } = typeOf(formula)
  let text = title.replace('x', '*')
  for (const { key, name, unit } of parameters)
    text = text.replace(name, write(formula.values[key] ?? 0, unit))
  return text
}

const expression = (formula: Formula): string =>
  fillIn(formula, (value, unit) => (unit === '%' ? `${value}/100` : `${value}`))

function parse(parameters: string): Formula['values'] {
  try {
    return read<Formula['values']>(JSON.parse(parameters), {})
  } catch {
    return {}
  }
}

const partsOf = ({ lirun_formula }: UpGoodsConfig): string[] => (lirun_formula ?? '').split(SEPARATOR)

/** The saved formula with its type. Undefined if it has none of the types, because it was entered elsewhere. */
export function readFormula(config: UpGoodsConfig): Formula | undefined {
  const [text, parameters] = partsOf(config)
  const formulas = (values: Formula['values']) =>
    [Number(config.def_lirun_formula_type), ...lirunTypeList.keys()]
      .filter((type) => type in lirunTypeList)
      .map((type) => createFormula(type, values))

  if (text && parameters !== undefined)
    return formulas(parse(parameters)).find((formula) => expression(formula) === text)
  const profit = toAmount(config.lirun)
  return formulas({ param: profit }).find(({ values }) => !profit || 'param' in values)
}

export const storeFormula = (config: UpGoodsConfig, formula: Formula): void =>
  void Object.assign(config, {
    def_lirun_formula_type: formula.type,
    lirun_formula: expression(formula) + SEPARATOR + JSON.stringify(formula.values),
  })

/** The formula as a text, and an example with the price that it gives. */
export function describeFormula(config: UpGoodsConfig): { title: string; example: string } {
  const formula = readFormula(config)
  const text = formula ? expression(formula) : (partsOf(config)[0] ?? '')
  const shown = formula ? fillIn(formula, (value, unit) => value + unit) : text
  const price = toMoney(safeEval(text, { 批发价: EXAMPLE_PRICE }))
  return {
    title: formula ? typeOf(formula).title : text,
    example: `${shown.replace('批发价', EXAMPLE_PRICE)} = ${price} 元`,
  }
}
