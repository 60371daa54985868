import { webPage } from './page'

/** A chat with automatic replies. For a picture it asks the app for permission, which replies with `receiveData`. */
export const chatPage = webPage(
  '在线客服',
  `<style>
  body { padding-bottom: 80px; background: #f3f4f5 }
  #talk p { width: fit-content; max-width: 80%; padding: 8px 12px; border-radius: 10px; background: #fff; overflow-wrap: anywhere }
  #talk .own { margin-left: auto; color: #fff; background: #dc1e1e }
  form { position: fixed; inset: auto 0 0; display: flex; gap: 8px; padding: 10px 12px; background: #fff }
  form > * { height: 40px; padding: 0 14px; border: 0; border-radius: 20px; background: #f3f4f5; font: inherit }
  #text { flex: 1; min-width: 0 }
  #send { color: #fff; background: #dc1e1e }
</style>
<div id="talk"><p>您好，请问有什么可以帮您？</p></div>
<form><button type="button" id="file">图片</button><input id="text" placeholder="请输入您的问题"><button id="send">发送</button></form>
<script>
  function say(text, className = '') {
    const line = Object.assign(document.createElement('p'), { textContent: text, className })
    document.getElementById('talk').append(line)
    scrollTo(0, document.body.scrollHeight)
  }
  function receiveData(text) {
    if (JSON.parse(text).message === 'openFile') say('已获得相册和相机权限，可以发送图片了。')
  }
  addEventListener('DOMContentLoaded', () => webViewBridge.expose({ receiveData }))
  document.getElementById('file').onclick = () =>
    webViewBridge.canPost((can) => can && webViewBridge.postMessage({ data: [{ type: 'file' }] }))
  document.querySelector('form').onsubmit = (event) => {
    event.preventDefault()
    const field = document.getElementById('text')
    if (!field.value.trim()) return
    say(field.value, 'own')
    say('已收到。这里是测试服务器，没有人工客服。')
    field.value = ''
  }
</script>`,
)
