import { refuse } from '../reply'

const LETTERS = 'ABCDEFGHJKMNPQRSTUVWXYZ23456789'

/** The app asks for each picture with a new number, which decides the text. */
export const captchaText = (number: number) =>
  [7, 11, 13, 17].map((step, place) => LETTERS[(number * step + place * 5 + 3) % LETTERS.length]).join('')

const COLOURS = ['#c2313a', '#2b6cb0', '#2f855a', '#b7791f']

/** Four rotated letters with lines across. `seed` decides rotation, size, colour and lines. */
export function drawCaptcha(text: string, seed: number) {
  const letters = [...text].map((letter, place) => {
    const left = 34 + place * 54
    const turn = ((seed * (place + 3)) % 37) - 18
    const size = 50 + ((seed + place * 7) % 12)
    return `<text x="${left}" y="66" font-size="${size}" fill="${COLOURS[(seed + place) % 4]}" transform="rotate(${turn} ${left + 14} 50)">${letter}</text>`
  })
  const lines = [0, 1, 2, 3].map((line) => {
    const from = (seed * (line + 2)) % 90
    const to = (seed * (line + 5)) % 90
    return `<path d="M0 ${from}C80 ${to} 170 ${90 - from} 260 ${to}" stroke="${COLOURS[line]}" stroke-opacity=".45" stroke-width="2" fill="none"/>`
  })
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="260" height="92" viewBox="0 0 260 92">` +
    `<rect width="260" height="92" fill="#f4f1ea"/><g font-family="Georgia, 'Times New Roman', serif" font-weight="700">${letters.join('')}</g>${lines.join('')}</svg>`
  )
}

/** The text of the last picture that each visitor got. Without a cookie it is the last picture of all. */
export class Captchas {
  private readonly shown = new Map<string, string>()
  latest = ''

  show(visitor: string, text: string) {
    this.shown.set(visitor, text)
    this.latest = text
  }

  textFor(visitor: string) {
    return this.shown.get(visitor) ?? this.latest
  }

  check(visitor: string, typed: string) {
    const text = this.textFor(visitor)
    // The app loads a new picture when it gets exactly this `msg`.
    if (!text || typed.toUpperCase() !== text) refuse('图形验证码错误')
  }
}

export const makeCaptchas = () => new Captchas()

export const VISITOR_COOKIE = 'visitor'
export const visitorOf = (cookies: string) =>
  new RegExp(`(?:^|;\\s*)${VISITOR_COOKIE}=([^;]*)`).exec(cookies)?.[1] ?? ''
