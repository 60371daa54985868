import type { Samples } from '../sweep/samples'

const shipped = { query: { id: '861204573920181031' } }

export default {
  'pages/order/details/details': shipped,
  'pages/order/details/logs/logs': shipped,
  'pages/order/details/logistics/logistics': shipped,
} satisfies Samples
