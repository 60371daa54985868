import 'vant/es/style/base.css'
import './theme.css'

export { cleanHtml } from './clean-html'
export { escapeHtml } from './escape-html'
