/*
 * Opens the withdrawal account editor with type 1.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/mine/wallet/withdrawalAccount/edit/edit': { query: { type: 1 } },
} satisfies Samples
