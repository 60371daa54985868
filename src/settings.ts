/**
 * Settings of a deployment, from the environment variables `VITE_…` at build time. Without them, the app uses the
 * stand-in server from which it was loaded.
 */
const environment: Record<string, string | undefined> = import.meta.env ?? {}
const origin = globalThis.location?.origin ?? 'http://localhost'
const value = (name: string, fallback: string): string => environment[`VITE_${name}`] ?? fallback

export const settings = {
  /** The app's name, except on iOS. */
  title: value('TITLE', 'Tolvo货源'),
  titleIos: value('TITLE_IOS', 'Tolvo货源'),
  icp: value('ICP', '粤ICP备00000000号'),

  /** Base addresses, without a trailing "/". */
  apiUrl: value('API_URL', `${origin}/api/platform`),
  imageApiUrl: value('IMAGE_API_URL', `${origin}/api/image`),
  cloudGoodsUrl: value('CLOUD_GOODS_URL', `${origin}/api/cloud`),
  douyinMaterialUrl: value('DOUYIN_MATERIAL_URL', `${origin}/api/material`),
  staticUrl: value('STATIC_URL', `${origin}/api/files`),
  /** For the icons of the home menu and the medals of the stall ranking. */
  pictureUrl: value('PICTURE_URL', `${origin}/api/files`),
  /** The goods picture on which a watermark is previewed. */
  watermarkSampleUrl: value(
    'WATERMARK_SAMPLE_URL',
    `${origin}/api/pictures/goods/hoodie-0-plain-3f6f8f-33-a9bd9b_a9c8df_f4f2ec/front-800.jpg`,
  ),
  webUrl: value('WEB_URL', `${origin}/api/web`),
  mobileWebUrl: value('MOBILE_WEB_URL', `${origin}/api/m`),
  appDownloadUrl: value('APP_DOWNLOAD_URL', `${origin}/api/web/app`),
  logoUrl: value('LOGO_URL', `${origin}/api/m/logo.png`),
  /** Only these domains, their subdomains and the addresses in `common/servers.ts` get the login token. */
  mainDomain: value('MAIN_DOMAIN', 'platform.localhost'),
  cloudGoodsDomain: value('CLOUD_GOODS_DOMAIN', 'cloud.localhost'),
  /** Complete addresses of single calls. */
  projectInfoUrl: value('PROJECT_INFO_URL', `${origin}/api/platform/dl/getInfo`),
  courierServiceUrl: value('COURIER_SERVICE_URL', `${origin}/api/courier`),
  courierServiceToken: value('COURIER_SERVICE_TOKEN', ''),
  /** JD's image server. The pictures in a product's description are relative to it. */
  jdImageUrl: value('JD_IMAGE_URL', `${origin}/api/files/jd/`).replace(/\/?$/, '/'),
  /** Sent with each call, so that the platform server knows the kind of client. */
  clientTag: value('CLIENT_TAG', 'app'),

  updateUrl: value('UPDATE_URL', `${origin}/api/update`),
  updateAppId: value('UPDATE_APP_ID', '00000000000000000000000000000000'),
  /** File ending of hot-update packages, and the public key (SPKI, Base64) that their signatures are checked with. */
  hotUpdateExtension: value('HOT_UPDATE_EXTENSION', '.wgt'),
  hotUpdatePublicKey: value('HOT_UPDATE_PUBLIC_KEY', ''),

  captchaScene: value('CAPTCHA_SCENE', 'standin'),
  captchaPrefix: value('CAPTCHA_PREFIX', 'standin'),
  captchaSdkUrl: value('CAPTCHA_SDK_URL', `${origin}/api/sdk/captcha.js`),
  webBridgeUrl: value('WEB_BRIDGE_URL', `${origin}/api/sdk/bridge.js`),
  aiUrl: value('AI_URL', `${origin}/api/web/ai`),
  /** Base address of the customer service's chat. */
  chatUrl: value('CHAT_URL', `${origin}/api/chat`),
  /** A document of an external service. */
  tutorialUrl: value('TUTORIAL_URL', `${origin}/api/docs/tutorial`),

  /** Key of the map service and its security code. */
  amapWebKey: value('AMAP_WEB_KEY', ''),
  amapSecurityCode: value('AMAP_SECURITY_CODE', ''),
  wechatAppId: value('WECHAT_APP_ID', ''),
  qqAppId: value('QQ_APP_ID', ''),
} as const
