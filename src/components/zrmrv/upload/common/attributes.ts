/**
 * Finds a property's value among the attributes of the goods. An attribute that was used is removed from the pool, so
 * that it fills only one property.
 */
import {
  allowedValues,
  type DescribedGoods,
  type GoodsAttribute,
  type PropertyItem,
  type PropertyValue,
} from '@/project/records/upload'
import { getStringSimilarity, takeFrom } from '../../utils/utils'

/** From this similarity on (in percent), two texts count as the same. */
const SIMILAR = 50
const FABRICS = ['面料分类', '面料材质']

const namesCertificate = (name: string): boolean => name.includes('CCC') || name.includes('3C')

/** The part of a material such as "棉[80%]" that belongs in a text property, which depends on the property's name. */
function partOfMaterial(propertyName: string, entry: string): string | undefined {
  const [, name, percentage] = /^(.+)\[(\d+)%\]$/.exec(entry) ?? []
  if (name === undefined) return undefined
  if (propertyName.includes('含量')) return percentage
  if (propertyName.includes('材质成分')) return entry
  return propertyName.includes('材质') ? name : undefined
}

export function matchInputProperty(
  { property_name: name }: PropertyItem,
  pool: GoodsAttribute[],
  goods: DescribedGoods,
): string {
  const value = takeFrom(pool, ({ attr_name }) => attr_name.includes(name))?.value
  if (typeof value === 'string') return value
  if (value) return value.map((entry) => partOfMaterial(name, entry)).find(Boolean) ?? ''

  const certificate = namesCertificate(name) && takeFrom(pool, ({ attr_name }) => namesCertificate(attr_name))
  if (certificate) return String(certificate.value)

  if (!goods.cate_path.includes('3C数码配件')) return ''
  if (name.includes('型号')) return goods.goods_sn
  return name.includes('生产厂家') ? '国内' : ''
}

export function matchSingleSelectPropertyValue(
  candidates: PropertyValue[],
  attribute: GoodsAttribute | undefined,
): PropertyValue | undefined {
  const text = String(attribute?.value ?? '')
  if (!text) return undefined
  const found =
    candidates.find(({ name }) => name === text) ??
    candidates.find(({ name }) => name.includes(text) || text.includes(name))
  if (found) return found

  const scores = candidates.map(({ name }) => getStringSimilarity(name, text))
  return candidates[scores.indexOf(Math.max(SIMILAR, ...scores))]
}

export function matchSingleSelectProperty(
  property: PropertyItem,
  pool: GoodsAttribute[],
): PropertyValue | undefined {
  const name = property.property_name
  const candidates = allowedValues(property)
  if (candidates.length === 1) return candidates[0]

  const attribute =
    takeFrom(pool, ({ attr_name }) => attr_name.includes(name)) ??
    takeFrom(pool, ({ attr_name }) => getStringSimilarity(name, attr_name) >= SIMILAR)
  if (attribute) return matchSingleSelectPropertyValue(candidates, attribute)
  return name === '产地' ? property.property_values.find((value) => value.name.includes('中国')) : undefined
}

/** The values with exactly the names in the attribute, at most as many as may be chosen. */
export const matchNamedValues = (
  property: PropertyItem,
  attribute: GoodsAttribute | undefined,
): PropertyValue[] =>
  [...new Set([attribute?.value ?? []].flat())]
    .flatMap((text) => allowedValues(property).find(({ name }) => name === text) ?? [])
    .slice(0, property.select_max_num)

export function matchMultipleSelectProperty(property: PropertyItem, pool: GoodsAttribute[]): PropertyValue[] {
  if (!FABRICS.includes(property.property_name)) return []
  return matchNamedValues(
    property,
    takeFrom(pool, ({ attr_name }) => FABRICS.includes(attr_name)),
  )
}

/** Splits a material such as "棉[80%]" into its name and percentage. */
export function readMaterial(entry: string): { name: string; content: string } | undefined {
  const at = entry.lastIndexOf('[')
  return at < 0 ? undefined : { name: entry.slice(0, at), content: entry.slice(at + 1, -1).replace('%', '') }
}

/** Finds the materials and sets their percentages. The attribute stays in the pool. */
export function matchMaterialQualityProperty(
  property: PropertyItem,
  pool: GoodsAttribute[],
): PropertyValue[] {
  const value = pool.find(({ attr_name }) => attr_name.includes(property.property_name))?.value ?? []
  const found = new Set<PropertyValue>()
  for (const entry of typeof value === 'string' ? value.split(',') : value) {
    const material = readMaterial(entry)
    const candidate = allowedValues(property).find(({ name }) => name === material?.name)
    if (!material || !candidate) continue
    candidate.content = Number(material.content) || 0
    found.add(candidate)
  }
  return [...found]
}
