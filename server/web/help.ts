import { webPage } from './page'

const article = (title: string, ...sections: [heading: string, text: string][]) =>
  webPage(
    title,
    `<h1>${title}</h1>${sections.map(([heading, text]) => `<h2>${heading}</h2><p>${text}</p>`).join('')}`,
  )

export const tutorialPage = article(
  '使用手册',
  ['1. 找货', '在首页选择站点，按分类、关键词或图片搜索商品，也可以在“市场”里逛档口。'],
  ['2. 下单', '选好规格后加入代发车或直接下单，填写买家的收件信息并选择快递。'],
  ['3. 付款', '用余额或支付宝付款。仓库当天拿货、验货并发给您的买家。'],
  ['4. 跟进', '缺货、下架等情况会出现在“消息 - 用户通知”里，请及时处理。'],
)

export const contactPage = article(
  '商务合作',
  ['档口入驻', '在“我的 - 我的服务”中提交入驻申请，站点负责人会在三个工作日内联系您。'],
  ['快递、仓储及其他合作', '请写信到 business@example.com，并留下公司名称和联系方式。'],
)

/** By the last part of the address, which may end with "_" and a site code. */
export const helpPages = {
  problem: article(
    '常见问题',
    ['一件也能发货吗？', '可以。所有商品一件起批，由站点仓库代发。'],
    ['付款后多久发货？', '现货一般当天发出；截单后付款的订单，次日处理。'],
    ['余额可以提现吗？', '可以。在“我的钱包”绑定提现账号后即可申请。'],
  ),
  refundProblem: article(
    '售后指南',
    ['还没发货', '在订单详情中申请“仅退款”，货款退回账户余额。'],
    ['已经发货', '申请“退货退款”，把商品寄到下单站点的退货地址，并填写快递单号。'],
    ['多久到账？', '仓库验收后退款，进度可在售后详情中查看。'],
  ),
  dropShipProblem: article(
    '代发常见问题',
    ['看不到店铺的订单？', '请检查店铺授权是否过期，再重新同步订单。'],
    ['为什么要关联商品？', '关联后，仓库才知道买家买的是哪个档口的哪一款。'],
    ['快递单号会回传吗？', '会。发货后单号自动同步到您的店铺。'],
  ),
}
