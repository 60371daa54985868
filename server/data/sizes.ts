/** Name of the group, and its sizes in their usual order. */
const groups: [string, string][] = [
  ['均码', '均码 F 单一尺码'],
  ['字母码', 'XXS XS S M L XL 2XL 3XL 4XL 5XL 6XL'],
  ['裤腰', '25 26 27 28 29 30 31 32 33 34 36 38 40'],
  ['身高', '66 73 80 90 100 110 120 130 140 150 160 165 170 175 180 185'],
  ['女鞋', '33 34 35 36 37 38 39 40 41'],
  ['男鞋', '38 39 40 41 42 43 44 45 46'],
  ['内衣', '70A 70B 70C 75A 75B 75C 75D 80A 80B 80C 80D 85B 85C 85D'],
]

/**
 * Groups and sizes share this one counter, so no id occurs twice among them.
 */
let count = 0
const numbered = (title: string) => ({ id: (count += 1), title })

/**
 * The group takes its number before its sizes do: 均码 gets 1, its three sizes 2 to 4, and 字母码 then
 * 5.
 */
export const sizeGroups = groups.map(([title, sizes]) => ({
  ...numbered(title),
  children: sizes.split(' ').map(numbered),
}))
