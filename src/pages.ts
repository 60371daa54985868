import type { TitleBarButton, PageRecord, PageStyle, TabItem, ViewLoader } from '@/platform'

const edit: TitleBarButton = { text: '编辑', look: 'text' }
const agreement: TitleBarButton = { text: '代发协议', look: 'bold' }
const icon = (text: string): TitleBarButton => ({ text, look: 'icon' })

type Row<Path> = [route: Path, title: string, styles?: PageStyle[], button?: TitleBarButton]
/** Lets the compiler keep each route as a literal type. */
const pageTable = <Path extends string>(rows: Row<Path>[]) => rows

/** Every page of the app: route, title until the page sets another, how it differs from the default, and its button in the title bar. */
const table = pageTable([
  ['pages/index/index', '', ['quit', 'own-bar', 'bounces']],
  ['pages/tabbar/home/home', '首页', ['quit', 'own-bar']],
  ['pages/tabbar/shop/shop', '逛市场', ['quit', 'own-bar']],
  ['pages/tabbar/message/message', '消息', ['quit', 'bounces']],
  ['pages/tabbar/shopCart/shopCart', '代发车', ['quit'], edit],
  ['pages/tabbar/mine/mine', '我的', ['quit']],
  ['pages/shopCart/shopCart', '代发车', [], edit],

  ['pages/index/Shop/Detail', '', ['bounces']],

  ['pages/index/Goods/product', '', ['bounces']],

  ['pages/me/login', '', ['bounces']],

  ['pages/account/login/password', '登录', ['white-bar', 'white-page', 'slides-up']],
  ['pages/account/login/message', '登录', ['white-bar', 'white-page', 'slides-up']],
  ['pages/account/register/register', '注册', ['white-bar', 'white-page']],
  ['pages/account/forgetPassword/forgetPassword', '忘记密码', ['white-bar', 'white-page']],
  ['pages/account/messageVerity/messageVerity', '安全验证', ['white-bar', 'white-page']],
  ['pages/account/setter/setter', '账号与安全'],
  ['pages/account/resetName/resetName', '修改昵称', ['white-page']],
  ['pages/account/resetMobile/resetMobile', '绑定手机', ['white-page']],
  ['pages/account/resetEmail/resetEmail', '绑定邮箱', ['white-page']],
  ['pages/account/resetPassword/resetPassword', '修改密码', ['white-page']],
  ['pages/account/deleteAccount/deleteAccount', '注销账号', ['white-page']],

  ['pages/common/protocol/protocol', '', ['white-bar', 'white-page', 'bounces']],
  ['pages/common/modal/modal', '', ['overlay', 'fades-in']],
  ['pages/common/changeSites/changeSites', '', ['overlay', 'slides-up']],
  ['pages/common/upgrade/upgrade', '', ['overlay', 'fades-in']],
  ['pages/common/webview/webview', ''],
  ['pages/common/appDownload/appDownload', 'app分享', ['bounces']],
  ['pages/common/ai/ai', 'AI制图'],
  ['pages/common/error/error', '', ['bounces']],
  ['pages/common/test/test', '', ['bounces']],
  ['pages/common/error/pay', '支付失败', ['bounces']],
  ['pages/common/search/search', '搜索页', ['own-bar']],
  ['pages/common/search/goods/goods', '搜索商品', ['own-bar']],
  ['pages/common/search/shop/shop', '搜索档口', ['own-bar']],
  ['pages/common/search/image/image', '搜同款', ['own-bar']],
  ['pages/common/category/category', '分类'],
  ['pages/common/activity/activity', ''],
  ['pages/common/activity/intro', ''],

  ['pages/goods/list/list', '商品列表'],
  ['pages/goods/list/gift', '礼品列表'],

  ['pages/goods/details/details', '商品详情', [], icon('\uE826')],
  ['pages/goods/details/image/image', '图片下载'],

  ['pages/shop/list/rank', '档口排行榜'],
  ['pages/shop/list/list', '档口列表'],

  ['pages/shop/details/details', '档口详情', ['own-bar']],
  ['pages/shop/details/category/category', '档口分类'],
  ['pages/shop/details/goods/goods', '档口商品', ['own-bar']],
  ['pages/shop/details/search/search', '档口搜索', ['own-bar']],
  ['pages/shop/details/info/info', '档口信息'],
  ['pages/shop/details/map/map', '档口定位'],

  ['pages/servedMarket/lease/lease', '招聘招租'],

  ['pages/notice/system/system', '平台通知'],
  ['pages/notice/system/details/details', '', ['white-page', 'bounces']],
  ['pages/notice/activity/activity', '活动通知'],
  ['pages/notice/customService/customService', '官方客服', [], icon('\uE61B')],
  ['pages/notice/customService/chat/chat', '', [], icon('\uE73A')],
  ['pages/notice/user/user', '用户消息'],
  ['pages/notice/order/order', '订单通知'],
  ['pages/notice/upload/upload', '上货通知'],
  ['pages/notice/shop/shop', '档口通知'],
  ['pages/notice/problem/problem', ''],
  ['pages/notice/contactUs/contactUs', '商业合作'],

  ['pages/upload/dy/dy', '抖音上货'],
  ['pages/upload/pdd/pdd', '拼多多上货'],
  ['pages/upload/tb/tb', '淘宝上货'],
  ['pages/upload/jd/jd', '京东上货'],
  ['pages/upload/ks/ks', '快手上货'],
  ['pages/upload/xhs/xhs', '小红书上货'],
  ['pages/upload/sph/sph', '微信小店上货'],

  ['pages/order/payOrder/payOrder', '订单支付'],
  ['pages/order/submitOrder/submitOrder', '手工下单', [], agreement],
  ['pages/order/submitOrder/submitDropShippingOrder', '代发下单', [], agreement],
  ['pages/order/submitOrder/submitGiftOrder', '礼品代发', [], agreement],
  ['pages/order/setConfig/setConfig', '下单配置'],
  ['pages/order/list/list', '订单列表', ['bounces']],
  ['pages/order/list/history', '历史订单'],
  ['pages/order/list/waitDeliver', '待发货订单'],
  ['pages/order/details/details', '订单详情'],
  ['pages/order/details/logs/logs', '操作日志'],
  ['pages/order/details/resetAddress/resetAddress', '修改订单地址'],
  ['pages/order/details/resetGoods/resetGoods', '修改订单商品'],
  ['pages/order/details/resetCourier/resetCourier', '修改快递'],
  ['pages/order/details/resetGiftOrder/resetGiftOrder', '换礼品单'],
  ['pages/order/details/video/video', '订单视频'],
  ['pages/order/details/logistics/logistics', '物流详情'],
  ['pages/order/redress/redress', '订单理赔'],
  ['pages/order/redress/details/details', '理赔详情'],
  ['pages/order/applyRefund/applyRefund', '申请售后'],
  ['pages/order/refundDetails/refundDetails', '售后详情'],
  ['pages/order/refundDetails/record/record', '售后记录'],

  ['pages/e-commerce/dropshipping/index', '代发管理'],
  ['pages/e-commerce/dropshipping/order/order', '代发订单', [], icon('\uE627')],
  ['pages/e-commerce/dropshipping/order/bindGoods/bindGoods', '绑定代发商品'],
  ['pages/e-commerce/dropshipping/order/splitOrder/splitOrder', '拆分订单'],
  ['pages/e-commerce/dropshipping/shopManagement/shopManagement', '店铺管理'],
  ['pages/e-commerce/dropshipping/statistics/statistics', '代发统计', [], icon('\u100B')],
  ['pages/e-commerce/dropshipping/shopManagement/setConfig/setConfig', '店铺下单配置'],
  ['pages/e-commerce/dropshipping/shopManagement/setConfig/setSiteConfig', '站点下单配置'],
  ['pages/e-commerce/lackGoodsList/lackGoodsList', '缺货统计'],
  ['pages/e-commerce/lackGoodsList/resetGoods/resetGoods', '批量换款'],
  ['pages/e-commerce/returnSendBack/returnSendBack', '退件寄回'],
  ['pages/e-commerce/returnSendBack/edit/edit', '申请异常寄回'],
  ['pages/e-commerce/returnStocking/returnStocking', '退货/备货仓'],
  ['pages/e-commerce/returnStocking/edit/edit', '申请退件寄回'],
  ['pages/e-commerce/returnAddress/returnAddress', '退货地址'],
  ['pages/e-commerce/refundTask/refundTask', '售后任务'],
  ['pages/e-commerce/refundTask/details/details', '售后任务详情'],
  ['pages/e-commerce/refundTask/apply/apply', '添加售后任务'],
  ['pages/e-commerce/refundList/refundList', '退货列表'],
  ['pages/e-commerce/backOrder/backOrder', '缺货列表'],
  ['pages/e-commerce/backOrder/details/details', '缺货详情'],

  ['pages/mine/collectGoods/collectGoods', '收藏商品', [], edit],
  ['pages/mine/collectShop/collectShop', '关注档口', [], edit],
  ['pages/mine/history/history', '浏览历史'],
  ['pages/mine/upload/index', '上货管理'],
  ['pages/mine/upload/record/record', '上货记录'],
  ['pages/mine/upload/record/details/details', '上货详情'],
  ['pages/mine/upload/shopManagement/shopManagement', '上货管理'],
  ['pages/mine/upload/shopManagement/setConfig/setConfig', '', ['bounces']],
  ['pages/mine/upload/shopManagement/setConfig/setAutoConfig', '', ['bounces']],
  ['pages/mine/upload/task/task', '上款任务管理'],
  ['pages/mine/cloudGoods/cloudGoods', '云商品库'],
  ['pages/mine/cloudGoods/goodsList/goodsList', '商品列表'],
  ['pages/mine/cloudGoods/taskList/taskList', '任务列表'],
  ['pages/mine/cloudWarehouse/index', '我的云仓'],
  ['pages/mine/cloudWarehouse/supplier/supplier', '供应商列表'],
  ['pages/mine/cloudWarehouse/supplier/edit/edit', ''],
  ['pages/mine/cloudWarehouse/goodsList/goodsList', '云仓商品列表'],
  ['pages/mine/cloudWarehouse/applyStockIn/applyStockIn', '入库申请列表'],
  ['pages/mine/cloudWarehouse/applyStockIn/edit/edit', ''],
  ['pages/mine/cloudWarehouse/applyStockIn/edit/selectGoodsList/selectGoodsList', '选择云仓商品'],
  ['pages/mine/cloudWarehouse/fundsRecord/fundsRecord', '资金流水'],
  ['pages/mine/cloudWarehouse/goodsStock/goodsStock', '云仓库存'],
  ['pages/mine/cloudWarehouse/applyStockOut/applyStockOut', '出库申请'],
  ['pages/mine/cloudWarehouse/applyStockOut/edit/edit', ''],
  ['pages/mine/cloudWarehouse/applyStockOut/details/details', '出库详情'],
  ['pages/mine/cloudWarehouse/addGoods/addGoods', ''],
  ['pages/mine/cloudWarehouse/submitOrder/submitOrder', '云仓下单'],
  ['pages/mine/cloudWarehouse/submitOrder/submitDropShippingOrder', '云仓代发'],
  ['pages/mine/setter/setter', '设置'],
  ['pages/mine/setter/infoList/infoList', '个人信息收集清单'],
  ['pages/mine/setter/about/about', '关于我们'],
  ['pages/mine/shippingAddress/shippingAddress', '收货地址'],
  ['pages/mine/shippingAddress/edit/edit', '编辑收货地址', ['white-page']],
  ['pages/mine/coupon/coupon', '优惠券', ['bounces']],
  ['pages/mine/wallet/wallet', '我的钱包'],
  ['pages/mine/wallet/withdrawalAccount/withdrawalAccount', '提现账号'],
  ['pages/mine/wallet/withdrawalAccount/edit/edit', '绑定提现账号'],
  ['pages/mine/wallet/withdrawalDetails/withdrawalDetails', '提现进度'],
  ['pages/mine/wallet/withdrawal/withdrawal', '余额提现'],
  ['pages/mine/wallet/recarg/recarg', '余额充值'],
  ['pages/mine/wallet/record/record', '资金记录'],
  ['pages/mine/lease/lease', '我的招聘招租'],
  ['pages/mine/factory/factory', '我的工厂'],
  ['pages/mine/shop/shop', '我的档口'],
  ['pages/mine/shop/apply/apply', '档口入驻'],
  ['pages/mine/shop/menu/menu', '', ['bounces']],
  ['pages/mine/shop/upload/upload', '用户上传商品信息'],
  ['pages/mine/shop/scope/scope', '档口积分'],
  ['pages/mine/shop/recharge/recharge', '', ['bounces']],
  ['pages/mine/brand/brand', '吊牌中心'],
  ['pages/mine/brand/apply/apply', '吊牌申请'],
  ['pages/mine/brand/applyList/applyList', '申请列表'],
  ['pages/mine/sellersDiscount/sellersDiscount', '档口优惠'],
  ['pages/mine/sellersDiscount/details/details', '优惠详情'],
  ['pages/mine/sellersDiscount/apply/apply', '优惠申请'],
  ['pages/mine/sellersDiscount/edit/edit', '修改优惠'],
])

type Path = (typeof table)[number][0]

declare module '@/platform' {
  /* eslint-disable @typescript-eslint/no-empty-object-type */
  interface Routes extends Record<`/${Path}`, true> {}
  interface TabRoutes extends Record<`/${Extract<Path, `pages/tabbar/${string}`>}`, true> {}
  /* eslint-enable @typescript-eslint/no-empty-object-type */
}

export const pages: PageRecord[] = table.map(([route, title, styles = [], button]) => ({
  route,
  title,
  styles,
  button,
}))

// No picture has the number 1.
export const tabs: TabItem[] = [
  { text: '首页', route: 'pages/tabbar/home/home', number: 0 },
  { text: '市场', route: 'pages/tabbar/shop/shop', number: 2 },
  { text: '消息', route: 'pages/tabbar/message/message', number: 3 },
  { text: '代发车', route: 'pages/tabbar/shopCart/shopCart', number: 4 },
  { text: '我的', route: 'pages/tabbar/mine/mine', number: 5 },
].map(({ text, route, number }) => ({
  text,
  route,
  picture: `/static/tabbar/m/tabBar_item${number}.png`,
  selectedPicture: `/static/tabbar/m/tabBar_item${number}_select.png`,
}))

/** Pages that are opened often and from many places. Their files are loaded in advance, while the browser is idle. */
export const likelyPages: Path[] = [
  'pages/common/modal/modal',
  'pages/goods/details/details',
  'pages/tabbar/shop/shop',
  'pages/tabbar/shopCart/shopCart',
  'pages/tabbar/mine/mine',
  'pages/tabbar/message/message',
  'pages/goods/list/list',
  'pages/common/search/search',
  'pages/order/list/list',
  'pages/order/details/details',
  'pages/account/login/password',
]

/** Rendered in advance, out of sight. It must send its requests only when it is shown. */
export const slowestTab: Path = 'pages/tabbar/shopCart/shopCart'

type View = Awaited<ReturnType<ViewLoader>>

/** Every start opens these two, so they are part of the app's first file. */
const startPages = import.meta.glob<View>(['./pages/index/index.vue', './pages/tabbar/home/home.vue'], {
  eager: true,
})

/** The page of a route is the file of that name. A route without one fails the build. */
export function view(route: string): ViewLoader {
  const file = `./${route}.vue`
  return async () => startPages[file] ?? (await import('./pageFiles')).pageFiles[file]()
}
