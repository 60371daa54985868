/** Helpers for the SVG drawings: colours, symmetrical paths, cloth. Goods are drawn in 800 × 800 units. */

const channel = (hex: string, at: number) => Number.parseInt(hex.slice(at, at + 2), 16)
/**
 * Needs the six-digit form, since '#fff' would give 255, 15 and NaN. The short accents in
 * things.ts work because they belong to plain cloth, whose accent is not parsed.
 */
const rgb = (hex: string) => [channel(hex, 1), channel(hex, 3), channel(hex, 5)]
/**
 * Rounds, clamps to 0 to 255 and pads each channel to two digits, so the result can be mixed
 * again.
 */
const hexOf = (values: number[]) =>
  '#' +
  values
    .map((value) =>
      Math.round(Math.min(255, Math.max(0, value)))
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')

/**
 * A share of 0 gives the first colour and 1 the second. From '#000000' to '#ffffff' with 0.25,
 * each channel becomes 63.75, rounded to 64: '#404040'.
 */
export const mix = (from: string, to: string, share: number) => {
  const goal = rgb(to)
  return hexOf(rgb(from).map((value, index) => value + (goal[index] - value) * share))
}
export const lighter = (colour: string, share: number) => mix(colour, '#ffffff', share)
/** Mixes with a dark warm tone instead of black, so that shadows on cloth keep some colour. */
export const darker = (colour: string, share: number) => mix(colour, '#1d1620', share)
/**
 * Runs from 0 for black to 1 for white and weights green most, as the eye does: pure red gives
 * 0.299, pure green 0.587.
 */
export const brightness = (colour: string) => {
  const [red, green, blue] = rgb(colour)
  return (red * 0.299 + green * 0.587 + blue * 0.114) / 255
}

/**
 * Replaces in a single pass, so the ampersand of a new entity is not escaped again. The double
 * quote has no entry in the table and takes the fallback.
 */
export const escaped = (text: string) =>
  text.replace(/[<>&"]/g, (sign) => ({ '<': '&lt;', '>': '&gt;', '&': '&amp;' })[sign] ?? '&quot;')

/**
 * One path command with absolute points: control points come first, the end point last.
 */
type Step = { letter: string; points: [number, number][] }

/**
 * Reads just M, L, C and Q, so paths for flip and symmetric must be written with these and
 * absolute coordinates; H, V or small letters would turn into NaN. Z is dropped here, and both
 * callers add it again.
 */
const stepsOf = (path: string): Step[] =>
  [...path.matchAll(/([MLCQ])([^MLCQZ]*)/g)].map(([, letter, numbers]) => {
    const values = numbers
      .trim()
      .split(/[\s,]+/)
      .map(Number)
    const points: [number, number][] = []
    for (let index = 0; index + 1 < values.length; index += 2) points.push([values[index], values[index + 1]])
    return { letter, points }
  })

const written = (points: [number, number][]) => points.map(([x, y]) => `${x} ${y}`).join(' ')
const mirrored = ([x, y]: [number, number]): [number, number] => [800 - x, y]

/** Mirrors a path at the vertical middle line. */
export const flip = (path: string) =>
  stepsOf(path)
    .map(({ letter, points }) => letter + written(points.map(mirrored)))
    .join('') + (path.trimEnd().endsWith('Z') ? 'Z' : '')

/** Completes the right half of a shape, a path from the middle line at the top to the middle line at the bottom. */
export function symmetric(half: string) {
  // The half is walked back in reverse, each step ending where it began. M400 0C500 0 600 100 400
  // 200 is followed by C200 100 300 0 400 0: control points swapped and mirrored, then the
  // previous end, which ends[index] finds because slice(1) shifts the index by one. The half must
  // end at x = 400, or the mirrored side would not start where the right one stops.
  const steps = stepsOf(half)
  const ends = steps.map(({ points }) => points[points.length - 1])
  const back = steps
    .slice(1)
    .map(({ letter, points }, index) => ({
      letter,
      points: [...points.slice(0, -1).reverse(), ends[index]].map(mirrored),
    }))
    .reverse()
  return [...steps, ...back].map(({ letter, points }) => letter + written(points)).join('') + 'Z'
}

const patterns = [
  'plain',
  'stripe',
  'pinstripe',
  'plaid',
  'dots',
  'floral',
  'rib',
  'knit',
  'denim',
  'cord',
  'check',
] as const
/**
 * Derived from the list, so a name added there is accepted by both the type and isPattern. Until
 * tile has a case for it, such cloth is drawn without a print.
 */
export type Pattern = (typeof patterns)[number]
export const isPattern = (name: string): name is Pattern => patterns.includes(name as Pattern)

export interface Cloth {
  colour: string
  /** Colour of prints, stripes, trims. */
  accent: string
  pattern: Pattern
}

/**
 * Five petals stand 72 degrees apart, clockwise from the top. Their centres are about 1.18 * size
 * from each other and their radii add up to 1.44 * size, so neighbours overlap into one blossom.
 * The heart is painted last, over the inner ends.
 */
const flower = (x: number, y: number, size: number, petals: string, heart: string) =>
  [0, 72, 144, 216, 288]
    .map((turn) => {
      const angle = (turn * Math.PI) / 180
      const left = (x + Math.sin(angle) * size).toFixed(1)
      return `<circle cx="${left}" cy="${(y - Math.cos(angle) * size).toFixed(1)}" r="${size * 0.72}" fill="${petals}"/>`
    })
    .join('') + `<circle cx="${x}" cy="${y}" r="${size * 0.5}" fill="${heart}"/>`

/**
 * Returns one repeat of the print, or undefined for cloth without one. A pattern tile is cut at
 * its border, so lines have to leave and enter at matching places to run on in the next tile.
 */
function tile({ colour, accent, pattern }: Cloth): { size: [number, number]; drawing: string } | undefined {
  const deep = darker(colour, 0.3)
  const line = (d: string, stroke: string, width: number, opacity = 1) =>
    `<path d="${d}" fill="none" stroke="${stroke}" stroke-width="${width}" stroke-opacity="${opacity}"/>`
  switch (pattern) {
    case 'stripe':
      return { size: [60, 44], drawing: `<rect width="60" height="17" fill="${accent}"/>` }
    case 'pinstripe':
      return { size: [26, 26], drawing: line('M13 0V26', accent, 2.2, 0.8) }
    case 'plaid':
      return {
        size: [84, 84],
        drawing:
          `<g fill="${accent}"><rect width="26" height="84" opacity=".5"/><rect width="84" height="26" opacity=".5"/></g>` +
          line('M55 0V84M0 55H84', lighter(accent, 0.6), 3, 0.8) +
          line('M66 0V84M0 66H84', deep, 2, 0.5),
      }
    case 'check':
      return {
        size: [34, 34],
        drawing: `<g fill="${accent}"><rect width="17" height="34" opacity=".42"/><rect width="34" height="17" opacity=".42"/></g>`,
      }
    case 'dots':
      return {
        size: [44, 44],
        drawing: `<g fill="${accent}"><circle cx="11" cy="11" r="6"/><circle cx="33" cy="33" r="6"/></g>`,
      }
    case 'floral': {
      const leaf = mix(accent, '#6f8f62', 0.75)
      return {
        size: [104, 104],
        drawing:
          line('M30 40Q40 54 34 68M84 84Q74 92 78 102M70 22Q80 30 92 28', leaf, 3, 0.9) +
          flower(28, 28, 9, accent, lighter(accent, 0.65)) +
          flower(80, 74, 8, lighter(accent, 0.3), '#f5d27a') +
          flower(82, 18, 5, accent, lighter(accent, 0.7)) +
          flower(26, 86, 5.5, lighter(accent, 0.35), '#f5d27a'),
      }
    }
    // Rib, knit, denim and cord do not use the accent: faint dark and white strokes shade the
    // cloth's own colour, so they work on light and dark cloth alike.
    case 'rib':
      return {
        size: [11, 40],
        drawing: line('M3 0V40', deep, 3, 0.32) + line('M8 0V40', '#ffffff', 2.4, 0.16),
      }
    case 'knit':
      // The white chevron reaches y = 17 in a tile 15 high. Its copy 15 units further up draws the
      // cut tip at the top of the next tile; both must move together if the height changes.
      return {
        size: [18, 15],
        drawing:
          line('M0 3L9 12L18 3', deep, 2.6, 0.3) +
          line('M0 8L9 17L18 8M0 -7L9 2L18 -7', '#ffffff', 1.6, 0.14),
      }
    case 'denim':
      return {
        size: [9, 9],
        drawing: line('M-2 11L11 -2', '#ffffff', 1.3, 0.2) + line('M-2 6L6 -2M4 12L12 4', deep, 1.2, 0.22),
      }
    case 'cord':
      return {
        size: [15, 30],
        drawing: line('M4 0V30', deep, 4, 0.26) + line('M10 0V30', '#ffffff', 4, 0.14),
      }
    default:
      return undefined
  }
}

export interface Touch {
  /** Paths of dark folds. */
  folds?: string
  /** Paths of bright folds. */
  lights?: string
  /** From 0 down to -1: the further back a piece lies, the darker it is. */
  depth?: number
  /** Rotation of the pattern in degrees, for example on a sleeve. */
  turn?: number
}

/** Lines with soft edges, made of several strokes: many times faster than a blur filter. */
const soft = (lines: string | undefined, colour: string, strength: number) =>
  lines
    ? `<g fill="none" stroke="${colour}" stroke-opacity="${(strength / 9).toFixed(3)}" stroke-linecap="round" stroke-linejoin="round">` +
      `${[38, 31, 25, 19, 13, 7].map((width) => `<path d="${lines}" stroke-width="${width}"/>`).join('')}</g>`
    : ''

/**
 * Gathers the gradients, clips, filters and patterns of one drawing while its markup is built. The
 * references it hands out resolve only in the SVG that the same board finishes, and finish must
 * come after the last drawing call, because it writes the definitions known at that moment.
 */
export class Board {
  private definitions: string[] = []
  private known = new Map<string, string>()

  /**
   * Runs the callback first with a fixed placeholder as id, so equal definitions give equal text
   * and share one entry: the second of two identical clips returns the first one's reference. The
   * callback may run twice and must return the same text apart from the id.
   */
  define(make: (id: string) => string) {
    const content = make('#')
    let id = this.known.get(content)
    if (!id) {
      id = `d${this.known.size}`
      this.known.set(content, id)
      this.definitions.push(make(id))
    }
    return `url(#${id})`
  }

  /**
   * Stops are offset, colour and an optional opacity. The direction is relative to the bounding
   * box of the filled shape, so one gradient can serve pieces of different sizes.
   */
  blend(stops: [number, string, number?][], direction = 'x1="0" y1="0" x2="0" y2="1"') {
    const list = stops
      .map(
        ([at, colour, opacity = 1]) =>
          `<stop offset="${at}" stop-color="${colour}" stop-opacity="${opacity}"/>`,
      )
      .join('')
    return this.define((id) => `<linearGradient id="${id}" ${direction}>${list}</linearGradient>`)
  }

  glow(stops: [number, string, number?][], place = 'cx=".5" cy=".5" r=".5"') {
    const list = stops
      .map(
        ([at, colour, opacity = 1]) =>
          `<stop offset="${at}" stop-color="${colour}" stop-opacity="${opacity}"/>`,
      )
      .join('')
    return this.define((id) => `<radialGradient id="${id}" ${place}>${list}</radialGradient>`)
  }

  clip(path: string) {
    return this.define((id) => `<clipPath id="${id}"><path d="${path}"/></clipPath>`)
  }

  /**
   * The filter region reaches 30% beyond the shape on each side, since a blur spreads outwards and
   * would be cut off at the edge.
   */
  blur(radius: number) {
    return this.define(
      (id) =>
        `<filter id="${id}" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="${radius}"/></filter>`,
    )
  }

  /** Adds a shadow to the lower right, as if the drawing stood in front of the background. */
  withShadow(drawing: string, distance = 16, strength = 0.26) {
    // Blurs the silhouette, moves it, tints it and lays the drawing on top. At distance 16 the
    // shadow moves 12.8 right and 19.2 down. The filter works on the whole group, so overlapping
    // pieces cast one common shadow.
    const shadow = this.define(
      (id) =>
        `<filter id="${id}" x="-15%" y="-15%" width="135%" height="135%"><feGaussianBlur in="SourceAlpha" stdDeviation="${distance * 0.9}"/>` +
        `<feOffset dx="${distance * 0.8}" dy="${distance * 1.2}" result="cast"/><feFlood flood-color="#3b2b25" flood-opacity="${strength}"/>` +
        `<feComposite in2="cast" operator="in"/><feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter>`,
    )
    return `<g filter="${shadow}">${drawing}</g>`
  }

  /**
   * Returns an empty string for cloth without a print, which piece relies on to leave out the
   * layer. Tiles are laid from the drawing's origin and not from the piece, so the print runs on
   * across neighbouring pieces with the same turn.
   */
  print(cloth: Cloth, turn = 0) {
    const found = tile(cloth)
    if (!found) return ''
    const [width, height] = found.size
    const place = turn ? ` patternTransform="rotate(${turn} 400 300)"` : ''
    return this.define(
      (id) =>
        `<pattern id="${id}" width="${width}" height="${height}" patternUnits="userSpaceOnUse"${place}>${found.drawing}</pattern>`,
    )
  }

  /** A piece of cloth with light from the upper left. */
  piece(path: string, cloth: Cloth, { folds, lights, depth = 0, turn = 0 }: Touch = {}) {
    const base = depth < 0 ? darker(cloth.colour, -depth) : cloth.colour
    // Dark cloth gets a stronger shade, since a weak one would hardly show, and a weaker shine,
    // which would otherwise stand out too much.
    const dark = brightness(base) < 0.32
    const shade = darker(base, dark ? 0.75 : 0.55)
    const shine = lighter(base, dark ? 0.5 : 0.75)
    const fill = this.blend([
      [0, lighter(base, dark ? 0.1 : 0.14)],
      [0.45, base],
      [1, darker(base, 0.13)],
    ])
    const sides = this.blend(
      [
        [0, shine, 0.05],
        [0.22, shine, 0.24],
        [0.5, shine, 0],
        [0.78, shade, 0.08],
        [1, shade, 0.34],
      ],
      'x1="0" y1="0" x2="1" y2=".12"',
    )
    const print = this.print(cloth, turn)
    // The order matters: base, print, folds, lights, then the side shading over them all, so the
    // print is shaded too. The clip keeps the wide soft strokes inside the piece. The outline
    // follows outside the clipped group, which would cut away the outer half of its width.
    return (
      `<g clip-path="${this.clip(path)}"><path d="${path}" fill="${fill}"/>` +
      (print && `<path d="${path}" fill="${print}"/>`) +
      soft(folds, shade, 0.42) +
      soft(lights, shine, dark ? 0.2 : 0.36) +
      `<path d="${path}" fill="${sides}"/></g>` +
      `<path d="${path}" fill="none" stroke="${shade}" stroke-opacity=".5" stroke-width="1.8" stroke-linejoin="round"/>`
    )
  }

  /**
   * Draws strokes without clipping them, so a caller whose lines overrun a piece has to wrap them
   * in a clip.
   */
  seam(path: string, colour: string, { stitched = false, width = 2, strength = 0.45 } = {}) {
    const stroke = darker(colour, brightness(colour) < 0.3 ? 0.8 : 0.5)
    const dashes = stitched ? ' stroke-dasharray="7 4"' : ''
    return `<path d="${path}" fill="none" stroke="${stroke}" stroke-width="${width}" stroke-opacity="${strength}" stroke-linecap="round"${dashes}/>`
  }

  button(x: number, y: number, size: number, colour: string) {
    const face = this.glow(
      [
        [0, lighter(colour, 0.55)],
        [0.7, colour],
        [1, darker(colour, 0.3)],
      ],
      'cx=".35" cy=".3" r=".8"',
    )
    const hole = darker(colour, 0.6)
    return (
      `<ellipse cx="${x + 1.5}" cy="${y + 3}" rx="${size}" ry="${size}" fill="#1d1620" fill-opacity=".25"/>` +
      `<circle cx="${x}" cy="${y}" r="${size}" fill="${face}"/>` +
      `<g fill="${hole}"><circle cx="${x - size * 0.28}" cy="${y}" r="${size * 0.14}"/><circle cx="${x + size * 0.28}" cy="${y}" r="${size * 0.14}"/></g>`
    )
  }

  /** The complete SVG. `view` is its `viewBox`. */
  finish(drawing: string, width: number, height: number, view = '0 0 800 800') {
    // The slice setting fills the requested size and crops what overhangs: a 400 by 200 output
    // shows the full width but just the middle 400 units of the height.
    return (
      `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${view}" preserveAspectRatio="xMidYMid slice">` +
      `<defs>${this.definitions.join('')}</defs>${drawing}</svg>`
    )
  }
}
