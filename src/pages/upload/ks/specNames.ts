import type { SpecCandidate } from '@/project/records/upload'

const specIds = {
  颜色: 1215,
  尺寸: 1216,
  款式: 1218,
  口味: 1219,
  尺码: 1226,
  重量: 1253,
  材质: 1282,
  容量: 1287,
  类别: 1384,
  型号: 1473,
  香型: 1488,
  功效: 1900,
  适用人群: 2499,
  组合: 2774,
  色号: 3203,
  适用年龄: 3818,
  品类: 3820,
  属性: 4773,
  度数: 6883,
  花型: 8137,
  货号: 8277,
  版本: 10593,
  套餐: 20711,
  器型: 173120,
  成份: 174495,
  运营商: 175974,
  时间: 61011218,
  地点: 61011436,
  地区: 61209667,
}

/** The specs that can be chosen in every category on Kuaishou. A new list each time, since the user can add to it. */
export const customSpecs = (): SpecCandidate[] =>
  Object.entries(specIds).map(([spec_name, spec_id]) => ({ spec_id, spec_name }))
