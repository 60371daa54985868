import { demoWallet } from './demoWallet'
import { DEMO_ID } from './owner'
import { Wallet } from './wallet'

export interface Account {
  id: number
  /** Some accounts have a suffix after "_", which is never shown. */
  mobile: string
  /** 0: mainland number, 1: international. */
  mobileType: number
  password: string
  email: string
  nickname: string
  qq: string
  image: string
  /** Id of the user's own stall, or 0. */
  sellerId: number
  sellerSite: string
  isActivated: boolean
  /** The user has closed the account and can't log in any more. */
  isClosed: boolean
  wallet: Wallet
}

const AVATAR = '/api/files/static/placeholder_user.png'

const account = (own: Partial<Account> & Pick<Account, 'id' | 'mobile'>): Account => ({
  mobileType: 0,
  password: 'a123456',
  email: '',
  nickname: '',
  qq: '',
  image: AVATAR,
  sellerId: 0,
  sellerSite: '',
  isActivated: true,
  isClosed: false,
  wallet: new Wallet(),
  ...own,
})

export const mobileOf = ({ mobile }: Account) => mobile.split('_')[0]

export class Accounts {
  readonly tokens = new Map<string, number>()
  private logins = 0

  constructor(readonly list: Account[]) {}

  byToken(token: string) {
    const id = this.tokens.get(token)
    return id === undefined ? undefined : this.list.find((one) => one.id === id)
  }

  byMobile(mobile: string) {
    return this.list.find((one) => mobileOf(one) === mobile)
  }

  login(user: Account) {
    this.logins += 1
    const token = `standin-${user.id}-${this.logins}`
    this.tokens.set(token, user.id)
    return token
  }

  add(own: Pick<Account, 'mobile' | 'mobileType' | 'password'>) {
    const id = Math.max(...this.list.map((one) => one.id)) + 1
    const user = account({ id, nickname: `用户${own.mobile.slice(-4)}`, ...own })
    this.list.push(user)
    return user
  }
}

function demoAccount(): Account {
  let wallet: Wallet | undefined
  return {
    ...account({
      id: DEMO_ID,
      mobile: '13800138000',
      email: 'chenxiao@example.com',
      nickname: '陈晓的小店',
      image: '/api/files/static/avatar_chenxiao.png',
    }),
    // Created at first use: it reads all demo orders, which would delay every test's first request.
    get wallet() {
      return (wallet ??= demoWallet())
    },
  }
}

export const makeAccounts = () =>
  new Accounts([
    demoAccount(),
    account({ id: 10087, mobile: '13800138001', nickname: '新来的小林', isActivated: false }),
    account({
      id: 10088,
      mobile: '13800138002_1',
      nickname: '阿宁女装',
      email: 'aning@example.com',
      sellerId: 1003,
      sellerSite: 'www',
    }),
  ])
