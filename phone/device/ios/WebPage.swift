import Capacitor
import UIKit
import WebKit

/// A web page in its own view, and the dialogs that it opens.
class WebPage: NSObject, WKNavigationDelegate, WKUIDelegate, WKScriptMessageHandler {
    let view: WKWebView
    private let call: CAPPluginCall

    /// Pages often add pictures with http addresses. iPhones don't load these, so they are loaded by https.
    private static let byHttps = """
        document.head.insertAdjacentHTML('beforeend',
          '<meta http-equiv="Content-Security-Policy" content="upgrade-insecure-requests">')
        """

    init(_ call: CAPPluginCall) {
        self.call = call
        let settings = WKWebViewConfiguration()
        settings.allowsInlineMediaPlayback = true
        let channel = "window.mobileApp = webkit.messageHandlers.mobileApp"
        settings.userContentController.addUserScript(
            WKUserScript(source: channel, injectionTime: .atDocumentStart, forMainFrameOnly: true))
        settings.userContentController.addUserScript(
            WKUserScript(source: WebPage.byHttps, injectionTime: .atDocumentEnd, forMainFrameOnly: true))
        view = WKWebView(frame: .zero, configuration: settings)
        super.init()
        settings.userContentController.add(self, name: "mobileApp")
        view.navigationDelegate = self
        view.uiDelegate = self
        let swipe = UIScreenEdgePanGestureRecognizer(target: self, action: #selector(swipeBack(_:)))
        swipe.edges = .left
        view.addGestureRecognizer(swipe)
        view.scrollView.panGestureRecognizer.require(toFail: swipe)
        place(call)
        if let url = URL(string: call.getString("url", "")) { view.load(URLRequest(url: url)) }
    }

    /// Unlike the app's page, this one doesn't shrink when the keyboard opens: web pages scroll to the focused field themselves.
    func place(_ call: CAPPluginCall) {
        let edges = UIEdgeInsets(
            top: call.getDouble("top", 0), left: call.getDouble("left", 0),
            bottom: call.getDouble("bottom", 0), right: call.getDouble("right", 0))
        view.frame = UIScreen.main.bounds.inset(by: edges)
        view.isHidden = !call.getBool("visible", true)
    }

    func close() {
        view.configuration.userContentController.removeScriptMessageHandler(forName: "mobileApp")
        view.removeFromSuperview()
    }

    /// Goes back in the web pages. On the first one, the app's page closes.
    @objc private func swipeBack(_ swipe: UIScreenEdgePanGestureRecognizer) {
        guard swipe.state == .ended else { return }
        if view.canGoBack { view.goBack() } else { sendEvent("back") }
    }

    private func sendEvent(_ kind: String) {
        call.resolve(["kind": kind])
    }

    // MARK: - Loading

    /// Opens telephone numbers and addresses of other apps by the system, and a tapped http link by https.
    func webView(
        _ webView: WKWebView, decidePolicyFor navigationAction: WKNavigationAction,
        decisionHandler: @escaping (WKNavigationActionPolicy) -> Void
    ) {
        guard let url = navigationAction.request.url else { return decisionHandler(.allow) }
        if !WKWebView.handlesURLScheme(url.scheme ?? "") {
            UIApplication.shared.open(url)
        } else if navigationAction.navigationType == .linkActivated, url.scheme == "http",
            let secure = URL(string: "https" + url.absoluteString.dropFirst(4)) {
            webView.load(URLRequest(url: secure))
        } else {
            return decisionHandler(.allow)
        }
        decisionHandler(.cancel)
    }

    func webView(_ webView: WKWebView, didFinish navigation: WKNavigation!) {
        sendEvent("load")
    }

    func webView(_ webView: WKWebView, didFail navigation: WKNavigation!, withError error: Error) {
        sendEvent("load")
    }

    func webView(
        _ webView: WKWebView, didFailProvisionalNavigation navigation: WKNavigation!, withError error: Error
    ) {
        let fault = error as NSError
        // No failure: another page was opened before this one was loaded, or the address is a file that can't be shown.
        guard fault.domain == NSURLErrorDomain, fault.code != NSURLErrorCancelled else { return sendEvent("load") }
        view.isHidden = true
        sendEvent("failed")
    }

    func webViewWebContentProcessDidTerminate(_ webView: WKWebView) {
        webView.reload()
    }

    // MARK: - Messages

    func userContentController(
        _ userContentController: WKUserContentController, didReceive message: WKScriptMessage
    ) {
        let sender = message.frameInfo.securityOrigin
        let port = sender.port == 0 ? "" : ":\(sender.port)"
        let isOwn = "\(sender.protocol)://\(sender.host)\(port)" == call.getString("origin")
        if isOwn, message.frameInfo.isMainFrame, let text = message.body as? String {
            call.resolve(["kind": "message", "data": text])
        }
    }

    // MARK: - Windows

    /// A link to a new window opens in this one.
    func webView(
        _ webView: WKWebView, createWebViewWith configuration: WKWebViewConfiguration,
        for navigationAction: WKNavigationAction, windowFeatures: WKWindowFeatures
    ) -> WKWebView? {
        webView.load(navigationAction.request)
        return nil
    }

    func webView(
        _ webView: WKWebView, runJavaScriptAlertPanelWithMessage message: String,
        initiatedByFrame frame: WKFrameInfo, completionHandler: @escaping () -> Void
    ) {
        ask(message, ["确定"]) { _ in completionHandler() }
    }

    func webView(
        _ webView: WKWebView, runJavaScriptConfirmPanelWithMessage message: String,
        initiatedByFrame frame: WKFrameInfo, completionHandler: @escaping (Bool) -> Void
    ) {
        ask(message, ["取消", "确定"]) { answer in completionHandler(answer == "确定") }
    }

    /// Must always call `answer`: the system ends the app otherwise.
    private func ask(_ message: String, _ answers: [String], then answer: @escaping (String) -> Void) {
        guard let screen = view.window?.rootViewController, screen.presentedViewController == nil
        else { return answer("") }
        let dialog = UIAlertController(title: nil, message: message, preferredStyle: .alert)
        for text in answers {
            dialog.addAction(UIAlertAction(title: text, style: .default) { _ in answer(text) })
        }
        screen.present(dialog, animated: true)
    }
}
