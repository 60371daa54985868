import jsep from 'jsep'

type Values = Record<string, number | string>

const operators: Record<string, (a: number, b: number) => number> = {
  '+': (a, b) => a + b,
  '-': (a, b) => a - b,
  '*': (a, b) => a * b,
  '/': (a, b) => a / b,
}

function evaluate(expression: jsep.Expression, values: Values): number {
  const node = expression as jsep.CoreExpression
  if (node.type === 'Literal' && typeof node.value === 'number') return node.value
  if (node.type === 'Identifier' && Object.hasOwn(values, node.name)) return Number(values[node.name])
  if (node.type === 'UnaryExpression' && node.operator === '-') return -evaluate(node.argument, values)
  if (node.type === 'BinaryExpression' && Object.hasOwn(operators, node.operator))
    return operators[node.operator]!(evaluate(node.left, values), evaluate(node.right, values))
  throw new Error(`not arithmetic: ${node.type}`)
}

const signs: Record<string, string> = { '×': '*', '÷': '/', '（': '(', '）': ')' }

/**
 * A price formula such as "(a + 20) * 120/100 + 5" with its named values. It is only parsed, never run as code;
 * whatever is wrong with it gives 0, division by zero an infinite value.
 */
export function safeEval(expression: string, values: Values = {}): number {
  try {
    return evaluate(jsep(expression.replace(/[×÷（）]/g, (sign) => signs[sign]!)), values) || 0
  } catch {
    return 0
  }
}
