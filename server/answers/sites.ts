/*
 * Answers two site requests from the same part of the state: the whole group list, or the first
 * group's sites.
 */
import { makeSites } from '../data/sites'
import { ok } from '../reply'
import type { Group } from '../router'

/** The markets, called sites. */
export const sites: Group = ({ answer }) => {
  answer('POST', 'v1/site/getSiteGroupList', ({ state }) => ok(state.part(makeSites)))
  answer('POST', 'v1/site/getList', ({ state }) => ok(state.part(makeSites)[0].site))
}
