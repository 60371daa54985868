/*
 * Opens the upload form of seven platforms for the same goods, 10001, with the id as text as it
 * would stand in a link.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/upload/jd/jd': { query: { id: '10001' } },
  'pages/upload/ks/ks': { query: { id: '10001' } },
  'pages/upload/dy/dy': { query: { id: '10001' } },
  'pages/upload/pdd/pdd': { query: { id: '10001' } },
  'pages/upload/sph/sph': { query: { id: '10001' } },
  'pages/upload/tb/tb': { query: { id: '10001' } },
  'pages/upload/xhs/xhs': { query: { id: '10001' } },
} satisfies Samples
