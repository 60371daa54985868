/*
 * Keeps the agreement texts as data and turns one of them into a page. The name from the address
 * is looked up in a table where several names can lead to the same agreement, whose title, lead
 * and sections are then put into markup. An unknown name gives `undefined`, which the caller has
 * to handle.
 */
import { webPage } from './page'

interface Agreement {
  title: string
  lead: string
  /**
   * The first text of a section is its heading; any number of paragraphs may follow, even none.
   */
  sections: [heading: string, ...paragraphs: string[]][]
}

/**
 * Listed under both the Android and the iOS name, so an edit shows at both addresses.
 */
const privacy: Agreement = {
  title: '隐私协议',
  lead: '本协议说明应用会用到您的哪些信息、为什么用、怎样由您掌控。',
  sections: [
    [
      '我们使用的信息',
      '注册和登录需要手机号；下单需要您填写的收件人姓名、电话和地址，这些信息只交给发货的仓库和快递公司。',
      '您主动上传的头像、商品图片和售后凭证会保存在平台的图片空间里。',
    ],
    [
      '手机权限',
      '相机和相册只在您拍照、选图、保存图片时使用，位置只在您选择档口地址时使用。拒绝某项权限，不影响使用其他功能。',
    ],
    [
      '保存在手机上的信息',
      '登录状态、搜索词和浏览历史保存在您的手机上。勾选“登录后保存密码”时，密码存入系统的安全存储，取消勾选即删除。',
    ],
    [
      '您的权利',
      '您可以随时修改昵称、头像、手机号和邮箱，也可以在“账号与安全”中注销账号。注销后，账号数据将被删除且无法恢复。',
    ],
  ],
}

const user: Agreement = {
  title: '用户协议',
  lead: '使用本应用进货、代发和上货，即表示您同意以下约定。',
  sections: [
    ['账号', '账号由您本人使用。请保管好密码和验证码，平台工作人员不会向您索要它们。'],
    [
      '下单与付款',
      '商品价格以档口实时拿货价为准。付款后发现价格变化或缺货时，平台会先通知您，再补差价或退款。',
    ],
    ['余额', '充值和退款进入账户余额，可用于支付订单，也可以提现到您本人的账户。'],
    ['您发布的内容', '上传到店铺的标题和图片由您负责。请勿使用他人的品牌、图片或虚假的描述。'],
  ],
}

/**
 * Section numbers aren't part of the data. They follow from the order, so inserting a section
 * renumbers those after it.
 */
const sharing: Agreement = {
  title: '个人信息共享清单',
  lead: '为完成以下服务，应用会把必要的信息交给合作方。除此之外不会共享您的个人信息。',
  sections: [
    ['快递公司', '共享收件人姓名、电话和地址，用于派送包裹。'],
    ['支付服务', '共享订单号和金额，用于完成充值和付款。'],
    ['您授权的店铺平台', '共享快递单号和发货状态，用于同步您的店铺订单。'],
    ['验证服务', '共享设备的基本信息，用于识别机器操作。'],
  ],
}

const dropShipping: Agreement = {
  title: '代发协议',
  lead: '一件代发由站点仓库拿货、验货、打包并发给您的买家。',
  sections: [
    ['拿货时间', '仓库每天分批打印备货单。截单后付款的订单，次日处理。'],
    ['缺货', '档口缺货时，您可以等待、更换商品或退款。选择“多件有货先发”的订单，有货的先发，缺货的退款。'],
    ['验货', '仓库核对款式、颜色和尺码。选择质检服务的订单，会另外检查明显的污渍和破损。'],
    ['面单', '包裹内不放批发价和档口信息。'],
  ],
}

const returns: Agreement = {
  title: '退货协议',
  lead: '退货前请先在订单中申请售后，并把商品寄到下单站点的退货地址。',
  sections: [
    ['可以退货的商品', '以商品详情页标明的退货条件为准。标明“不支持退货”的商品，只在质量问题时受理。'],
    ['商品状态', '请保持吊牌、包装完好，未穿着、未清洗。影响二次销售的商品会原样寄回，运费由寄件人承担。'],
    ['退款', '仓库验收后，货款退回账户余额。档口收取退货费的商品，从货款中扣除。'],
  ],
}

const disclaimer: Agreement = {
  title: '免责声明',
  lead: '每日自动上货会按照您的设置，把商品发布到您授权的店铺。',
  sections: [
    ['请您核对', '自动上货前请确认类目、价格区间和所选档口。发布后的标题、图片和价格由您负责。'],
    ['店铺规则', '各店铺平台的规则会变化。因违反平台规则造成的下架、扣分或罚款，由店铺经营者承担。'],
    ['服务中断', '网络故障或店铺授权过期时，当天的上货可能中断，恢复后不会自动补发。'],
  ],
}

/** By the last part of the address. Android and iOS have different addresses. */
const agreements: Record<string, Agreement> = {
  Apppripol: privacy,
  pripol_ios: privacy,
  Appuserpol: user,
  userpol_ios: user,
  AppSDKList: sharing,
  Generation: dropShipping,
  ReturnGoods: returns,
  disclaimer,
}

export function agreementPage(name: string) {
  // `hasOwn` leaves out inherited properties: without it, the name "constructor" would find a
  // function instead of an agreement.
  const agreement = Object.hasOwn(agreements, name) ? agreements[name] : undefined
  if (!agreement) return
  const { title, lead, sections } = agreement
  // Numbers start at 1: the first section of `user` becomes the heading "1. 账号" with one paragraph
  // below it.
  const text = sections.map(
    ([heading, ...paragraphs], index) =>
      `<h2>${index + 1}. ${heading}</h2>${paragraphs.map((paragraph) => `<p>${paragraph}</p>`).join('')}`,
  )
  // The texts enter the page as HTML, so a literal `<` or `&` in an agreement has to be written as
  // an entity. The requested name itself is not shown.
  return webPage(
    title,
    `<h1>${title}</h1><small>更新日期：2026年12月1日</small><p>${lead}</p>${text.join('')}`,
  )
}
