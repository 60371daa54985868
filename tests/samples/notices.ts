/*
 * Gives the notice, chat and own-shop pages their query values; the problem page has two samples,
 * for types 0 and 2.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/notice/system/details/details': { query: { id: 12 } },
  'pages/notice/problem/problem': [{ query: { type: 0 } }, { query: { type: 2 } }],
  'pages/notice/customService/chat/chat': { query: { id: 2, name: '广州站客服', site_code: 'www' } },
  'pages/mine/shop/shop': { query: { site: 'www' } },
  'pages/mine/shop/menu/menu': { query: { type: 0, site: 'www' } },
} satisfies Samples
