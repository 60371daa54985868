const glyphs = {
  more: '\ue65a',
  right: '\ue65a',
  left: '\ue842',
  up: '\ue658',
  down: '\ue659',
  copy: '\ue83d',
  close: '\ue83b',
  check: '\ue845',
  filter: '\u100b',
  info: '\ue849',
  refresh: '\ue61b',
  add: '\ue629',
  delete: '\ue83c',
  clear: '\ue850',
  search: '\ue846',
  edit: '\ue624',
  time: '\ue834',
}

export type IconName = keyof typeof glyphs

/** By its name, or by a code point of the table in `scripts/icons.ts`. */
export type Icon = IconName | `U+${string}`

/** "U+E83B", "e83b" and "&#xe83b;" name a glyph as well as the character itself does. */
const codePoint = /^(?:U\+|\\u|&#x|0x)?([0-9a-f]{4,5});?$/i

/** The character of the icon font for a code point or, without one, for a name; nothing for an unknown name. */
export function glyph(code: string, name: IconName | '' = ''): string {
  if (!code) return name && Object.hasOwn(glyphs, name) ? glyphs[name] : ''
  if (Object.hasOwn(glyphs, code)) return glyphs[code as IconName]
  const hex = codePoint.exec(code)?.[1]
  return hex ? String.fromCodePoint(parseInt(hex, 16)) : code
}
