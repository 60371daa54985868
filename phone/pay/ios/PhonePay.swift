import AlipaySDK
import Capacitor
import Foundation

@objc(PhonePay)
public class PhonePay: CAPPlugin, CAPBridgedPlugin {
    public let identifier = "PhonePay"
    public let jsName = "PhonePay"
    public let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "pay", returnType: CAPPluginReturnPromise)
    ]

    /// The payment app answers by opening this app again.
    private var waiting: CAPPluginCall?

    override public func load() {
        NotificationCenter.default.addObserver(
            self, selector: #selector(opened(_:)), name: .capacitorOpenURL, object: nil)
    }

    @objc func pay(_ call: CAPPluginCall) {
        let scheme = Bundle.main.bundleIdentifier ?? ""
        DispatchQueue.main.async {
            self.waiting = call
            AlipaySDK.defaultService()?.payOrder(call.getString("orderInfo") ?? "", fromScheme: scheme) { result in
                self.answer(result)
            }
        }
    }

    @objc private func opened(_ notification: Notification) {
        guard let url = (notification.object as? [String: Any])?["url"] as? URL, url.host == "safepay" else { return }
        AlipaySDK.defaultService()?.processOrder(withPaymentResult: url) { result in
            self.answer(result)
        }
    }

    private func answer(_ result: [AnyHashable: Any]?) {
        waiting?.resolve(["code": "\(result?["resultStatus"] ?? "")"])
        waiting = nil
    }
}
