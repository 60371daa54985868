/*
 * Lets the details and edit pages of a stall discount share application 505.
 */
import type { Samples } from '../sweep/samples'

const discount = { query: { id: 505 } }

export default {
  'pages/mine/sellersDiscount/details/details': discount,
  'pages/mine/sellersDiscount/edit/edit': discount,
} satisfies Samples
