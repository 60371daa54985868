import type { Samples } from '../sweep/samples'

export default {
  'pages/common/activity/activity': { query: { id: 12 } },
} satisfies Samples
