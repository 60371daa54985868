/*
 * Builds the demo stock of the cloud warehouse from market goods. `sample` looks up the market
 * goods and the supplier, whose site becomes the site of the goods, then derives specs, pictures
 * and SKUs from the same two lists of colours and sizes, so that these agree with each other. Both
 * lookups must succeed, so the ids below have to exist in the other demo data.
 */
import { DAY, HOUR, now } from '../clock'
import { attrsOf, findGoods, picture } from '../goods'
import { fen } from '../wallet'
import type { OwnGoods } from './goods'
import { specsIn } from './categoryRules'
import { demoSuppliers } from './suppliers'

/**
 * Goods with the pictures and texts of the market goods `likeId`, in two colours and two sizes. The SKUs' ids are the
 * goods' id and two digits from 01. `stock` has the stock of each SKU.
 */
function sample(
  id: number,
  likeId: number,
  supplierId: number,
  number: string,
  stock: number[] = [],
): OwnGoods {
  const like = findGoods(likeId)!
  const { site, supplier_name } = demoSuppliers().find((one) => one.id === supplierId)!
  const [colours, sizes] = [like.colours.slice(0, 2), like.sizes.slice(0, 2)]
  // Relies on `specsIn` returning the colour first, the order that `keyName` below also uses.
  const [colourSpec, sizeSpec] = specsIn(like.categories)
  // Goods 5006 get the image ids 50060 and 50061 here, and 50065 and 50066 for the detail
  // pictures.
  const fronts = colours.map((colour, at) => ({
    url: picture(like, 'front', 800, colour),
    image_id: id * 10 + at,
  }))
  // A higher id means newer goods: 5001 are 37 days old, 5006 only 22. Last two digits above 13
  // would give a date in the future.
  const createdAt = now() - (40 - (id % 100) * 3) * DAY
  return {
    id,
    site,
    supplierId,
    categories: like.categories,
    title: like.title,
    number,
    remark: id % 2 ? '返单约5天' : '',
    folderId: id + 1000,
    attrs: [
      ...attrsOf(like).map(({ attr_name, value }) => ({ attr_name, attr_value: value })),
      // The app can't choose the brand, only the web site can.
      { attr_name: '品牌', attr_value: '云裳' },
      { attr_name: '适用季节', attr_value: '春季,秋季' },
    ],
    pictures: fronts.map((one) => ({ ...one, w: 800, h: 800 })),
    detailPictures: [1, 2].map((at) => ({
      url: `/api/pictures/boards/${likeId}-${at}.jpg`,
      image_id: id * 10 + 4 + at,
      w: 750,
      h: 1000,
    })),
    specs: [
      { ...colourSpec, list: colours.map((value, at) => ({ value, ...fronts[at] })) },
      { ...sizeSpec, list: sizes.map((value) => ({ value, url: '', image_id: '' })) },
    ],
    skus: colours.flatMap((colour, colourAt) =>
      sizes.map((size, sizeAt) => {
        // Counts through the sizes of one colour, then the next. For 5006 the second colour in the
        // first size has index 2, thus id 500603 and the third stock number, 0. Missing numbers
        // count as 0.
        const at = colourAt * sizes.length + sizeAt
        return {
          id: id * 100 + at + 1,
          keyName: `${colour}_${size}`,
          code: `${supplier_name}#${number}#${colour}_${size}`,
          price: fen(like.price) + sizeAt * 2_00,
          picture: fronts[colourAt].url,
          stock: stock[at] ?? 0,
        }
      }),
    ),
    createdAt,
    updatedAt: createdAt + 30 * HOUR,
  }
}

/**
 * Listed from the newest to the oldest, as `ownGoodsOf` promises.
 */
export const demoGoods = () => [
  sample(5006, 50007, 311, 'SG801', [16, 9, 0, 4]),
  sample(5005, 10013, 303, 'HF330', [3]),
  sample(5004, 10012, 302, 'MM208', [25, 18, 12, 6]),
  sample(5003, 10011, 301, 'YS103'),
  sample(5002, 10010, 301, 'YS102', [8, 0, 5, 2]),
  sample(5001, 10007, 301, 'YS101', [40, 32, 0, 15]),
]
