import { sizeGroups } from '../data/sizes'
import { ok } from '../reply'
import type { Group } from '../router'

/** The size groups of the listing forms. */
export const sizes: Group = ({ answer }) => {
  answer('POST', 'pt/upGoods/getSpecValueGroup', () => ok(sizeGroups))
}
