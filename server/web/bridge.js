/*
 * Connects a web page with the app that shows it. Adds the global `webViewBridge`:
 *   canPost(callback)        calls back with true if the page runs in the app, else with false
 *   postMessage({ data })    sends `data` to the app's page
 *   setTitle(text)           sets the app's title bar; changes of the document's title are sent automatically
 *   expose({ name(text) })   adds functions that the app can call
 * The document gets the event "WebViewBridgeReady" once the app is connected.
 */
;(function () {
  var functions = {}
  var waiting = []
  var app // sends a message to the app; undefined until it is connected

  function connect(send) {
    if (app) return
    app = send
    sendTitle(document.title)
    waiting.splice(0).forEach(function (callback) {
      callback(true)
    })
    document.dispatchEvent(new Event('WebViewBridgeReady'))
  }

  function sendTitle(text) {
    if (app && text) app({ kind: 'title', value: text })
  }

  function onMessage(message) {
    if (message && message.kind === 'call' && Object.prototype.hasOwnProperty.call(functions, message.name))
      functions[message.name](message.value)
  }

  window.webViewBridge = {
    canPost: function (callback) {
      if (app) callback(true)
      else if (waiting) waiting.push(callback)
      else callback(false)
    },
    postMessage: function (message) {
      if (!app) throw new Error('No app listens')
      app({ kind: 'message', value: message.data })
    },
    setTitle: sendTitle,
    expose: function (named) {
      Object.assign(functions, named)
    },
  }

  // In a browser this page is in an iframe of the app. Wait for its first message before sending anything but "ready".
  if (window.parent !== window) {
    window.addEventListener('message', function (event) {
      if (event.source !== window.parent || !event.data || !event.data.webView) return
      connect(function (message) {
        window.parent.postMessage({ webView: message }, event.origin)
      })
      onMessage(event.data.webView)
    })
    window.parent.postMessage({ webView: { kind: 'ready' } }, '*')
  }

  // On a phone the web view adds `window.mobileApp`, after this script has started.
  window.addEventListener('messageFromNative', function (event) {
    onMessage(event.detail && event.detail.webView)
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
    waiting.splice(0).forEach(function (callback) {
      callback(false)
    })
    waiting = undefined
  }, 50)

  new MutationObserver(function () {
    sendTitle(document.title)
  }).observe(document.head, { subtree: true, childList: true, characterData: true })
})()
