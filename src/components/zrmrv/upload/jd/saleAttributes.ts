import { isRecord, read } from '@/common/shape'
import {
  featureOf,
  isJdAttribute,
  jdValueRulesShape,
  type JdAttribute,
  type JdAttributeRecord,
  type JdSaleAttribute,
  type JdValueRules,
} from '@/project/records/jingdong'

const parsed = (value: unknown): unknown => (typeof value === 'string' ? JSON.parse(value) : value)

/** Undefined for a template that is empty or can't be read. */
function readTemplate(templateData: unknown): JdValueRules[] | undefined {
  try {
    const elements = parsed(templateData)
    if (!Array.isArray(elements) || elements.length === 0) return undefined
    return elements
      .filter(isRecord)
      .filter(({ valueRules }) => valueRules)
      .map(({ valueRules }) => read<JdValueRules>(parsed(valueRules), jdValueRulesShape))
  } catch {
    return undefined
  }
}

const isColour = (attribute: JdAttribute): boolean => featureOf(attribute, 'color') !== undefined

/**
 * The attributes that become specs, each with its rules from the last template. Colours come first, in reverse order.
 * The first spec has the pictures.
 */
export function readSaleAttributes(records: JdAttributeRecord[]): JdSaleAttribute[] {
  let template: JdValueRules[] = []
  for (const record of records)
    if (!isJdAttribute(record)) template = readTemplate(record.templateData) ?? template
  const rules = new Map(template.map(({ title, items }) => [title, items]))

  const attributes = records.filter(isJdAttribute)
  return [...attributes.filter(isColour).reverse(), ...attributes.filter((one) => !isColour(one))].map(
    (attribute) => ({ ...attribute, valueRules: rules.get(attribute.name) }),
  )
}
