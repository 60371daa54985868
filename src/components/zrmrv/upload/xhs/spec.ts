import {
  specKind,
  type ProductSpecRule,
  type SourceGoods,
  type SpecCandidate,
  type UploadSpec,
} from '@/project/records/upload'
import type { XhsVariation } from '@/project/records/xiaohongshu'
import { takeFrom } from '../../utils/utils'
import { copySpec } from '../common/spec'

/** The category decides which specs are allowed (its variations), but not their values. */
export const createSpecRule = (variations: XhsVariation[]): ProductSpecRule => ({
  max_spec_num_limit: 2,
  support_property_diy: true,
  support_custom_input: false,
  required_spec_details: [],
  custom_spec_details: variations.map(({ id, name }) => ({ spec_id: id, spec_name: name })),
})

const takeMatching = (pool: SpecCandidate[], name: string): SpecCandidate | undefined =>
  takeFrom(pool, ({ spec_name }) => spec_name === name) ??
  takeFrom(pool, ({ spec_name }) => spec_name.startsWith(name)) ??
  takeFrom(pool, ({ spec_name }) => spec_name.includes(name))

/**
 * Finds a variation for each spec of the goods: one with a matching name, or else the next one that is left. If there
 * are too few, there are no specs at first, and the user adds them.
 */
export function createCategorySpecs(
  { product_spec_rule: rule }: { product_spec_rule: ProductSpecRule },
  goods: SourceGoods,
): UploadSpec[] {
  const pool = [...rule.custom_spec_details]
  const variations = goods.spec
    .slice(0, rule.max_spec_num_limit)
    .map(({ spec_name }) => takeMatching(pool, spec_name))
    .map((variation) => variation ?? pool.shift())
  if (!variations.every((variation) => variation !== undefined)) return []

  return variations.map(({ spec_id, spec_name }, position) => ({
    ...copySpec({ spec_id, spec_name, is_upload_image: position === 0 ? 1 : 0, list: [] }),
    property_type: specKind.flat,
  }))
}
