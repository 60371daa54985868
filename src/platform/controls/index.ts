import 'vant/es/style/base.css'
import './theme.css'

// Not `cleanHtml`: it is large, and all HTML is drawn by `<ph-rich-text>`.
export { escapeHtml } from './escapeHtml'
export { trustWebPages } from '../webView/trust'
export { useCover } from './usePageBox'
export { selectOnFocus } from './selectOnFocus'
export type { InputType } from './typedText'
export { usePickers, type DayRange } from './usePickers'
export { useSheet } from './useSheet'
