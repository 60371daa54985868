import { device } from '@/platform'
import { settings } from '@/settings'

export interface ServiceRecord {
  id?: string | number
  value?: string
}

export interface ProjectInfo {
  title: string
  api_url: string
  img_api_url: string
  logo_url: string
  pic_url: string
  app_url: string
  icp: string
  pc_url: string
  m_url: string
  service_list: Record<string, ServiceRecord>
}

export interface Protocol {
  title: string
  url: string
}

/** The prefix of keys in the phone's store. Without it: "version", "versionCode", "temp_home_data", "Tolvomrv_shopmap". */
const KEY_PREFIX = 'storageKey__Tolvo_'

/** The key of a stored value. If `name` begins with "temp", the value is removed at each start of the app. */
export const storageKey = (name: string): string => KEY_PREFIX + name

/** Joins base and path with exactly one "/". */
const join = (base: string, path: string): string => base + (path.startsWith('/') ? '' : '/') + path

export const agreement = {
  privacy: 1,
  terms: 2,
  sharedData: 3,
  dropShipping: 4,
  returns: 5,
  disclaimer: 7,
} as const
export type Agreement = (typeof agreement)[keyof typeof agreement]

/** Title, path, and the path on iOS if it differs. */
const protocols: Record<number, [title: string, path: string, iosPath?: string]> = {
  [agreement.privacy]: ['隐私协议', '/pageAgreement/Apppripol', '/pageAgreement/pripol_ios'],
  [agreement.terms]: ['用户协议', '/pageAgreement/Appuserpol', '/pageAgreement/userpol_ios'],
  [agreement.sharedData]: ['个人信息共享清单', '/pageAgreement/AppSDKList'],
  [agreement.dropShipping]: ['代发协议', '/pageAgreement/Generation'],
  [agreement.returns]: ['退货协议', '/pageAgreement/ReturnGoods'],
  [agreement.disclaimer]: ['免责声明', '/pageAgreement/disclaimer'],
}

/** The dialogs that explain why a permission is needed. `content` follows the app's name. */
const auth = {
  WRITE_EXTERNAL_STORAGE: {
    title: '储存空间/照片权限申请说明',
    content: '便于您使用该功能进行图片保存相册、客服聊天等场景中将内容保存到储存空间中。',
  },
  READ_EXTERNAL_STORAGE: {
    title: '储存空间权限申请说明',
    content:
      '便于您使用该功能上传您的照片/图片/视频及用于头像更换、图片搜索、图片保存、发布商品/分享、意见反馈、客服等场景中读取和储存内容。',
  },
  ACCESS_FINE_LOCATION: {
    title: '地理位置权限申请说明',
    content: '便于应用程序可以提供基于位置的服务、定位导航、附近搜索等功能。',
  },
  CAMERA: {
    title: '相机/摄像头权限申请说明',
    content:
      '便于您使用该功能您的摄像头用于头像更换、图片搜索、发布商品/分享、意见反馈、客服等场景中进行拍摄图片或视频。',
  },
  RECORD_AUDIO: {
    title: '麦克风权限申请说明',
    content: '便于您使用该功能进行录音、语音通话、发布语音、与客服语音沟通等场景中使用',
  },
  CALL_PHONE: {
    title: '拨打/管理电话权限申请说明',
    content: '便于您使用该功能联系买家、档口或者客服、业务经理与联系等场景下使用',
  },
  LIBRARY_CAMERA: {
    title: '相机/相册权限说明',
    content:
      '便于您使用该功能调用摄像头拍摄或者读取本地相册资源，用于头像更换、图片搜索、发布商品/分享、意见反馈、客服聊天等场景。',
  },
}

export type PermissionName = keyof typeof auth

const projectInfo = (): ProjectInfo => {
  const ios = device.platform === 'ios'
  const logo = ios ? '/static/logo_ios.png' : settings.logoUrl
  return {
    title: ios ? settings.titleIos : settings.title,
    api_url: settings.apiUrl,
    img_api_url: settings.imageApiUrl,
    logo_url: logo,
    pic_url: logo,
    app_url: settings.appDownloadUrl,
    icp: settings.icp,
    pc_url: settings.webUrl,
    m_url: settings.mobileWebUrl,
    service_list: {},
  }
}

/** Keys of stored values, addresses and agreements. What differs by deployment is set in `settings.ts`. */
export const config = {
  project: (): number => 1,
  isDevelop: (): boolean => false,
  isWeixin_h5: (): boolean => false,

  os: (): 'ios' | 'android' | '' => device.platform,
  /** The server's number for this kind of client: 3 Android, 4 iOS, 0 others. */
  projectPlatform: (): 0 | 3 | 4 => (device.platform === 'android' ? 3 : device.platform === 'ios' ? 4 : 0),

  /** Returns a new record each time, so that callers may change it. */
  getProjectInfo: (): { data: ProjectInfo } => ({ data: projectInfo() }),

  loginInfo: () => ({
    siteGroups: storageKey('siteGroups'),
    sites: storageKey('sites'),
    site: storageKey('siteItem'),
    token: storageKey('token'),
    user: storageKey('user'),
    user_wallet: storageKey('user_wallet'),
  }),
  onLaunchOptions: storageKey('onLauchOptions'),
  appSiteProjectKey: storageKey('appProjectKey_site'),
  upgradeKey: storageKey('upgrade'),
  loginAccountKey: storageKey('account'),
  loginMobileKey: storageKey('mobile'),
  /** A key of the phone's encrypted store. Passwords never go into the plain one. */
  loginPasswordKey: storageKey('password'),

  getApi: (path: string): string => join(settings.apiUrl, path),
  getImageApi: (path: string): string => join(settings.imageApiUrl, path),
  getCloudGoodsApi: (path: string): string => join(settings.cloudGoodsUrl, path),
  /** The address of a page of the mobile web site. A complete address stays as it is. */
  getMobileWeb: (path: string): string =>
    /^https?:\/\//i.test(path) ? path : join(settings.mobileWebUrl, path),
  getStatic: (path: string): string => join(settings.staticUrl, path),

  getService: (name: string): ServiceRecord => {
    const services = projectInfo().service_list
    return Object.hasOwn(services, name) ? services[name]! : {}
  },

  getProtocol: (type: number | string): Partial<Protocol> => {
    const protocol = protocols[Number(type)]
    if (!protocol) return {}
    const [title, path, iosPath] = protocol
    return { title, url: settings.webUrl + (device.platform === 'ios' ? (iosPath ?? path) : path) }
  },

  updateProjectTheme: (): void => {},

  /** Servers of others that the app may call: the service that recognises courier companies. */
  whiteList: [settings.courierServiceUrl],
  auth,
}
