/** Fills a platform's specs with the spec values of the goods. */
import type { SourceGoods, SourceSpec, UploadSpec, UploadSpecValue } from '@/project/records/upload'
import { takeFrom } from '../../utils/utils'

const MOST_PICTURES = 10

type SizeGroup = { children: { title: string }[] }

/** A spec of the goods as it is, for platforms without specs of their own. */
export const copySpec = (spec: SourceSpec): UploadSpec => ({
  ...spec,
  is_lock: false,
  support_diy: true,
  property_values: [],
  property_groups: [],
  property_groups_field: [],
  list: spec.list.map((value) => ({ ...value, image: value.image ?? '' })),
})

const valuesFor = (
  { spec_id, spec_name }: UploadSpec,
  values: { value: string; image?: string }[],
): UploadSpecValue[] =>
  values.map(({ value, image = '' }) => ({
    spec_id,
    spec_name,
    value_id: 0,
    value,
    image,
    unit_num: 0,
    unit_value: '',
    remark: '',
  }))

function matchByName(specs: UploadSpec[], goodsSpecs: SourceSpec[]): void {
  const pool = [...goodsSpecs]
  function fill(spec: UploadSpec, source: SourceSpec): void {
    spec.source_position = goodsSpecs.indexOf(source)
    spec.list = valuesFor(spec, source.list)
  }

  for (const spec of specs) {
    const source = takeFrom(pool, ({ spec_name }) => spec.spec_name.includes(spec_name))
    if (source) fill(spec, source)
  }
  for (const spec of specs.filter(({ list }) => list.length === 0)) {
    const source = pool.shift()
    if (source && spec.support_diy) fill(spec, source)
  }
}

/** For goods with more specs than the platform allows: the values of the second and the third spec are combined. */
function matchCombined(specs: UploadSpec[], [first, second, third]: SourceSpec[]): void {
  if (!first || !second || !third) return
  const pairs = second.list.flatMap(({ value, image }) =>
    third.list.map((other) => ({ value: `${value}_${other.value}`, image })),
  )
  specs.forEach((spec, index) => (spec.list = valuesFor(spec, index === 0 ? first.list : pairs)))
}

export function matchSpacValue(specs: UploadSpec[], goods: SourceGoods): void {
  const [only] = specs
  if (only && specs.length === 1) {
    const skus = goods.sku_list.map((sku) => ({ value: sku.key_name, image: sku.sku_img }))
    only.list = valuesFor(only, skus)
  } else if (goods.spec.length <= specs.length) matchByName(specs, goods.spec)
  else matchCombined(specs, goods.spec)
}

/** The same text for different spellings of a size, such as "xxl" and "2XL". */
const sizeKey = (text: string): string =>
  text.toUpperCase().replace(/X{2,}(?=[SL])/g, (letters) => `${letters.length}X`)

/** Whether the text contains the size: "XL码" and "170/88A(XL)" contain XL, but "2XL" and "XL.5" are other sizes. */
function namesSize(text: string, size: string): boolean {
  /** Whether a letter, digit or point stands on both sides of this position. */
  const isInsideWord = (at: number) => /^[A-Z\d.]{2}$/.test(text.slice(Math.max(at - 1, 0), at + 1))
  for (let at = text.indexOf(size); at >= 0; at = text.indexOf(size, at + 1))
    if (!isInsideWord(at) && !isInsideWord(at + size.length)) return true
  return false
}

/** Weights such as "120斤" and "60-65kg", whose numbers must not be taken for sizes. */
const WEIGHTS = /[\d.]+(?:[-~][\d.]+)?(?:斤|公斤|KG)/g

/**
 * The standard value for a text. There is none for two sizes of the same group ("2XL/3XL"). For sizes of different
 * groups ("160/84A(M)") the first group decides.
 */
function standardName(value: string, standard: string[], sizeGroups: SizeGroup[]): string | undefined {
  const text = sizeKey(value).replace(WEIGHTS, '')
  const sizes = new Map(standard.map((name) => [sizeKey(name), name]))
  const named = [...sizes.keys()].filter((size) => namesSize(text, size))
  const longest = named.filter((size) => !named.some((other) => other !== size && other.includes(size)))
  const ofFirstGroup = sizeGroups
    .map(({ children }) => longest.filter((size) => children.some(({ title }) => sizeKey(title) === size)))
    .find((known) => known.length > 0)
  const [size, ...others] = longest.length > 1 ? (ofFirstGroup ?? []) : longest
  return size === undefined || others.length > 0 ? undefined : sizes.get(size)
}

/**
 * For a spec that allows only standard values: renames the values of the goods to standard ones where their texts
 * contain one. The user has to correct the others. Among these are combined values with the same size: "S_上衣" and
 * "S_套装" differ.
 */
export function mapToStandardValues(spec: UploadSpec, sizeGroups: SizeGroup[]): void {
  const standard = spec.property_values.map(({ name }) => name)
  const found = spec.list.map(({ value }) =>
    standard.includes(value) ? value : standardName(value, standard, sizeGroups),
  )
  const names: Record<string, string> = {}
  spec.list.forEach((entry, index) => {
    const name = found[index]
    if (!name || spec.list.some(({ value }) => value === name)) return
    const isCombined = entry.value.includes('_')
    if (isCombined && found.filter((other) => other === name).length > 1) return
    names[name] = entry.value
    entry.value = name
  })
  spec.source_names = names
}

/** Gives each value a list of pictures (JD): its own, then the main pictures. */
export function addPictureLists(specs: UploadSpec[], mainPictures: { image: string }[]): void {
  for (const value of specs.find((spec) => spec.is_upload_image)?.list ?? []) {
    const images = [value, ...mainPictures].map(({ image }) => image)
    value.image_list = images.filter(Boolean).slice(0, MOST_PICTURES)
    value.image = value.image_list[0] ?? ''
  }
}
