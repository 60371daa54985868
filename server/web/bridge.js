/*
 * For web pages that are shown in the app. Loaded with one script tag, it gives them `webViewBridge`:
 *   the event "WebViewBridgeReady" of the document   the app listens
 *   canPost(answer)          answers true or false
 *   postMessage({ data })    hands `data` to the page of the app
 *   setTitle(text)           the app's title bar; the document's own title is told without asking
 *   expose({ name(text) })   functions that the app may call
 */
;(function () {
  var functions = {}
  var waiting = []
  var app // sends a message to the app, once it has answered

  function connect(send) {
    if (app) return
    app = send
    tellTitle(document.title)
    waiting.splice(0).forEach(function (answer) {
      answer(true)
    })
    document.dispatchEvent(new Event('WebViewBridgeReady'))
  }

  function tellTitle(text) {
    if (app && text) app({ kind: 'title', value: text })
  }

  function hear(message) {
    if (message && message.kind === 'call' && Object.prototype.hasOwnProperty.call(functions, message.name))
      functions[message.name](message.value)
  }

  window.webViewBridge = {
    canPost: function (answer) {
      if (app) answer(true)
      else if (waiting) waiting.push(answer)
      else answer(false)
    },
    postMessage: function (message) {
      if (!app) throw new Error('No app listens')
      app({ kind: 'message', value: message.data })
    },
    setTitle: tellTitle,
    expose: function (named) {
      Object.assign(functions, named)
    },
  }

  // In a browser the app is the page around this one. It is told nothing before it has named itself.
  if (window.parent !== window) {
    window.addEventListener('message', function (event) {
      if (event.source !== window.parent || !event.data || !event.data.webView) return
      connect(function (message) {
        window.parent.postMessage({ webView: message }, event.origin)
      })
      hear(event.data.webView)
    })
    window.parent.postMessage({ webView: { kind: 'ready' } }, '*')
  }

  // On a phone the web view puts its own object into the page.
  window.addEventListener('messageFromNative', function (event) {
    hear(event.detail && event.detail.webView)
  })
  var tries = 0
  var search = setInterval(function () {
    if (window.mobileApp)
      connect(function (message) {
        window.mobileApp.postMessage(JSON.stringify({ webView: message }))
      })
    if (!app && ++tries < 40) return
    clearInterval(search)
    if (app) return
    waiting.splice(0).forEach(function (answer) {
      answer(false)
    })
    waiting = undefined
  }, 50)

  new MutationObserver(function () {
    tellTitle(document.title)
  }).observe(document.head, { subtree: true, childList: true, characterData: true })
})()
