import { color, font, image, margin, spacing } from '@/common/theme'

/** The kit's own colours and sizes: the app's, but for three colours. */
export const kitTheme = {
  color: { ...color, main: '#FF5F6E', error: '#f56c6c', success: '#5ac725' },
  font,
  image,
  margin,
  spacing,
}
