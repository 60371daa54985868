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

/** An icon by its name, or by its code point in the table of `scripts/icons.ts`. */
export type Icon = IconName | `U+${string}`

/** A code point may be written as "U+E83B", "e83b" or "&#xe83b;". */
const codePoint = /^(?:U\+|\\u|&#x|0x)?([0-9a-f]{4,5});?$/i

/**
 * The character to draw in the icon font. `code` is a code point, an icon's name or the character itself; `name` is used
 * only without `code`. An unknown name returns ''.
 */
export function glyph(code: string, name: IconName | '' = ''): string {
  if (!code) return name && Object.hasOwn(glyphs, name) ? glyphs[name] : ''
  if (Object.hasOwn(glyphs, code)) return glyphs[code as IconName]
  const hex = codePoint.exec(code)?.[1]
  return hex ? String.fromCodePoint(parseInt(hex, 16)) : code
}
