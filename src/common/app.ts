import * as common from './common'
import { config } from './config'
import { usePage } from './mixin'
import { pay } from './pay'
import { router } from './router'
import { system } from './system'
import { color, font, image, margin, spacing } from './theme'
import { utils } from './utils'

/** The shared services in one record, for templates and for scripts that need several of them. */
export const $app = {
  ...common,
  config,
  router,
  mixin: usePage,
  utils,
  pay,
  color,
  font,
  image,
  margin,
  spacing,
  system,
}
