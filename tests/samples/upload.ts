import type { Samples } from '../sweep/samples'

export default { 'pages/upload/pdd/pdd': { query: { id: '10001' } } } satisfies Samples
