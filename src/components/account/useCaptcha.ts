import { ref, type Ref } from 'vue'
import { config } from '@/common/config'
import { fileToBase64 } from '@/platform'

/** The server has so many captcha pictures, numbered from 1. */
const PICTURES = 199

/** The `msg` of the server's error for a wrong captcha. After it, a new picture is needed. */
export const WRONG_CAPTCHA = '系统:图形验证码错误'

/** The captcha that the user must solve before the server sends a verification code. */
export function useCaptcha(): {
  /** The picture; '' while it is loading or if that failed. */
  imageCodeUrl: Readonly<Ref<string>>
  reloadImageCodeUrl: () => Promise<void>
} {
  const imageCodeUrl = ref('')
  let latest = 0

  async function reloadImageCodeUrl(): Promise<void> {
    const random = 1 + Math.floor(PICTURES * Math.random())
    // The same picture again would look as if nothing had happened, so the next one is taken instead.
    const number = (latest = random === latest ? (random % PICTURES) + 1 : random)
    imageCodeUrl.value = ''
    // Loaded like any other request, and not by an `img` element: a cookie tells the server which picture was shown.
    const picture = await fileToBase64(
      config.getApi(`newapi/user/users/createVerifyImage?n=${number}`),
    ).catch(() => '')
    if (number === latest) imageCodeUrl.value = picture
  }

  return { imageCodeUrl, reloadImageCodeUrl }
}
