/**
 * What a deployment sets: addresses, titles, application ids. Each comes from an environment variable at build
 * time (`VITE_…`); without one the app talks to the stand-in platform server that serves it.
 */
const environment: Record<string, string | undefined> = import.meta.env ?? {}
const origin = globalThis.location?.origin ?? 'http://localhost'
const value = (name: string, standard: string): string => environment[`VITE_${name}`] ?? standard

export const settings = {
  /** Titles of the app on Android and everywhere else, and on iOS. */
  title: value('TITLE', 'Tolvo货源'),
  titleIos: value('TITLE_IOS', 'Tolvo货源'),
  icp: value('ICP', '粤ICP备00000000号'),

  /** Base addresses, without a trailing "/". */
  apiUrl: value('API_URL', `${origin}/api/platform`),
  imageApiUrl: value('IMAGE_API_URL', `${origin}/api/image`),
  cloudGoodsUrl: value('CLOUD_GOODS_URL', `${origin}/api/cloud`),
  staticUrl: value('STATIC_URL', `${origin}/api/files`),
  /** Icons of the home menu and medals of the stall rank. */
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
  /** The login token travels to these domains and their subdomains, and to the base addresses above. */
  mainDomain: value('MAIN_DOMAIN', 'platform.localhost'),
  cloudGoodsDomain: value('CLOUD_GOODS_DOMAIN', 'cloud.localhost'),
  /** Fixed addresses of single calls. */
  projectInfoUrl: value('PROJECT_INFO_URL', `${origin}/api/platform/dl/getInfo`),
  douyinMaterialUrl: value('DOUYIN_MATERIAL_URL', `${origin}/api/material`),
  courierServiceUrl: value('COURIER_SERVICE_URL', `${origin}/api/courier`),
  courierServiceToken: value('COURIER_SERVICE_TOKEN', ''),
  /** JD's image server, where a product's description names its pictures. A missing trailing "/" is added. */
  jdImageUrl: value('JD_IMAGE_URL', `${origin}/api/files/jd/`).replace(/\/?$/, '/'),
  /** Tells the platform server which kind of client calls. */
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
  /** The tutorial, a document at an outside service. */
  tutorialUrl: value('TUTORIAL_URL', `${origin}/api/docs/tutorial`),

  /** Key of the map's web service and the security code that belongs to it. */
  amapWebKey: value('AMAP_WEB_KEY', ''),
  amapSecurityCode: value('AMAP_SECURITY_CODE', ''),
  wechatAppId: value('WECHAT_APP_ID', ''),
  qqAppId: value('QQ_APP_ID', ''),
} as const
