import type { ViewLoader } from '@/platform'

/** Loads each page that isn't part of the app's first file. The list is long, so it isn't part of that file either. */
export const pageFiles = import.meta.glob<Awaited<ReturnType<ViewLoader>>>([
  './pages/**/*.vue',
  '!./pages/**/components/**',
  '!./pages/index/index.vue',
  '!./pages/tabbar/home/home.vue',
])
