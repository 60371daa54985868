import type { ViewLoader } from '@/platform'

/** What loads each page that doesn't come with the start. The list is long, so it doesn't come with the start either. */
export const pageFiles = import.meta.glob<Awaited<ReturnType<ViewLoader>>>([
  './pages/**/*.vue',
  '!./pages/**/components/**',
  '!./pages/index/index.vue',
  '!./pages/tabbar/home/home.vue',
])
