import { color, font, image, margin, spacing } from '@/common/theme'

/** The app's colours and sizes, but with three colours of the kit's own. */
export const kitTheme = {
  color: { ...color, main: '#FF5F6E', error: '#f56c6c', success: '#5ac725' },
  font,
  image,
  margin,
  spacing,
}
