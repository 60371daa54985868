import 'vant/es/style/base.css'
import './theme.css'

// `cleanHtml` isn't here: it is large, and `<ph-rich-text>` is the way to draw HTML.
export { escapeHtml } from './escapeHtml'
export { trustWebPages } from '../webView/trust'
export { useCover } from './pageBox'
export type { InputType } from './typedText'
export { usePickers, type DayRange } from './usePickers'
export { useSheet } from './useSheet'
