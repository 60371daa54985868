/*
 * Holds the demo suppliers of the warehouse sites and looks them up for a call. `suppliersAt`
 * narrows the list of `suppliersOf` to the site of the call, `findSupplier` searches in that
 * result, and `supplierRecord` turns a supplier into the record that the app reads.
 */
import type { SupplierFields, SupplierItem } from '../../../src/project/records/warehouse'
import { DAY, now, timeText } from '../clock'
import { byId } from '../lists'
import { ownList } from '../owner'
import { type AtSite, atSite } from './site'

export interface Supplier extends SupplierFields {
  id: number
  site: string
  isEnabled: boolean
  isDefault: boolean
  updatedAt: number
}

const supplier = (id: number, site: string, texts: string, own?: Partial<Supplier>): Supplier => {
  // The four parts are separated by single spaces, so none of them may contain one: whatever
  // follows a space in the address would be dropped.
  const [supplier_name, supplier_user_name, supplier_mobile, supplier_address] = texts.split(' ')
  // The last two digits of the id set the age: 301 was updated 9 days ago and 311 99 days ago.
  return {
    id,
    site,
    supplier_name,
    supplier_user_name,
    supplier_mobile,
    supplier_address,
    isEnabled: true,
    isDefault: false,
    updatedAt: now() - (id % 100) * 9 * DAY,
    ...own,
  }
}

/** The site 新塘 (xt) has a warehouse, but no suppliers. */
export const demoSuppliers = () => [
  supplier(301, 'www', '云裳制衣厂 陈志强 13700137001 广东省广州市海珠区康乐村南约大街18号3楼', {
    isDefault: true,
  }),
  supplier(302, 'www', '木棉针织 黄丽华 13700137002 广东省东莞市大朗镇毛织大道66号'),
  supplier(303, 'www', '恒发服饰 李国栋 13700137003 广东省佛山市禅城区张槎街道古新路9号', {
    isEnabled: false,
  }),
  supplier(311, 'sh', '拾光女装 周敏 13700137011 广东省广州市天河区濂泉路27号B区208档'),
]

/** The suppliers on all sites. */
export const suppliersOf = ownList(demoSuppliers)

export const suppliersAt = (call: AtSite) => atSite(call, suppliersOf(call))

export const findSupplier = (call: AtSite, id: number) => byId(suppliersAt(call), id, '供应商不存在')

/**
 * The two flags become 1 or 0.
 */
export const supplierRecord = (one: Supplier): SupplierItem => ({
  id: one.id,
  supplier_name: one.supplier_name,
  supplier_user_name: one.supplier_user_name,
  supplier_mobile: one.supplier_mobile,
  supplier_address: one.supplier_address,
  status: Number(one.isEnabled),
  is_default: Number(one.isDefault),
  updata_time: timeText(one.updatedAt),
})
