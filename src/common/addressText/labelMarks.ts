/** `receiverPhone`: "收货人手机". `other`: a buyer. */
export type Label = 'ignored' | 'other' | 'receiverPhone' | 'phone' | 'region' | 'address' | 'name'

/** What may stand before the word that tells the label: "收货人电话", "详细地址". */
const OWNER =
  '(?:收货人?|收件人?|接收人?|收|联系人?|联络|取件人?|签收人?|客户|本人|家里|我|配送|邮寄|快递|送货|寄送|派送|详细|具体|所在|居住|家庭|公司|固定|移动|街道|单位|学校|发货|退货|您的|我的|新|原|现|通讯|真实){0,4}'
const BUYER = '(?:买家|下单人?|拍单人?|付款人?|会员|用户)'
const STRANGER =
  '(?:发货人?|发件人?|寄件人?|卖家|商家|店铺|店家|店主|老板|客服|快递员?|物流|驿站|档口|退货|供[货应]商|厂家|代理|家[属人]|老[婆公]|爱人|朋友|同事)'
const PHONE_NUMBER =
  '(?:手机号?码?|电话号?码?|联系方式|联系电话|联系号码|固话|座机|热线|(?:虚拟|隐私)号码?)(?:/(?:手机|电话))?'

/** In this order, so that "收货人电话" is a phone number and not a name. */
const LABELS: [Label, string][] = [
  [
    'ignored',
    `(?:买家|卖家|商家|客户|订单|收货|配送)?(?:备注|留言)|邮政编码|邮编|订单(?:编?号)?|${STRANGER}的?${PHONE_NUMBER}`,
  ],
  ['other', `(?:${BUYER}|客户)的?${PHONE_NUMBER}|买家的?(?:姓名|名字|名称)`],
  ['receiverPhone', `(?:收货|收件)[人方]?的?${PHONE_NUMBER}`],
  ['phone', `${OWNER}${PHONE_NUMBER}|Tel|Phone|Mobile`],
  // Not "喀什地区-喀什市"
  ['region', `${OWNER}(?:区域|省市区县?|省/市/区)|(?:所在|收货|收件|配送)地区`],
  ['address', `(?:${OWNER}|${BUYER})(?:地址|住址)|详址|Add(?:ress)?`],
  [
    'name',
    `(?:收货|收件|接收|联系|收货联系|取件|签收)[人者](?:姓名|名称?|名字)?|客户名称?|${OWNER}(?:姓名|名字)|收货方|收件方|Name`,
  ],
]
/** Common words, which are labels only before a colon. */
const WORDS: [Label, string][] = [
  [
    'ignored',
    '客服|快递员|卖家|商家|店家|店主|老板|供[货应]商|发货地|退货|赠品|款式|(?:订单|快递|物流|运单|交易|商品|货)(?:编?号|单号|公司|状态)|(?:商品|宝贝|产品)(?:名称|信息|标题)?|规格|颜色|尺码|尺寸|数量|件数|(?:订单|商品|实付|支付)?(?:金额|总价|价格)|实付款?|(?:下单|付款|支付|成交|创建|发货)时间|(?:支付|付款|配送|运送|发货)方式|运费|发票(?:信息|抬头)?|物品|托寄物|会员名|(?:客服)?微信号?|QQ|邮箱|身份证号?码?|国家(?:/地区)?|地址(?:类型|标签)',
  ],
  ['other', BUYER],
  ['phone', '号码|电|t'],
  ['region', `${OWNER}(?:地区|省份?|城市|市|区县?|县)`],
  [
    'address',
    `${OWNER}(?:街道|乡镇|镇|门牌号?|楼号|小区|址|街道门牌|楼栋|楼层|单元|宿舍|寝室|房间|房间?号|公司|学校|单位|位置)|[寄送发][到至往]|目的地`,
  ],
  ['name', '收[件货]?|名|客户|顾客|客人|to'],
]

const START = '(^|[\\s,，、()（）*⟧])'

/** "姓名(必填)：", "姓名*：" */
const REMARK = '(?:[(（][^()（）\\d\\n]*[)）]|\\*)?'

/** The ways to write a label, which becomes a mark such as ⟦phone⟧, and what is removed. */
const PATTERNS: [pattern: RegExp, mark: string][] = [
  // "买家昵称：小鱼 李四 139…"
  [/(?:买家|用户|客户|会员)?(?:昵称|旺旺|账号|ID) *[:：] *[^\s,，]*/g, ''],
  // "【收】李四"
  [/[【[(（]收[)）\]】](?= *\p{L})/gu, '⟦name⟧'],
  // "备用电话：138…", "打不通打138…", "139… 或 138…"
  [
    /(?:备用|备选|客服|售后|退换?货|第二个?|另[一外]?个?|打?不通|联系不上|没人接|或者?)(?:的|请|就|可以|联系方式|联系|打|拨|号码?|电话|手机)*[:：]?(?= *[+(]?\d[\d -]{7})/g,
    '⟦ignored⟧',
  ],
  // "到了打电话139…" is another number if the text has one already.
  [/(?:到了|有事)(?:请|就|联系|打|拨|电话)*[:：]?(?= *[+(]?\d[\d -]{7})/g, '⟦other⟧'],
  // "139…（家属138…）"
  [/(\d{4} ?[(（])[^\d()（）\n]{0,8}(?=1\d{10}[)）])/g, '$1⟦ignored⟧'],
  // A heading
  [/[【[]?(?:收货人?|收件人?|发货|地址|订单|物流|买家)信息[】\]]? *[:：]?/g, '\n'],
  // "姓名/电话：李四 139…"
  [
    /(?:(?:收货人|收件人|联系人)[及和/+、]|姓名[及和/+、]?)(?:手机|电话|联系方式)(?:[及和/+、]?地址)? *[:：]/g,
    '\n',
  ],
  ...LABELS.flatMap(([label, names]): [RegExp, string][] => [
    [
      new RegExp(
        `[【[]?(?:${names})[】\\]]?\\d?${REMARK}\\s*(?:[:：=是【→>~_]|-+|为(?!准)|[改换][成为]|就?写)|[【[](?:${names})[】\\]]`,
        'gi',
      ),
      `⟦${label}⟧`,
    ],
    [new RegExp(`${START}(?:${names})(?=[\\s\\d+,，.(（]|$)`, 'gi'), `$1⟦${label}⟧`],
  ]),
  // A buyer with an address is the receiver: "买家：李四 139… 浙江省…"
  [/(?:^|\s)买家 *[:：](?=.*\d[\d*]{6})(?=.*[省市区县])/g, '\n'],
  ...WORDS.map(([label, names]): [RegExp, string] => [
    new RegExp(`${START}(?:${names})\\s*[:：]`, 'gi'),
    `$1⟦${label}⟧`,
  ]),
  // "姓名李四", "地址浙江省…"
  [new RegExp(`${START}(?:收货人|收件人|联系人|姓名|名字|我叫)`, 'g'), '$1⟦name⟧'],
  [
    new RegExp(`${START}(?:收货|收件|详细|联系|配送|邮寄)?地址(?!准确|无误|[不没]变|还是|一样)`, 'g'),
    '$1⟦address⟧',
  ],
  // "收方 浙江省…", "收件 139… 李四"
  [/^收(?:[货件][人方]?|方)(?=[ :：]|$)[ :：]*/gm, ''],
  // "收李四 139…"
  [/^收[货件]? *(?![到费])(?=\p{L}.*\d{7})/gmu, '⟦name⟧'],
  // Buttons beside an address
  [
    /(^|\s)(?:复制|修改|编辑|查看|联系|(?:设为)?默认)(?:完整)?(?:地址|信息|物流|详情|买家|客服)?(?=\s|$)/g,
    '$1',
  ],
  // The first row of a table has only labels.
  [/^(?:[\s,，]*⟦\w+⟧){2,}[^\S\n]*$/gm, ''],
]

/** Puts a mark such as ⟦phone⟧ in place of each label. */
export const markLabels = (text: string): string =>
  PATTERNS.reduce((marked, [pattern, mark]) => marked.replace(pattern, mark), text)

export const isLabel = (title: string): boolean => markLabels(`${title.trim()}：`).startsWith('⟦')
