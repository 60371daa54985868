/*
 * Passes search words with site 1 to the goods and shop results, and a signed text to the activity
 * introduction.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/common/search/goods/goods': { query: { searchkey: '连衣裙', site: 1 } },
  'pages/common/search/shop/shop': { query: { searchkey: '衣', site: 1 } },
  'pages/common/activity/intro': { query: { id: 12, str: 'seller', sign: 'c2lnbg' } },
} satisfies Samples
