import Capacitor
import UIKit
import UserNotifications
import WebKit

/// Pages of others, shown in frames, reach Capacitor's bridge on an iPhone. Only the app itself may use the phone.
final class AppFrameOnly: NSObject, WKScriptMessageHandler {
    private weak var next: WKScriptMessageHandler?

    init(_ next: WKScriptMessageHandler) {
        self.next = next
    }

    func userContentController(_ controller: WKUserContentController, didReceive message: WKScriptMessage) {
        guard message.frameInfo.isMainFrame else { return }
        next?.userContentController(controller, didReceive: message)
    }
}

final class AppViewController: CAPBridgeViewController {
    override func capacitorDidLoad() {
        guard let handler = (bridge as? CapacitorBridge)?.webViewDelegationHandler else {
            preconditionFailure("The bridge would be open to every frame")
        }
        handler.contentController.removeScriptMessageHandler(forName: "bridge")
        handler.contentController.add(AppFrameOnly(handler), name: "bridge")

        guard let app = UIApplication.shared.delegate as? AppDelegate, let tap = app.openingTap else { return }
        app.openingTap = nil
        bridge?.notificationRouter.userNotificationCenter(.current(), didReceive: tap) {}
    }
}

class SceneDelegate: UIResponder, UIWindowSceneDelegate {
    var window: UIWindow?

    func scene(
        _ scene: UIScene, willConnectTo session: UISceneSession, options connectionOptions: UIScene.ConnectionOptions
    ) {
        guard let windowScene = scene as? UIWindowScene else { return }
        window = UIWindow(windowScene: windowScene)
        window?.rootViewController = AppViewController()
        window?.makeKeyAndVisible()
        SceneDelegateProxy.shared.scene(scene, willConnectTo: session, options: connectionOptions)
    }

    func scene(_ scene: UIScene, openURLContexts URLContexts: Set<UIOpenURLContext>) {
        SceneDelegateProxy.shared.scene(scene, openURLContexts: URLContexts)
    }

    func scene(_ scene: UIScene, continue userActivity: NSUserActivity) {
        SceneDelegateProxy.shared.scene(scene, continue: userActivity)
        // WeChat's answers come by a link, and its plug-in listens for a name that Capacitor doesn't use.
        NotificationCenter.default.post(
            name: Notification.Name("capacitorContinueUserActivity"), object: ["userActivity": userActivity]
        )
    }
}
