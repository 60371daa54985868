/**
 * What people say around a receiver in chats. No name and no street consists of such words alone. None of them is made of
 * others, as "在吗" would be of "在" and "吗": that would take for ever in long texts.
 */
const WORDS = [
  '亲 哈喽 嗨 姐 哥 美女 好 ok 老板 老板娘 麻烦 辛苦 谢谢 多谢 感谢 请 帮 帮忙 我 我们 你 你们 您 给 把 替',
  '这里 这边 这个 这单 这件 那个 那单 那件 一单 一件 一下 下面 以下 如下 新地址 新的 重新 直接 全部 今天 明天 今晚',
  '尽快 尽早 尽量 早点 赶紧 快点 快一点 加急 急用 记得 可以 能 会 改 换 改成 换成 变 有变 更新 修改 核对 确认 错 对 填 收到 回复 复制',
  '个 单 地址 手机 手机号 电话 号码 微信 同号 名字 姓名 收货人 收件人 朋友 送朋友 东西 衣服 货 包裹 拍 付款 已付款',
  '代发 补发 寄 邮 发 发顺丰 发中通 发圆通 发申通 发韵达 发极兔 发邮政 发京东 走 出 到 往 去 至',
  '其他 其它 不变 没变 还是 上次 原来 一样 应该 以 为准 是 在 就 要 都 也 下 的 了 吧 哦 哈 啊 呀 呢 吗 哟 嘛 啦',
]
/** Emoji are written in brackets, but so are parts of addresses: "[西区]". */
const EMOJI = '微笑|愉快|偷笑|呲牙|可怜|捂脸|好的|OK|强|抱拳|握手|合十|爱心|拥抱|玫瑰|鼓掌'
const WORD = `(?:${WORDS.join(' ').replace(/ /g, '|')}|\\[(?:${EMOJI})\\])`

const START = '(^|[\\s,，:：!！?？~(（【])'
/** "地址改一下：", "麻烦今天发出" */
const PHRASE = new RegExp(`${START}${WORD}+(?=$|[\\s,，:：!！?？~.()（）】⟦]|[+\\d]{11})`, 'gi')
/** "帮我寄到浙江省", "寄给李四", "这单寄浙江省", but not "寄畅园" */
const BEGINNING = new RegExp(
  `${START}${WORD}*(?:[寄发邮][到往至给去]|寄(?![到往至给去宿存畅园语])|帮我?发|[改换][成为])(?:这[个里边]|下面|以下|我们?|您|的|地址)*(?=[\\p{L}\\d])`,
  'giu',
)

/** Not right behind a label: "收货人：好好" is a name. */
export const withoutTalk = (text: string): string =>
  text.replace(/⟧ +/g, '⟧').replace(PHRASE, '$1').replace(BEGINNING, '$1')
