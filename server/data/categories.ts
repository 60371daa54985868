/*
 * Holds a category tree for each site and turns it into the two shapes that the server needs.
 * `categoriesOf` picks the tree by site code. `leavesOf` flattens it to paths, from which `Market`
 * in goods.ts gives its goods their categories and wares, while `categoryTree` makes the nested
 * nodes for replies. The trees are constants and several sites share the same branches, so
 * changing an object at run time would show on each of those sites.
 */
import { wares, type WareName } from './wares'

/** A category of goods. Only categories without children have `sells`. */
export interface Category {
  id: number
  title: string
  /**
   * Has to name at least one ware: the picture comes from the first, and goods.ts draws from the
   * list when it makes goods.
   */
  sells?: WareName[]
  children?: Category[]
}

const leaf = (id: number, title: string, ...sells: WareName[]): Category => ({ id, title, sells })
/**
 * Needs at least one child. An empty list still counts as a branch, so `leavesOf` would find no
 * path in it and `pictureOf` would fail on the missing first child.
 */
const branch = (id: number, title: string, ...children: Category[]): Category => ({ id, title, children })

// As on the platform, some branches have two levels and some three.
const womenswear = branch(
  5101,
  '女装',
  leaf(5102, '连衣裙', 'dress'),
  branch(5103, '半身裙', leaf(5104, '长裙', 'skirt'), leaf(5105, '短裙', 'miniskirt')),
  branch(
    5110,
    '上装',
    leaf(5111, 'T恤', 'tee'),
    leaf(5112, '衬衫', 'shirt'),
    leaf(5113, '卫衣', 'hoodie'),
    leaf(5114, '毛衣', 'sweater'),
    leaf(5115, '针织开衫', 'cardigan'),
  ),
  branch(
    5120,
    '外套',
    leaf(5121, '西装', 'blazer'),
    leaf(5122, '大衣风衣', 'coat'),
    leaf(5123, '羽绒服', 'puffer'),
  ),
  branch(
    5130,
    '裤装',
    leaf(5131, '牛仔裤', 'jeans'),
    leaf(5132, '休闲裤', 'trousers'),
    leaf(5133, '短裤', 'shorts'),
  ),
)
const menswear = branch(
  5201,
  '男装',
  leaf(5202, 'T恤', 'menTee', 'polo'),
  leaf(5203, '衬衫', 'menShirt'),
  leaf(5204, '卫衣', 'menHoodie'),
  leaf(5205, '棉服', 'menPuffer'),
  branch(5210, '裤装', leaf(5211, '休闲裤', 'menTrousers'), leaf(5212, '牛仔裤', 'menJeans')),
)
const childrenswear = branch(
  5301,
  '童装',
  leaf(5302, '童卫衣', 'kidHoodie'),
  leaf(5303, '女童裙', 'kidDress'),
  leaf(5304, '童裤', 'kidTrousers'),
)
/**
 * A ware may be sold under several categories: on xt, `menJeans` is reached through 5403 here and
 * through 5212 in `menswear`.
 */
const denim = branch(
  5401,
  '牛仔',
  leaf(5402, '女牛仔裤', 'jeans'),
  leaf(5403, '男牛仔裤', 'menJeans'),
  leaf(5404, '牛仔短裤', 'shorts'),
  leaf(5405, '牛仔衬衫', 'denimShirt'),
  leaf(5406, '牛仔裙', 'denimSkirt'),
)
const knitwear = branch(
  5451,
  '针织毛衫',
  leaf(5452, '毛衣', 'sweater'),
  leaf(5453, '开衫', 'cardigan'),
  leaf(5454, '针织裙', 'skirt'),
)
const nightwear = branch(
  5481,
  '内衣家居',
  leaf(5482, '家居服', 'pyjamas'),
  leaf(5483, '睡裙', 'nightdress'),
  leaf(5484, '袜子', 'socks'),
)
const womensShoes = branch(
  5524,
  '女鞋',
  branch(5525, '单鞋', leaf(5526, '高跟鞋', 'heels'), leaf(5527, '乐福鞋', 'loafers')),
  leaf(5528, '运动休闲鞋', 'sneaker'),
  leaf(5529, '靴子', 'boots'),
)
const childrensShoes = branch(
  5652,
  '童鞋',
  leaf(5653, '运动鞋', 'kidSneaker'),
  leaf(5654, '童靴', 'kidBoots'),
)
const mensShoes = branch(
  5601,
  '男鞋',
  leaf(5602, '运动鞋', 'menSneaker'),
  leaf(5603, '皮鞋', 'menLoafers'),
  leaf(5604, '靴子', 'menBoots'),
)
const bags = branch(
  5701,
  '箱包',
  leaf(5702, '托特包', 'tote'),
  leaf(5703, '斜挎包', 'flapBag'),
  leaf(5704, '双肩包', 'backpack'),
  leaf(5705, '腋下包', 'shoulderBag'),
)
const phoneParts = branch(
  5770,
  '手机配件',
  leaf(5779, '手机保护套/壳', 'phoneCase'),
  leaf(5791, '手机支架/手机座', 'phoneStand'),
  leaf(5778, '手机饰品', 'beads'),
)
const digitalParts = branch(
  5810,
  '数码周边',
  leaf(5812, '耳机保护套', 'earphoneCase'),
  leaf(5848, '平板电脑保护套/壳', 'tabletCase'),
  leaf(5891, '智能手表手环表带/腕带', 'watchBand'),
)
const jewellery = branch(5901, '饰品', leaf(5902, '手链手串', 'beads'), leaf(5903, '袜子', 'socks'))
const household = branch(
  5921,
  '日用百货',
  leaf(5922, '杯子', 'mug'),
  leaf(5923, '抱枕', 'cushion'),
  leaf(5924, '公仔', 'bear'),
)
const toys = branch(
  5951,
  '玩具',
  leaf(5952, '毛绒玩具', 'bear'),
  leaf(5953, '玩具车', 'car'),
  leaf(5954, '积木', 'blocks'),
)
const bedding = branch(5971, '家纺', leaf(5972, '被子', 'quilt'), leaf(5973, '靠垫', 'cushion'))

/**
 * The order counts: goods.ts chooses paths by their position among the leaves, so moving or
 * inserting a category can give existing goods ids other categories.
 */
const trees: Record<string, Category[]> = {
  www: [womenswear, menswear, childrenswear, bags, womensShoes],
  hz: [womenswear, knitwear, bags],
  pn: [nightwear, womenswear],
  yw: [jewellery, household, bags],
  py: [knitwear],
  xt: [denim, menswear],
  sh: [womenswear, childrenswear],
  wz: [mensShoes, bags],
  tz: [womensShoes, childrensShoes],
  qz: [mensShoes, menswear],
  ch: [toys],
  hqb: [phoneParts, digitalParts],
  nt: [bedding],
}

export const categoriesOf = (site: string) => trees[site] ?? trees.www

/** The path from the top to each category without children. */
export const leavesOf = (categories: Category[], above: Category[] = []): Category[][] =>
  categories.flatMap((category) => {
    // A new array for each category, so that siblings don't add to each other's path. The
    // womenswear T恤 gets 5101, 5110, 5111, but 连衣裙 just 5101, 5102.
    const path = [...above, category]
    return category.children ? leavesOf(category.children, path) : [path]
  })

/** A category in replies. */
export interface CategoryNode {
  id: number
  title: string
  image: string
  is_last: number
  /**
   * Empty, not missing, where `is_last` is 1.
   */
  children: CategoryNode[]
}

/** Shows the first kind of goods in the category. */
const pictureOf = (category: Category): string => {
  if (category.children) return pictureOf(category.children[0])
  const { kind, nouns } = wares[category.sells![0]]
  // The id is that of the leaf reached, not of the category asked for: 5101 leads to 5102, so both
  // have the same dress picture.
  return `/api/pictures/category/${kind}-${Object.keys(nouns)[0]}-${category.id}.jpg`
}

export const categoryTree = (categories: Category[]): CategoryNode[] =>
  categories.map((category) => ({
    id: category.id,
    title: category.title,
    image: pictureOf(category),
    is_last: category.children ? 0 : 1,
    children: categoryTree(category.children ?? []),
  }))
