/*
 * Answers with what `allRegions` returns, whatever parameters the request carries.
 */
import { regions as allRegions } from '../data/regions'
import { ok } from '../reply'
import type { Group } from '../router'

/** Provinces, cities and districts. */
export const regions: Group = ({ answer }) => {
  answer('GET', 'v1/getRegion', () => ok(allRegions()))
}
