/*
 * Supplies query values or stored data for the entry, account and common pages, and names the
 * target page for old routes that redirect. Values that depend on the running origin are built
 * inside prepare.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/index/index': { redirectsTo: 'pages/tabbar/home/home' },
  'pages/index/Goods/product': { query: { id: 10001 }, redirectsTo: 'pages/goods/details/details' },
  'pages/index/Shop/Detail': { query: { shop_id: 1003 }, redirectsTo: 'pages/shop/details/details' },
  'pages/me/login': { redirectsTo: 'pages/account/register/register' },
  'pages/account/messageVerity/messageVerity': { query: { type: 3, mobile: '13800138000' } },
  'pages/common/modal/modal': {
    query: { data: JSON.stringify({ title: '温馨提示', content: '确定要取消订单么？' }) },
  },
  'pages/common/protocol/protocol': { query: { type: 2 } },
  'pages/common/webview/webview': { prepare: () => ({ url: `${location.origin}/api/web/app` }) },
  'pages/common/error/error': { query: { msg: '链接已失效' } },
  'pages/common/error/pay': { query: { type: 2, msg: '余额不足' } },
  'pages/common/upgrade/upgrade': {
    // Announces an update through local storage. The key is taken from the app's own
    // configuration, so the sample follows a change of that key, and version_code is text, not a
    // number.
    prepare: ({ $app }) => {
      const download_url = `${location.origin}/api/files/packages/market.apk`
      const update = { version: '9.0.0', version_code: '900', desc: '下单更快了', download_url }
      localStorage.setItem($app.config.upgradeKey, JSON.stringify(update))
    },
  },
} satisfies Samples
