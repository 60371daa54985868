// @vitest-environment jsdom
import { expect, it } from 'vitest'
import { cleanHtml } from './cleanHtml'
import { escapeHtml } from './escapeHtml'

const draw = (html: string): HTMLElement => {
  const box = document.createElement('div')
  box.innerHTML = cleanHtml(html)
  return box
}

it.each([
  ['a script', '<p>字</p><script>steal()</script>'],
  ['a handler', '<p onclick="steal()">字</p><img src="x" onerror="steal()">'],
  ['a script address', '<p>字</p><a href=" java&#10;script:steal()">看</a>'],
  ['a data page', '<p>字</p><a href="data:text/html,<script>steal()</script>">看</a>'],
  [
    'a script in a drawing',
    '<p>字</p><svg><script>steal()</script><a xlink:href="javascript:steal()"/></svg>',
  ],
  ['hidden markup', '<p>字</p><math><mtext><table><mglyph><style><img src onerror=steal()></style></math>'],
])('removes %s and keeps the text', (_name, html) => {
  const box = draw(html)
  expect(box.innerHTML).not.toMatch(/steal|javascript:|onerror|onclick/)
  expect(box.textContent).toContain('字')
})

it('removes forms, frames, ids, classes and style sheets', () => {
  const box = draw(
    '<form action="https://bad"><input name="password"><button>登录</button></form><iframe src="https://bad"></iframe>' +
      '<style>body{display:none}</style><p id="app" class="van-overlay" data-x="1">正文</p>',
  )
  expect(box.querySelector('form, input, button, iframe, style, [id], [class], [data-x]')).toBeNull()
  expect(box.textContent).toContain('正文')
})

it('keeps text styles, but none that move the element or load something', () => {
  const box = draw(
    '<p style="color: red; position: fixed; top: 0; inset: 0; z-index: 9999; text-align:center">一</p>' +
      '<p style="margin-top: -900px; transform: scale(90); background: url(https://bad/x)">二</p>',
  )
  const [first, second] = box.querySelectorAll('p')
  expect(first.getAttribute('style')).toBe('color: red; text-align: center')
  expect(second.hasAttribute('style')).toBe(false)
})

it('keeps pictures, tables and links of a server text', () => {
  const html =
    '<h2>标题</h2><table border="1"><tbody><tr><td colspan="2">尺码</td></tr></tbody></table>' +
    '<img src="https://a.b/c.jpg" width="100%"><a href="/pages/goods/details/details?id=1&amp;x=2">去看</a>'
  expect(cleanHtml(html)).toBe(html)
})

it('an escaped text shows unchanged', () => {
  const name = `<b>A&B</b> "老板" 'x' &lt;`
  expect(draw(`<p title="${escapeHtml(name)}">${escapeHtml(name)}</p>`).textContent).toBe(name)
  expect(draw(`<p title="${escapeHtml(name)}"></p>`).querySelector('p')?.title).toBe(name)
})
