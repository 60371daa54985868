/*
 * Selects the upload records, one record's details and the task list by platform and type or id.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/mine/upload/record/record': { query: { platform: '1', type: '1' } },
  'pages/mine/upload/record/details/details': { query: { id: '9001', pt: '1' } },
  'pages/mine/upload/task/task': { query: { platform: '1', type: '1' } },
} satisfies Samples
