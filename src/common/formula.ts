import Big from 'big.js'
import jsep from 'jsep'

type Values = Record<string, number | string>

/** Numerator and denominator. Dividing only at the end keeps "a / 3 * 3" exact. */
type Fraction = [top: Big, bottom: Big]

const operators: Record<string, (left: Fraction, right: Fraction) => Fraction> = {
  '+': ([a, b], [c, d]) => [a.times(d).plus(c.times(b)), b.times(d)],
  '-': ([a, b], [c, d]) => [a.times(d).minus(c.times(b)), b.times(d)],
  '*': ([a, b], [c, d]) => [a.times(c), b.times(d)],
  '/': ([a, b], [c, d]) => [a.times(d), b.times(c)],
}

const whole = (value: unknown): Fraction => [new Big(Number(value)), new Big(1)]

function evaluate(expression: jsep.Expression, values: Values): Fraction {
  const node = expression as jsep.CoreExpression
  if (node.type === 'Literal' && typeof node.value === 'number') return whole(node.value)
  if (node.type === 'Identifier' && Object.hasOwn(values, node.name)) return whole(values[node.name])
  if (node.type === 'UnaryExpression' && node.operator === '-')
    return operators['-']!(whole(0), evaluate(node.argument, values))
  if (node.type === 'BinaryExpression' && Object.hasOwn(operators, node.operator))
    return operators[node.operator]!(evaluate(node.left, values), evaluate(node.right, values))
  throw new Error(`not arithmetic: ${node.type}`)
}

const signs: Record<string, string> = { '×': '*', '÷': '/', '（': '(', '）': ')' }

/**
 * Calculates a price formula such as "(a + 20) * 120/100 + 5" in exact decimals, without running it as code. A faulty
 * formula returns 0, a division by 0 returns Infinity.
 */
export function safeEval(expression: string, values: Values = {}): number {
  try {
    const [top, bottom] = evaluate(jsep(expression.replace(/[×÷（）]/g, (sign) => signs[sign]!)), values)
    return (bottom.eq(0) ? top.toNumber() / 0 : top.div(bottom).toNumber()) || 0
  } catch {
    return 0
  }
}
