import Capacitor
import Foundation
import UIKit

@objc(PhonePay)
public class PhonePay: CAPPlugin, CAPBridgedPlugin {
    public let identifier = "PhonePay"
    public let jsName = "PhonePay"
    public let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "pay", returnType: CAPPluginReturnPromise)
    ]

    /// The call that waits for Alipay to open this app again with the result.
    private var waiting: CAPPluginCall?

    override public func load() {
        NotificationCenter.default.addObserver(
            self, selector: #selector(opened(_:)), name: .capacitorOpenURL, object: nil)
        NotificationCenter.default.addObserver(
            self, selector: #selector(cameToFront), name: UIApplication.didBecomeActiveNotification, object: nil)
    }

    @objc func pay(_ call: CAPPluginCall) {
        let scheme = Bundle.main.bundleIdentifier ?? ""
        DispatchQueue.main.async {
            self.waiting = call
            AlipayCalls.pay(call.getString("orderInfo") ?? "", scheme: scheme) { result in
                self.answer(result)
            }
        }
    }

    @objc private func opened(_ notification: Notification) {
        guard let url = (notification.object as? [String: Any])?["url"] as? URL, url.host == "safepay" else { return }
        AlipayCalls.read(url) { result in
            self.answer(result)
        }
    }

    /// If the user leaves Alipay by the home key or the list of apps, no result comes. The payment is then reported as unknown.
    @objc private func cameToFront() {
        // Without Alipay's app the user pays inside this one, and may have left it only to look up a code.
        guard let call = waiting, let app = URL(string: "alipay://"), UIApplication.shared.canOpenURL(app)
        else { return }
        DispatchQueue.main.asyncAfter(deadline: .now() + 1) {
            guard self.waiting === call, UIApplication.shared.applicationState == .active else { return }
            self.answer(["resultStatus": "6004"])
        }
    }

    private func answer(_ result: [AnyHashable: Any]?) {
        waiting?.resolve(["code": "\(result?["resultStatus"] ?? "")"])
        waiting = nil
    }
}
