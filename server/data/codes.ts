import { codeType } from '../../src/project/records/user'
import { refuse } from '../reply'

/** The code in every text message, voice call and e-mail. */
export const DEMO_CODE = '123456'
const VALID_MS = 5 * 60_000

/** The app requests the code for a new e-mail address with the type of a registration. */
export const NEW_EMAIL = codeType.register

interface Sent {
  yz_code: string
  until: number
}

export interface Proof {
  purpose: number
  /** Mobile number or e-mail address that got the code. */
  to: string
  code: string
  /** Reference that the reply to the sending request had. Some pages don't send it back. */
  yz_code?: string
  /** For the refusal: which of several codes is wrong. */
  name?: string
}

/** The verification codes that have been sent and not used. */
export class Codes {
  private readonly sent = new Map<string, Sent>()
  private count = 0

  send(purpose: number, to: string) {
    this.count += 1
    const yz_code = `yz${purpose}${String(this.count).padStart(6, '0')}`
    this.sent.set(`${purpose} ${to}`, { yz_code, until: Date.now() + VALID_MS })
    return yz_code
  }

  /** Refuses unless all codes are right. Only then they are used up. */
  use(...proofs: Proof[]) {
    for (const { purpose, to, code, yz_code, name = '' } of proofs) {
      const sent = this.sent.get(`${purpose} ${to}`)
      if (!sent || (yz_code !== undefined && yz_code !== sent.yz_code)) refuse(`请先获取${name}验证码`)
      if (sent.until < Date.now()) refuse(`${name}验证码已过期，请重新获取`)
      if (code !== DEMO_CODE) refuse(`${name}验证码错误`)
    }
    for (const { purpose, to } of proofs) this.sent.delete(`${purpose} ${to}`)
  }
}

export const makeCodes = () => new Codes()
