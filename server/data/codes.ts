import { refuse } from '../reply'

/** What every text message, call and e-mail of this server says. */
export const DEMO_CODE = '123456'
const VALID_FOR = 5 * 60_000

/** Purposes of a code, as the app numbers them. */
export const purposes = {
  register: 1,
  forgotten: 2,
  login: 3,
  newMobile: 4,
  withdraw: 5,
  own: 6,
  ownChange: 9,
}
/** A new e-mail address is proved with the purpose of a registration. */
export const NEW_EMAIL = purposes.register

interface Sent {
  yz_code: string
  until: number
}

export interface Proof {
  purpose: number
  /** Mobile or e-mail address that the code was sent to. */
  to: string
  code: string
  /** Reference of the sent code; some pages do not send it back. */
  yz_code?: string
  name?: string
}

/** The one-time codes that are on their way. */
export class Codes {
  private readonly sent = new Map<string, Sent>()
  private count = 0

  send(purpose: number, to: string) {
    this.count += 1
    const yz_code = `yz${purpose}${String(this.count).padStart(6, '0')}`
    this.sent.set(`${purpose} ${to}`, { yz_code, until: Date.now() + VALID_FOR })
    return yz_code
  }

  /** Refuses unless all are right. Each code works once, and a wrong one leaves the others usable. */
  use(...proofs: Proof[]) {
    for (const { purpose, to, code, yz_code, name = '' } of proofs) {
      const sent = this.sent.get(`${purpose} ${to}`)
      if (!sent || (yz_code !== undefined && yz_code !== sent.yz_code)) refuse(`请先获取${name}验证码`)
      if (sent.until < Date.now()) refuse(`${name}验证码已过期，请重新获取`)
      if (code !== DEMO_CODE) refuse(`${name}验证码错误`)
    }
    for (const { purpose, to } of proofs) this.sent.delete(`${purpose} ${to}`)
  }

  /** All codes on their way are too old from now on. */
  expire() {
    for (const sent of this.sent.values()) sent.until = 0
  }
}

export const makeCodes = () => new Codes()
