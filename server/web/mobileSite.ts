import { webPage } from './page'

type Topic = [title: string, text: string]

const NOTE = '<small>这里是测试服务器，页面仅为示意。</small>'

const sellerTopics: Record<string, Topic> = {
  'home/': ['卖家中心', '在这里发布商品、处理备货单、查看档口的账单和数据。'],
  'order/standy/statisticians/': ['备货统计', '今天还没有需要备货的订单。'],
  'booth/statisticians/': ['档口数据', '档口的访客、收藏和销量每天更新一次。'],
}

/** `path` is the part of the address after "/m/seller/". */
export const sellerPages = Object.entries(sellerTopics).map(([path, [title, text]]) => ({
  path,
  page: webPage(title, `<h1>${title}</h1><p>${text}</p>${NOTE}`),
}))

const oldTopics: Record<string, Topic> = {
  'convenience/convenienceList': ['招聘招租', '您还没有发布招聘或招租信息。'],
  'factory/mylist': ['我的工厂', '您还没有登记工厂。'],
  'me/shop/List/StallInfo': ['档口设置', '修改档口的名称、地址和联系方式。'],
  'me/shop/List/qyInfo': ['企业信息', '上传营业执照，完成企业认证。'],
  'me/shop/release/index': ['发布商品', '填写标题、价格和规格，上传商品图片。'],
  'me/shop/List/GoodsList': ['商品列表', '管理在售和已下架的商品。'],
  'me/shop/OrdList': ['档口账单', '按天查看拿货和退货的账单。'],
  'me/shop/Matspace/index': ['素材空间', '保存商品的图片和视频。'],
  'me/shop/List/GoodsInfo': ['平台上货信息', '查看哪些商品被上到了各平台的店铺。'],
  'me/shop/List/Collect': ['已收藏店铺的用户', '查看关注了档口的用户。'],
  'me/shop/List/scope': ['档口积分', '按时备货、及时处理退货可以获得积分。'],
  'me/shop/Recharge': ['档口充值', '为档口账户充值。'],
}

/**
 * The older web app has a single address; the route is the part after "#". With coordinates it shows the map, without a
 * route the board.
 */
export const oldSitePage = webPage(
  '网页版',
  `<h1></h1><p></p>${NOTE}
<script>
  const [route, query] = location.hash.replace('#/pages/', '').split('?')
  if (!location.hash) location.replace('board')
  if (new URLSearchParams(query).has('lat')) location.replace('map' + location.hash)
  const [title, text] = ${JSON.stringify(oldTopics)}[route] || ['网页版', '这个地址属于网页版。']
  document.title = document.querySelector('h1').textContent = title
  document.querySelector('p').textContent = text
</script>`,
)
