import AVFoundation
import Capacitor
import CoreLocation
import Foundation
import Photos

@objc(PhoneDevice)
public class PhoneDevice: CAPPlugin, CAPBridgedPlugin, CLLocationManagerDelegate {
    public let identifier = "PhoneDevice"
    public let jsName = "PhoneDevice"
    public let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "checkPermissions", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "requestPermissions", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "sendFile", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "saveToAlbum", returnType: CAPPluginReturnPromise)
    ]

    private var locations: CLLocationManager?
    private var locationAnswered: (() -> Void)?

    @objc override public func checkPermissions(_ call: CAPPluginCall) {
        call.resolve([
            "camera": state(AVCaptureDevice.authorizationStatus(for: .video)),
            "microphone": state(AVCaptureDevice.authorizationStatus(for: .audio)),
            "photos-read": state(PHPhotoLibrary.authorizationStatus(for: .readWrite)),
            "photos-write": state(PHPhotoLibrary.authorizationStatus(for: .addOnly)),
            "location": state(CLLocationManager().authorizationStatus),
            "phone": "granted"
        ])
    }

    /// Requests them one after the other, as the system shows only one dialog at a time.
    @objc override public func requestPermissions(_ call: CAPPluginCall) {
        ask(call.getArray("permissions", String.self) ?? []) { self.checkPermissions(call) }
    }

    /// Sends a file of any size as the body of a POST request.
    @objc func sendFile(_ call: CAPPluginCall) {
        guard let url = URL(string: call.getString("url") ?? ""), let file = URL(string: call.getString("path") ?? "")
        else { return call.reject("No address") }
        var request = URLRequest(url: url, timeoutInterval: (call.getDouble("timeout") ?? 60000) / 1000)
        request.httpMethod = "POST"
        for (name, value) in call.getObject("headers") ?? [:] {
            request.setValue("\(value)", forHTTPHeaderField: name)
        }
        URLSession.shared.uploadTask(with: request, fromFile: file) { data, response, error in
            if let error = error { return call.reject(error.localizedDescription, (error as NSError).domain, error) }
            call.resolve([
                "status": (response as? HTTPURLResponse)?.statusCode ?? 0,
                "headers": JSObject(),
                "body": String(data: data ?? Data(), encoding: .utf8) ?? ""
            ])
        }.resume()
    }

    /// Needs only the permission to add. A picture is added by its data, since the file extension may be missing.
    @objc func saveToAlbum(_ call: CAPPluginCall) {
        guard let file = URL(string: call.getString("path") ?? "") else { return call.reject("No file") }
        let picture = call.getBool("isVideo", false) ? nil : try? Data(contentsOf: file)
        PHPhotoLibrary.shared().performChanges({
            let entry = PHAssetCreationRequest.forAsset()
            if let picture = picture {
                entry.addResource(with: .photo, data: picture, options: nil)
            } else {
                entry.addResource(with: .video, fileURL: file, options: nil)
            }
        }, completionHandler: { saved, error in
            if saved { call.resolve() } else { call.reject(error?.localizedDescription ?? "Not saved") }
        })
    }

    private func ask(_ names: [String], then done: @escaping () -> Void) {
        guard let name = names.first else { return done() }
        let next = { self.ask(Array(names.dropFirst()), then: done) }
        switch name {
        case "camera": AVCaptureDevice.requestAccess(for: .video) { _ in next() }
        case "microphone": AVCaptureDevice.requestAccess(for: .audio) { _ in next() }
        case "photos-read": PHPhotoLibrary.requestAuthorization(for: .readWrite) { _ in next() }
        case "photos-write": PHPhotoLibrary.requestAuthorization(for: .addOnly) { _ in next() }
        case "location": DispatchQueue.main.async { self.askLocation(then: next) }
        default: next()
        }
    }

    private func askLocation(then next: @escaping () -> Void) {
        let manager = CLLocationManager()
        guard manager.authorizationStatus == .notDetermined else { return next() }
        locationAnswered = next
        locations = manager
        manager.delegate = self
        manager.requestWhenInUseAuthorization()
    }

    public func locationManagerDidChangeAuthorization(_ manager: CLLocationManager) {
        guard manager.authorizationStatus != .notDetermined else { return }
        let next = locationAnswered
        locationAnswered = nil
        locations = nil
        next?()
    }

    private func state(_ status: AVAuthorizationStatus) -> String {
        switch status {
        case .authorized: return "granted"
        case .notDetermined: return "prompt"
        default: return "denied"
        }
    }

    private func state(_ status: PHAuthorizationStatus) -> String {
        switch status {
        case .authorized: return "granted"
        case .limited: return "limited"
        case .notDetermined: return "prompt"
        default: return "denied"
        }
    }

    private func state(_ status: CLAuthorizationStatus) -> String {
        switch status {
        case .authorizedAlways, .authorizedWhenInUse: return "granted"
        case .notDetermined: return "prompt"
        default: return "denied"
        }
    }
}
