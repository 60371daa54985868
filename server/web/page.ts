export const escaped = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** The HTML of a page. With the bridge script the app can show its title. */
export const webPage = (title: string, body: string) => `<!doctype html>
<html lang="zh-CN">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover">
<title>${escaped(title)}</title>
<style>
  * { box-sizing: border-box }
  body { margin: 0 auto; max-width: 640px; padding: 20px 18px 40px; color: #333; background: #fff;
    font: 15px/1.75 'PingFang SC', 'Noto Sans CJK SC', 'Microsoft YaHei', sans-serif }
  h1 { margin: 0 0 4px; font-size: 21px; line-height: 1.4 }
  h2 { margin: 24px 0 6px; font-size: 16px }
  p { margin: 8px 0 }
  small, .quiet { color: #999 }
  ul { padding-left: 20px }
  .middle { text-align: center }
  .button { display: block; width: 100%; height: 44px; margin: 28px 0 12px; border: 0; border-radius: 22px;
    color: #fff; background: #dc1e1e; font: inherit; font-weight: 600; line-height: 44px; text-align: center; text-decoration: none }
  .button:active { opacity: .75 }
  .button:disabled { background: #c0c0c0 }
</style>
</head>
<body>
${body}
<script src="/api/sdk/bridge.js"></script>
</body>
</html>`
