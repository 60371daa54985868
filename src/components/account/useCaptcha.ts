import { ref, type Ref } from 'vue'
import { config } from '@/common/config'
import { fileToBase64 } from '@/platform'

const PICTURES = 199

/** The `msg` of a request that is refused for its captcha, which then needs a new picture. */
export const WRONG_CAPTCHA = '系统:图形验证码错误'

/** The picture whose text the server asks for before it sends a code. Empty while it loads and when that failed. */
export function useCaptcha(): {
  imageCodeUrl: Readonly<Ref<string>>
  reloadImageCodeUrl: () => Promise<void>
} {
  const imageCodeUrl = ref('')
  let shown = 0

  async function reloadImageCodeUrl(): Promise<void> {
    const drawn = 1 + Math.floor(PICTURES * Math.random())
    // The same number again would look as if nothing had happened: its neighbour takes its place.
    const asked = (shown = drawn === shown ? (drawn % PICTURES) + 1 : drawn)
    imageCodeUrl.value = ''
    // Taken the way of all requests: the server knows by a cookie which picture the user has seen.
    const picture = await fileToBase64(config.getApi(`newapi/user/users/createVerifyImage?n=${asked}`)).catch(
      () => '',
    )
    if (asked === shown) imageCodeUrl.value = picture
  }

  return { imageCodeUrl, reloadImageCodeUrl }
}
