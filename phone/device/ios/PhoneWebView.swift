import Capacitor
import Foundation

/// Shows web pages in web views above the app's page.
@objc(PhoneWebView)
public class PhoneWebView: CAPPlugin, CAPBridgedPlugin {
    public let identifier = "PhoneWebView"
    public let jsName = "PhoneWebView"
    public let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "open", returnType: CAPPluginReturnCallback),
        CAPPluginMethod(name: "place", returnType: CAPPluginReturnNone),
        CAPPluginMethod(name: "run", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "close", returnType: CAPPluginReturnNone),
        CAPPluginMethod(name: "closeAll", returnType: CAPPluginReturnNone)
    ]

    private var pages: [String: WebPage] = [:]

    @objc func open(_ call: CAPPluginCall) {
        call.keepAlive = true
        DispatchQueue.main.async {
            let page = WebPage(call)
            self.pages[call.getString("id", "")] = page
            self.bridge?.webView?.addSubview(page.view)
        }
    }

    @objc func place(_ call: CAPPluginCall) {
        withPage(call) { page in page.place(call) }
    }

    @objc func run(_ call: CAPPluginCall) {
        withPage(call) { page in
            page.view.evaluateJavaScript("JSON.stringify(\(call.getString("script", "")))") { result, _ in
                call.resolve(["json": result as? String ?? ""])
            }
        }
    }

    @objc func close(_ call: CAPPluginCall) {
        withPage(call) { page in
            page.close()
            self.pages[call.getString("id", "")] = nil
        }
    }

    @objc func closeAll(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            for page in self.pages.values { page.close() }
            self.pages = [:]
        }
    }

    /// Does nothing if the page has been closed meanwhile.
    private func withPage(_ call: CAPPluginCall, _ work: @escaping (WebPage) -> Void) {
        DispatchQueue.main.async {
            if let page = self.pages[call.getString("id", "")] { work(page) }
        }
    }
}
