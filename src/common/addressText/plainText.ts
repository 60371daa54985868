const FULL_WIDTH = 0xfee0

/** Two copies of a text, one behind the other. */
const REPEATED = /^\s*(\S.{13,}?[^\s,，;；])[\s,，;；]*\1\s*$/s

/** Writes digits, spaces and separators in one way, and removes emoji, invisible characters and the times of messages. */
export const toPlainText = (pasted: string): string =>
  pasted
    .replace(REPEATED, '$1')
    .replace(/[０-９Ａ-Ｚａ-ｚ＋－＃＊／｜～]/g, (char) =>
      String.fromCharCode(char.charCodeAt(0) - FULL_WIDTH),
    )
    .replace(/\p{Extended_Pictographic}|[\u{1f3fb}-\u{1f3ff}]/gu, ' ')
    .replace(/[\u200b-\u200f\u202a-\u202e\u2060\ufeff]|\u20e3|\ufe0f/g, '')
    .replace(/\r\n?/g, '\n')
    .replace(/[^\S\n\t]|["“”{}]/g, ' ')
    .replace(/收 *[货件] *人|联 *系 *人|手 *机|电 *话|地 *址|姓 *名/g, (label) => label.replace(/ /g, ''))
    .replace(/[‐-―−]/g, '-')
    .replace(/[<《〈〔〖「『]([^<>《》〈〉〔〕〖〗「」『』\n]*)[>》〉〕〗」』]/g, '（$1）')
    // "李四（收）"
    .replace(/(\p{L}) ?[(（[【]收[)）\]】]/gu, '$1收 ')
    .replace(/[。;；|]/g, '，')
    // "【浙江省…】李四"
    .replace(/^【([^】]{9,})】/gm, '$1\n')
    // "李四*139…*浙江省…", but not the hidden digits of "139****1111"
    .replace(/^[^*]*(?:\*[^*]+){2,}\*?$/, (text) => text.replace(/\*/g, '，'))
    // An order number such as "P0337261193"
    .replace(/(^|[\s,，:：])[A-Z]{1,3}(?!1[3-9]\d{9}(?!\d))\d{9,}(?=$|[\s,，])/g, '$1')
    // "小美 2026/12/25 14:03:22" above a message
    .replace(
      /^[^\d\n]{0,20}(?: (?:\d{4}[-/.年])?\d{1,2}[-/.月]\d{1,2}日?)? \d{1,2}:\d{2}(?::\d{2})? *$/gm,
      '',
    )
    .replace(/^([^\d\n]*[\s:：]|)@\S+/gm, '$1')
    // "（虚拟号，1月12日前有效）"
    .replace(/[(（][^()（）]*有效(?:期[^()（）]*)?[)）]/g, ' ')
    // "实付款 ￥59.00", but only the amount in "3栋501 ￥59.00"
    .replace(/(?:(^|[\s,，(（])[^\s\d,，]+ *)?[¥￥] *[\d.]+/g, '$1')
    // The numbers of a list: "1.李四"
    .replace(/(^|[:：]) *\d[.、)）](?!\d{1,4}(?![\d -]))/gm, '$1')
    // The number of a row in a table
    .replace(/^\s*\d{1,2}[ \t]+(?=\p{L})(?![栋幢号楼座单弄期组室])/u, '')
    // "[0678]李四"
    .replace(/(^|[\s,，])(\[\d{3,6}\]) ?(\p{L}[^\s,，]*)/gu, '$1$3$2')
    .replace(/\s*转?分机号? *[:：]? *(?=\d)/g, '转')
    .replace(/(^|\D)(?:\d{4}[-/.年]\d{1,2}[-/.月]\d{1,2}日? *)?\d{1,2}:\d{2}(?::\d{2})?(?![\d后])/g, '$1 ')
