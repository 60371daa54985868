/** The user's shops on outside platforms, by platform. */
export interface OutsideShop {
  shop_id: number
  shop_name: string
  pt_id: number
  /** 1: takes listings. */
  status: number
  status_msg: string
  is_default: number
}

const shop = (
  pt_id: number,
  shop_id: number,
  shop_name: string,
  own: Partial<OutsideShop> = {},
): OutsideShop => ({
  shop_id,
  shop_name,
  pt_id,
  status: 1,
  status_msg: '授权正常',
  is_default: 0,
  ...own,
})

const platform = (paitai: number, name: string, logo: string, shop_list: OutsideShop[]) => ({
  paitai,
  name,
  logo_url: `/api/files/static/platform/${logo}.png`,
  shop_list,
})

export const outsideShops = [
  platform(1, '拼多多', 'pdd', [shop(1, 8101, '晓晓女装工厂店')]),
  platform(2, '淘宝', 'tb', [
    shop(2, 8201, '陈晓的衣橱', { is_default: 1 }),
    shop(2, 8202, '晓家童装', { status: 2, status_msg: '授权已过期，请重新授权', is_default: 1 }),
  ]),
  platform(4, '抖音', 'dy', [
    shop(4, 8401, '晓晓穿搭', { is_default: 1 }),
    shop(4, 8402, '晓晓穿搭二店'),
    shop(4, 8403, '小码女生衣橱', { status: 0, status_msg: '店铺未订购上货服务' }),
  ]),
  platform(12, '微信小店', 'sph', [shop(12, 8601, '陈晓好物')]),
]
