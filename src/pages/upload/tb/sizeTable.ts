/** The body measures for each size, in centimetres and kilograms. For categories that require a size chart. */

/** The platform's names of the measures, without the prefix "sizeMapping_". */
type Measure = 'jiankuan' | 'xiongwei' | 'shengao' | 'tizhong' | 'tunwei' | 'yaowei' | 'jiaochang'
type Range = [min: number, max: number]
type Row = Partial<Record<Measure, Range>>
type Rows = [label: string, row: Row][]

/**
 * Takes the lower bound and the width, not the upper bound: `span(160, 10)` is 160 to 170.
 */
const span = (min: number, width: number): Range => [min, min + width]
const foot = (min: number): Row => ({ jiaochang: span(min, 0.5) })

/**
 * The order matters, because the position of a label is the step from which its measures are
 * calculated.
 */
const LETTERS = ['XXS', 'XS', 'S', 'M', 'L', 'XL', '2XL', '3XL', '4XL', '5XL', '6XL', '7XL', '8XL']

/**
 * "M" is step 3: shoulders 38 to 40, chest 84 to 88, height 160 to 170, weight 55 to 65. Both
 * weight formulas give 45 at step 2, so the change of pace leaves no gap.
 */
const letters: Rows = LETTERS.map((label, step) => [
  label,
  {
    jiankuan: span(32 + 2 * step, 2),
    xiongwei: span(72 + 4 * step, 4),
    shengao: span(145 + 5 * step, 10),
    // Steps of 5 kg up to S, then of 10 kg.
    tizhong: span(step <= 2 ? 35 + 5 * step : 25 + 10 * step, 10),
    tunwei: span(76 + 4 * step, 4),
    yaowei: span(56 + 4 * step, 4),
  },
])

/**
 * Written out, because most of its ranges are wider than those of a single letter size.
 */
const freeSize: Row = {
  jiankuan: [38, 42],
  xiongwei: [84, 92],
  shengao: [160, 175],
  tizhong: [50, 70],
  tunwei: [88, 96],
  yaowei: [68, 76],
}

/**
 * Takes the lower bounds only; the widths are the same for each trouser size.
 */
const trouser = (height: number, weight: number, hip: number, waist: number): Row => ({
  shengao: span(height, 10),
  tizhong: span(weight, 10),
  tunwei: span(hip, 4),
  yaowei: span(waist, 4),
})

/**
 * The sizes 25 to 29. For "29", step 4 gives height 160 to 170, weight 55 to 65, hip 86 to 90 and
 * waist 72 to 76.
 */
const trousers: Rows = [0, 1, 2, 3, 4].map((step) => [
  String(25 + step),
  trouser(140 + 5 * step, 35 + 5 * step, 70 + 4 * step, 56 + 4 * step),
])

/** Sizes of both trousers and shoes. */
const trousersAndShoes: Rows = [
  ['30', { ...trouser(160, 60, 86, 76), tizhong: [60, 86], ...foot(19) }],
  ['31', { ...trouser(165, 55, 88, 78), ...foot(20) }],
  ['32', { ...trouser(170, 60, 90, 80), ...foot(21) }],
  ['33', { ...trouser(170, 65, 94, 84), ...foot(22) }],
  ['34', { ...trouser(175, 70, 98, 88), ...foot(23) }],
  ['35', { ...trouser(180, 75, 102, 92), ...foot(24) }],
  ['36', { ...trouser(185, 80, 106, 96), ...foot(25) }],
  ['37', { ...trouser(190, 85, 110, 100), ...foot(24) }],
  ['38', { ...trouser(195, 90, 114, 104), ...foot(25) }],
  ['39', { ...trouser(200, 95, 118, 108), ...foot(26) }],
  ['40', { ...trouser(205, 100, 122, 112), ...foot(27) }],
  ['42', { ...trouser(210, 105, 126, 116), ...foot(29) }],
  ['44', { ...trouser(215, 110, 130, 120), ...foot(31) }],
]

/**
 * 30.5 to 47.5 in steps of one.
 */
const halves = Array.from({ length: 18 }, (_, step) => 30.5 + step)

/**
 * The whole sizes up to 40, and 42 and 44, are left out because they are in `trousersAndShoes`.
 * Repeated here, they would replace those rows in the map and lose the trouser measures. Size 35.5
 * gives a foot of 24.5 to 25, size 41 one of 28 to 28.5.
 */
const shoes: Rows = [...halves, 41, 43, 45, 46, 47, 48].map((size) => [
  String(size),
  foot(size < 36 ? size - 11 : size - 13),
])

/** Height, chest, minimal shoulder width, minimal weight. */
const CHESTS = [
  [145, 80, 32, 35],
  [150, 80, 33, 40],
  [155, 80, 34, 45],
  [160, 84, 35, 50],
  [165, 88, 36, 55],
  [170, 92, 37, 60],
  [175, 96, 38, 65],
  [175, 100, 39, 70],
  [180, 100, 39, 70],
  [185, 104, 40, 75],
  [165, 80, 34, 50],
  [170, 84, 35, 55],
  [175, 88, 36, 60],
  [180, 92, 37, 65],
  [185, 96, 40, 70],
  [190, 100, 41, 75],
]

/**
 * The height and chest of the label lie in the middle of their ranges: "165/88A" has a height of
 * 160 to 170 and a chest of 86 to 90.
 */
const byChest: Rows = CHESTS.map(([height, chest, shoulders, weight]) => [
  `${height}/${chest}A`,
  {
    jiankuan: span(shoulders, 2),
    xiongwei: span(chest - 2, 4),
    shengao: span(height - 5, 10),
    tizhong: span(weight, 10),
  },
])

/**
 * The second number is the waist here, not the chest. At step 5 the label is "170/72A", with a
 * waist of 70 to 74 and a weight of 60 to 70. The heights that occur twice still give different
 * labels, such as "175/76A" and "175/80A".
 */
const byWaist: Rows = [145, 150, 155, 160, 165, 170, 175, 175, 180, 180, 185].map((height, step) => [
  `${height}/${52 + 4 * step}A`,
  { shengao: span(height - 5, 10), tizhong: span(35 + 5 * step, 10), yaowei: span(50 + 4 * step, 4) },
])

/** The key is the exact text of a size. */
export const tbSizeTable = new Map<string, Partial<Record<string, Range>>>([
  ...letters,
  ['均码', freeSize],
  ...trousers,
  ...trousersAndShoes,
  ...shoes,
  ['51', foot(36)],
  ...byChest,
  ...byWaist,
])
