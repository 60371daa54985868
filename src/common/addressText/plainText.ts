const FULL_WIDTH = 0xfee0

/** Writes digits, spaces and separators in one way, and removes emoji, invisible characters and the times of messages. */
export const toPlainText = (pasted: string): string =>
  pasted
    .replace(/[０-９Ａ-Ｚａ-ｚ＋－＃＊／｜]/g, (char) => String.fromCharCode(char.charCodeAt(0) - FULL_WIDTH))
    .replace(/\p{Extended_Pictographic}|[\u{1f3fb}-\u{1f3ff}]/gu, ' ')
    .replace(/[\u200b-\u200f\u202a-\u202e\u2060\ufeff]|\u20e3|\ufe0f/g, '')
    .replace(/\r\n?/g, '\n')
    .replace(/[^\S\n\t]|["“”{}]/g, ' ')
    .replace(/收 *[货件] *人|联 *系 *人|手 *机|电 *话|地 *址|姓 *名/g, (label) => label.replace(/ /g, ''))
    .replace(/[‐-―−]/g, '-')
    .replace(/[。;；|]/g, '，')
    // "【浙江省…】李四"
    .replace(/^【([^】]{9,})】/gm, '$1\n')
    // "李四*139…*浙江省…", but not the hidden digits of "139****1111"
    .replace(/^[^*]*(?:\*[^*]+){2,}\*?$/, (text) => text.replace(/\*/g, '，'))
    // The numbers of a list: "1.李四"
    .replace(/^ *\d[.、)）](?!\d{1,4}(?![\d -]))/gm, '')
    // The number of a row in a table
    .replace(/^\s*\d{1,2}[ \t]+(?=\p{L})(?![栋幢号楼座单弄期组室])/u, '')
    // "[0678]李四"
    .replace(/(^|[\s,，])(\[\d{3,6}\]) ?(\p{L}[^\s,，]*)/gu, '$1$3$2')
    .replace(/\s*分机号? *[:：]? *(?=\d)/g, '转')
    .replace(/(^|\D)(?:\d{4}[-/.年]\d{1,2}[-/.月]\d{1,2}日? *)?\d{1,2}:\d{2}(?::\d{2})?(?!\d)/g, '$1 ')
