/**
 * Listing goods in the user's shops on other platforms: categories, properties, pictures, submission, records and daily
 * uploads. `shop_id` is the `id` of the shop's record, unless a method says otherwise.
 */
import { automaticUploads } from './automaticUploads'
import { categories } from './categories'
import { douyin } from './douyin'
import { files } from './files'
import { jingdong } from './jingdong'
import { kuaishou } from './kuaishou'
import { pinduoduo } from './pinduoduo'
import { preparation } from './preparation'
import { shopSettings } from './shopSettings'
import { submission } from './submission'
import { taobao } from './taobao'
import { uploadRecords } from './uploadRecords'
import { xiaohongshu } from './xiaohongshu'

export const upload = {
  ...preparation,
  ...categories,
  ...files,
  ...submission,
  ...pinduoduo,
  ...taobao,
  ...jingdong,
  ...douyin,
  ...xiaohongshu,
  ...kuaishou,
  ...uploadRecords,
  ...shopSettings,
  ...automaticUploads,
}
