import { pictureKind, type PictureKind, type PictureRule } from '@/project/records/upload'

export interface CropFrame {
  mode: 'free' | 'ratio' | 'fixed'
  width: number
  height: number
}

/** Pixels for each part of a ratio: with 600, 3:4 is 1800 × 2400. */
const UNIT: Record<PictureKind, number> = {
  [pictureKind.main]: 600,
  [pictureKind.detail]: 600,
  [pictureKind.spec]: 480,
  [pictureKind.vertical]: 480,
  [pictureKind.white]: 200,
}

export function cropFrame(kind: PictureKind, rule: PictureRule): CropFrame {
  const isDetail = kind === pictureKind.detail
  const ratio = rule.limit_scale && !isDetail ? rule.scale_list?.[0] : undefined
  const [w = 1, h = 1] = ratio?.split(':').map(Number) ?? []
  const mode = rule.limit_scale ? 'fixed' : isDetail ? 'free' : 'ratio'
  return { mode, width: UNIT[kind] * w, height: UNIT[kind] * h }
}
