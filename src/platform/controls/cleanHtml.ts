import DOMPurify from 'dompurify'

const TAGS =
  'a abbr address article b big blockquote br caption center cite code col colgroup dd del div dl dt em figcaption figure font h1 h2 h3 h4 h5 h6 hr i img ins li mark ol p pre s section small span strike strong sub sup table tbody td tfoot th thead tr tt u ul'.split(
    ' ',
  )
const ATTRIBUTES =
  'href src alt title width height align valign color size face bgcolor border cellpadding cellspacing colspan rowspan start style'.split(
    ' ',
  )

/** Allowed styles. None of them can move an element out of the text. */
const STYLES = new Set(
  'color background-color font-size font-weight font-style line-height letter-spacing text-align text-decoration text-indent vertical-align white-space word-break width max-width height border border-color border-width border-style border-collapse border-radius padding padding-left padding-right padding-top padding-bottom margin margin-left margin-right margin-top margin-bottom list-style-type'.split(
    ' ',
  ),
)
const HARMLESS_VALUE = /^[\w\s#%.,()!-]+$/
const LOADS_OR_MOVES = /url|expression|var\(|calc|(^|[\s,(])-[\d.]/i

const cleanStyle = (style: string): string =>
  style
    .split(';')
    .map((rule) => {
      const colon = rule.indexOf(':')
      return { name: rule.slice(0, colon).trim().toLowerCase(), value: rule.slice(colon + 1).trim() }
    })
    .filter(
      ({ name, value }) => STYLES.has(name) && HARMLESS_VALUE.test(value) && !LOADS_OR_MOVES.test(value),
    )
    .map(({ name, value }) => `${name}: ${value}`)
    .join('; ')

let cleaner: typeof DOMPurify | undefined
const getCleaner = (): typeof DOMPurify => {
  if (cleaner) return cleaner
  cleaner = DOMPurify(window)
  cleaner.addHook('uponSanitizeAttribute', (_node, attribute) => {
    if (attribute.attrName !== 'style') return
    attribute.attrValue = cleanStyle(attribute.attrValue)
    if (!attribute.attrValue) attribute.keepAttr = false
  })
  return cleaner
}

/** Reduces HTML from the server to harmless tags, attributes and styles. Whatever is passed to `v-html` must go through it. */
export const cleanHtml = (html: string): string =>
  getCleaner().sanitize(html, {
    ALLOWED_TAGS: TAGS,
    ALLOWED_ATTR: ATTRIBUTES,
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  })
