export type Label = 'ignored' | 'phone' | 'region' | 'address' | 'name'

export interface Part {
  /** What the text calls this part; '' if nothing. Remarks, order numbers and the like are ignored. */
  label: Label | ''
  text: string
}

/** What may stand before the word that tells the label: "收货人电话", "详细地址". */
const OWNER =
  '(?:收货人?|收件人?|收|联系人?|取件人?|签收人?|客户|买家|顾客|配送|邮寄|快递|送货|寄送|派送|详细|具体|所在|居住|家庭|公司|备用|固定|移动|街道|单位|学校|发货|退货|您的|我的|新|原)*'

/** In this order, so that "收货人电话" is a phone number and not a name. */
const LABELS: [Label, string][] = [
  ['ignored', '(?:买家|卖家|商家|客户|订单|收货|配送)?(?:备注|留言)|邮政编码|邮编|订单编?号'],
  [
    'phone',
    `${OWNER}(?:手机号?码?|电话号?码?|联系方式|固话|座机|(?:虚拟|隐私)号码?)(?:/(?:手机|电话))?|Tel|Phone|Mobile`,
  ],
  ['region', `${OWNER}(?:地区|区域|省市区县?|省/市/区)`],
  ['address', `${OWNER}(?:地址|住址)|详址|Add(?:ress)?`],
  [
    'name',
    `(?:收货|收件|联系|取件|签收)人(?:姓名|名称?|名字)?|客户名称?|${OWNER}(?:姓名|名字)|收货方|收件方|Name`,
  ],
]
/** Common words, which are labels only before a colon. */
const WORDS: [Label, string][] = [
  [
    'ignored',
    '订单|(?:快递|物流|运单|交易|商品|货)(?:编?号|单号|公司|状态)|(?:商品|宝贝|产品)(?:名称|信息|标题)?|规格|颜色|尺码|尺寸|数量|件数|(?:订单|商品|实付|支付)?(?:金额|总价|价格)|实付款?|(?:下单|付款|支付|成交|创建|发货)时间|(?:支付|付款|配送|发货)方式|(?:买家|用户|客户|会员)?(?:昵称|旺旺|账号|ID)|微信号?|QQ|邮箱|身份证号?码?|国家(?:/地区)?|地址(?:类型|标签)',
  ],
  ['phone', '号码|电'],
  ['region', `${OWNER}(?:省份?|城市|市|区县?|县)`],
  ['address', `${OWNER}(?:街道|乡镇|镇|门牌号?|楼号|小区|址)`],
  ['name', '收|名|客户|to'],
]

const START = '(^|[\\s,，、()（）⟧])'

/** "姓名(必填)：" */
const REMARK = '(?:[(（][^()（）\\d\\n]*[)）])?'

/** The ways to write a label, which becomes a mark such as ⟦phone⟧, and what is removed. */
const PATTERNS: [pattern: RegExp, mark: string][] = [
  // "(李四 收)" and "(李四收，139…)", but not "(驿站代收)"
  [/[(（] *([^()（）\n]*[^()（）\n代签验回拒丰秋]) *收 *(?:[)）]|[,，](?= *\d))/g, '⟦name⟧$1\n'],
  // A heading
  [/[【[]?(?:收货人?|收件人?|地址)信息[】\]]? *[:：]?/g, '\n'],
  // "姓名/电话：李四 139…"
  [
    /(?:(?:收货人|收件人|联系人)[及和/+、]|姓名[及和/+、]?)(?:手机|电话|联系方式)(?:[及和/+、]?地址)? *[:：]/g,
    '\n',
  ],
  ...LABELS.flatMap(([label, names]): [RegExp, string][] => [
    [
      new RegExp(`[【[]?(?:${names})[】\\]]?\\d?${REMARK}\\s*[:：=是为]|[【[](?:${names})[】\\]]`, 'gi'),
      `⟦${label}⟧`,
    ],
    [new RegExp(`${START}(?:${names})(?=[\\s\\d+,，.(（]|$)`, 'gi'), `$1⟦${label}⟧`],
  ]),
  ...WORDS.map(([label, names]): [RegExp, string] => [
    new RegExp(`${START}(?:${names})\\s*[:：]`, 'gi'),
    `$1⟦${label}⟧`,
  ]),
  // "姓名李四", "地址浙江省…"
  [new RegExp(`${START}(?:收货人|收件人|联系人|姓名|名字)`, 'g'), '$1⟦name⟧'],
  [new RegExp(`${START}(?:收货|收件|详细|联系|配送|邮寄)?地址`, 'g'), '$1⟦address⟧'],
  // Buttons beside an address
  [/(^|\s)(?:复制|修改|编辑|查看|联系|默认)(?:地址|信息|物流|详情|买家|客服)?(?=\s|$)/g, '$1'],
  // Who wrote the message: "tb123456:"
  [/^\s*[^\n:：⟦⟧]+[:：] *\n/, ''],
  // The first row of a table has only labels.
  [/^(?:[\s,，]*⟦\w+⟧){2,}[^\S\n]*$/gm, ''],
]

/** Some texts name the sender too: "寄件人：… 收件人：…". */
const withoutSender = (text: string): string =>
  text.replace(
    /(^|[\s,，【[])(?:(?:寄件|发件)(?:人|方|信息|地址)?|寄 ?[:：](?=[^]*收))[^]*?(?=收(?:货|件)?(?:人|方|信息|地址)|收 ?[:：]|$)/g,
    '$1',
  )

/** A line: that of the label or, if it is empty, the next. */
const LINE = /^\s*.*/
/** Addresses may have several lines. A line such as "赠品：袜子" isn't one of them. */
const LINES = /^\s*.*(?:\n(?![^\s\d:：]+ *[:：]).*)*/
const VALUES: Record<Label, RegExp> = {
  // An order number ends at a space.
  ignored: /^ *[\w-]+(?= )|^.*/,
  phone: LINE,
  name: LINE,
  region: LINES,
  address: LINES,
}

function valueAndRest(label: Label, text: string): Part[] {
  const [value] = VALUES[label].exec(text) ?? ['']
  return [
    { label, text: value.trim() },
    { label: '', text: text.slice(value.length) },
  ]
}

/** Splits a text into its labelled values and what stands between them. */
export function splitByLabel(text: string): Part[] {
  const marked = PATTERNS.reduce((rest, [pattern, mark]) => rest.replace(pattern, mark), withoutSender(text))
  const [first, ...pieces] = marked.split(/⟦(\w+)⟧/)
  const parts: Part[] = [{ label: '', text: first }]
  for (let index = 0; index < pieces.length; index += 2)
    parts.push(...valueAndRest(pieces[index] as Label, pieces[index + 1]))
  return parts.filter(({ label }) => label !== 'ignored')
}
