import { sizeGroups } from '../data/sizes'
import { ok } from '../reply'
import type { Group } from '../router'

/** The size groups that the upload forms offer. */
export const sizes: Group = ({ answer }) => {
  answer('POST', 'pt/upGoods/getSpecValueGroup', () => ok(sizeGroups))
}
