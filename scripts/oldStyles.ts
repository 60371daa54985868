import type { AtRule, Helpers, Plugin, Rule } from 'postcss'

type Split = Helpers['list']

/** The margins between its children that stand for the gaps of a flex box, each with the children that get it. */
function margins(rule: Rule, { space }: Split): [children: string, margin: string, value: string][] {
  const styles: Record<string, string> = {}
  rule.each((node) => {
    if (node.type === 'decl') styles[node.prop] = node.value
  })
  if (styles.display?.includes('grid')) return []
  const [row = '0', column = row] = space(styles.gap ?? '')
  const between = ':not(:last-child)'
  const sizes: ReturnType<typeof margins> = styles['flex-direction']?.startsWith('column')
    ? [[between, 'margin-bottom', styles['row-gap'] ?? row]]
    : [
        [between, 'margin-right', styles['column-gap'] ?? column],
        ['*', 'margin-bottom', styles['flex-wrap'] === 'wrap' ? (styles['row-gap'] ?? row) : '0'],
      ]
  return sizes.filter(([, , size]) => size !== '0')
}

/** `min()` and `max()` become their last value, which is the right one for usual sizes. */
const withoutLimits = (value: string, { comma }: Split): string =>
  value.replace(
    /\b(?:min|max)\(((?:[^()]|\([^()]*\))*)\)/g,
    (_, values: string) => `calc(${comma(values).at(-1)})`,
  )

/**
 * Matches web views whose flex boxes have no gaps. Android's got them with version 84, together with `revert`, and iPhones
 * with iOS 14.5, together with `inset`.
 */
const WITHOUT_GAPS = '(not (color: revert)) or ((-webkit-touch-callout: none) and (not (inset: 0)))'

/**
 * Substitutes for styles that old web views lack.
 * - `inset`, which came with version 87 and iOS 14.5, becomes four sides. The build itself does that only for fixed values.
 * - Web views without gaps get margins for them. They also get one value for `min()` and `max()`, which came with version 79.
 */
export const oldStyles: Plugin = {
  postcssPlugin: 'old-styles',
  Once(root, { list, AtRule, Rule }) {
    root.walkDecls('inset', (inset) => {
      const [top, right = top, bottom = top, left = right] = list.space(inset.value)
      for (const [prop, value] of Object.entries({ top, right, bottom, left }))
        inset.cloneBefore({ prop, value })
      inset.remove()
    })
    root.walkRules((rule) => {
      const { parent, selectors, source } = rule
      if (parent?.type === 'atrule' && /keyframes|supports/.test((parent as AtRule).name)) return
      const limited = new Rule({ selectors })
      rule.each((node) => {
        if (node.type !== 'decl') return
        const value = withoutLimits(node.value, list)
        if (value !== node.value) limited.append(node.clone({ value }))
      })
      const spaced = margins(rule, list).map(([children, prop, value]) =>
        new Rule({ selectors: selectors.map((selector) => `${selector} > ${children}`) }).append({
          prop,
          value,
          source,
        }),
      )
      const nodes = [limited, ...spaced].filter((added) => added.nodes.length)
      if (nodes.length) rule.after(new AtRule({ name: 'supports', params: WITHOUT_GAPS, nodes }))
    })
  },
}
