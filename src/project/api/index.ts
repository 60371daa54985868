import { base } from './base'
import { goods } from './goods'
import { order } from './order'
import { shop } from './shop'
import { shopCart } from './shopCart'
import { upload } from './upload'
import { user } from './user'
import { utils } from './utils'

/**
 * All calls to the platform server, in eight groups. A method sends its first argument unchanged. If the call is about
 * a site, the last argument is the site code. Misspelt methods stay, since many pages use them. Misspelt fields and paths
 * with double slashes are the server's.
 */
export const $api = { base, goods, shop, utils, shopCart, user, order, upload }
