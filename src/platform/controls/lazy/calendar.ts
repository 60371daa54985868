import 'vant/es/loading/index.css'
import 'vant/es/button/index.css'
import 'vant/es/calendar/index.css'

export { Calendar as default } from 'vant'
