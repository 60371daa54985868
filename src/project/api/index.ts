import { base } from './base'
import { goods } from './goods'
import { order } from './order'
import { shop } from './shop'
import { shopCart } from './shopCart'
import { upload } from './upload'
import { user } from './user'
import { utils } from './utils'

/**
 * Every call to the platform server, in eight groups. A method names verb, path and site rule and sends its
 * record as it is; a site-bound method takes the site code last. Misspelt names and doubled slashes are the
 * server's own.
 */
export const $api = { base, goods, shop, utils, shopCart, user, order, upload }
