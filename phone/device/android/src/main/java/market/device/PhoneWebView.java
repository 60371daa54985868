package market.device;

import android.app.Activity;
import android.net.Uri;
import android.net.http.SslError;
import android.view.KeyEvent;
import android.view.View;
import android.view.ViewGroup;
import android.webkit.ConsoleMessage;
import android.webkit.GeolocationPermissions;
import android.webkit.JavascriptInterface;
import android.webkit.PermissionRequest;
import android.webkit.SslErrorHandler;
import android.webkit.URLUtil;
import android.webkit.ValueCallback;
import android.webkit.WebChromeClient;
import android.webkit.WebResourceError;
import android.webkit.WebResourceRequest;
import android.webkit.WebSettings;
import android.webkit.WebView;
import android.webkit.WebViewClient;
import android.widget.FrameLayout;
import androidx.core.util.Consumer;
import androidx.core.view.ViewCompat;
import androidx.core.view.WindowInsetsCompat;
import androidx.webkit.WebViewCompat;
import androidx.webkit.WebViewFeature;
import com.getcapacitor.BridgeWebChromeClient;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.util.ArrayList;
import java.util.Collections;
import java.util.HashMap;
import java.util.Map;

/** Shows web pages in web views above the app's page. */
@CapacitorPlugin(name = "PhoneWebView")
public class PhoneWebView extends Plugin {

    private final Map<String, WebView> views = new HashMap<>();

    /** Opens file choosers and asks for permissions. Can only be created while the app starts. */
    private BridgeWebChromeClient dialogs;

    @Override
    public void load() {
        dialogs = new BridgeWebChromeClient(getBridge());
    }

    @PluginMethod(returnType = PluginMethod.RETURN_CALLBACK)
    public void open(PluginCall call) {
        call.setKeepAlive(true);
        getBridge().executeOnMainThread(() -> {
            Activity activity = getActivity();
            WebView view = new WebView(activity);
            view.getSettings().setJavaScriptEnabled(true);
            view.getSettings().setDomStorageEnabled(true);
            // Loads pictures with http addresses by https.
            view.getSettings().setMixedContentMode(WebSettings.MIXED_CONTENT_COMPATIBILITY_MODE);
            view.setWebViewClient(new Loading(call));
            view.setWebChromeClient(new Asking(call));
            view.setOnKeyListener((target, key, event) -> key == KeyEvent.KEYCODE_BACK && goBack(view, event));
            // The view is never behind the system's bars, so its page needs no distance from them.
            ViewCompat.setOnApplyWindowInsetsListener(view, (target, insets) -> WindowInsetsCompat.CONSUMED);
            listen(view, call);
            views.put(call.getString("id"), view);
            activity.addContentView(view, edges(call));
            view.requestFocus();
            view.loadUrl(call.getString("url", ""));
        });
    }

    @PluginMethod(returnType = PluginMethod.RETURN_NONE)
    public void place(PluginCall call) {
        withView(call, (view) -> {
            boolean visible = call.getBoolean("visible", true);
            view.setLayoutParams(edges(call));
            view.setVisibility(visible ? View.VISIBLE : View.INVISIBLE);
            if (visible) view.requestFocus();
        });
    }

    @PluginMethod
    public void run(PluginCall call) {
        withView(call, (view) ->
            view.evaluateJavascript(call.getString("script", ""), (json) -> call.resolve(new JSObject().put("json", json)))
        );
    }

    @PluginMethod(returnType = PluginMethod.RETURN_NONE)
    public void close(PluginCall call) {
        withView(call, (view) -> {
            views.remove(call.getString("id"));
            remove(view);
        });
    }

    @PluginMethod(returnType = PluginMethod.RETURN_NONE)
    public void closeAll(PluginCall call) {
        getBridge().executeOnMainThread(this::removeAll);
    }

    @Override
    protected void handleOnDestroy() {
        removeAll();
    }

    private void removeAll() {
        for (WebView view : new ArrayList<>(views.values())) remove(view);
        views.clear();
    }

    private static void remove(WebView view) {
        ((ViewGroup) view.getParent()).removeView(view);
        view.destroy();
    }

    /** Does nothing if the view has been closed meanwhile. */
    private void withView(PluginCall call, Consumer<WebView> work) {
        getBridge().executeOnMainThread(() -> {
            WebView view = views.get(call.getString("id"));
            if (view != null) work.accept(view);
        });
    }

    private FrameLayout.LayoutParams edges(PluginCall call) {
        FrameLayout.LayoutParams edges = new FrameLayout.LayoutParams(
            ViewGroup.LayoutParams.MATCH_PARENT,
            ViewGroup.LayoutParams.MATCH_PARENT
        );
        edges.setMargins(pixels(call, "left"), pixels(call, "top"), pixels(call, "right"), pixels(call, "bottom"));
        return edges;
    }

    private int pixels(PluginCall call, String edge) {
        return Math.round(call.getFloat(edge, 0f) * getContext().getResources().getDisplayMetrics().density);
    }

    /** Returns false on the first web page: the back key then closes the app's page. */
    private static boolean goBack(WebView view, KeyEvent event) {
        if (!view.canGoBack()) return false;
        if (event.getAction() == KeyEvent.ACTION_UP) view.goBack();
        return true;
    }

    private static void listen(WebView view, PluginCall call) {
        if (!WebViewFeature.isFeatureSupported(WebViewFeature.WEB_MESSAGE_LISTENER)) {
            view.addJavascriptInterface(new MessageChannel(view, call), "mobileApp");
            return;
        }
        WebViewCompat.addWebMessageListener(
            view,
            "mobileApp",
            Collections.singleton(call.getString("origin")),
            (page, message, origin, isMainFrame, reply) -> {
                if (isMainFrame) sendMessage(call, message.getData());
            }
        );
    }

    private static void sendMessage(PluginCall call, String data) {
        call.resolve(new JSObject().put("kind", "message").put("data", data));
    }

    private static boolean isOwn(PluginCall call, String address) {
        return address != null && address.startsWith(call.getString("origin") + "/");
    }

    private static void sendEvent(PluginCall call, String kind) {
        call.resolve(new JSObject().put("kind", kind));
    }

    /** For old web views, which don't say which frame has posted. So the origin of the page counts for all its frames. */
    private static class MessageChannel {

        private final WebView view;
        private final PluginCall call;

        MessageChannel(WebView view, PluginCall call) {
            this.view = view;
            this.call = call;
        }

        @JavascriptInterface
        public void postMessage(String data) {
            view.post(() -> {
                if (isOwn(call, view.getUrl())) sendMessage(call, data);
            });
        }
    }

    private class Loading extends WebViewClient {

        private final PluginCall call;

        Loading(PluginCall call) {
            this.call = call;
        }

        /** Opens a tapped http link by https, since the app allows no http. */
        @Override
        public boolean shouldOverrideUrlLoading(WebView view, WebResourceRequest request) {
            String address = request.getUrl().toString();
            boolean isTapped = request.hasGesture() && !request.isRedirect();
            if (!isTapped || !address.startsWith("http:")) return shouldOverrideUrlLoading(view, address);
            view.loadUrl(address.replaceFirst("http", "https"));
            return true;
        }

        /** Opens telephone numbers and addresses of other apps. Android 6 calls only this method. */
        @Override
        public boolean shouldOverrideUrlLoading(WebView view, String address) {
            return !URLUtil.isNetworkUrl(address) && getBridge().launchIntent(Uri.parse(address));
        }

        @Override
        public void onPageFinished(WebView view, String address) {
            sendEvent(call, "load");
        }

        @Override
        public void onReceivedError(WebView view, WebResourceRequest request, WebResourceError error) {
            if (request.isForMainFrame()) fail(view);
        }

        @Override
        public void onReceivedSslError(WebView view, SslErrorHandler handler, SslError error) {
            handler.cancel();
            if (isOwn(call, error.getUrl())) fail(view);
        }

        /** Hides the system's error page, which shows the address and so perhaps the login token. */
        private void fail(WebView view) {
            view.setVisibility(View.INVISIBLE);
            sendEvent(call, "failed");
        }
    }

    private class Asking extends WebChromeClient {

        private final PluginCall call;

        Asking(PluginCall call) {
            this.call = call;
        }

        @Override
        public boolean onShowFileChooser(WebView view, ValueCallback<Uri[]> chosen, FileChooserParams wanted) {
            return dialogs.onShowFileChooser(view, chosen, wanted);
        }

        @Override
        public void onPermissionRequest(PermissionRequest request) {
            boolean isTrusted = call.getBoolean("trusted", false) && isOwn(call, request.getOrigin().toString());
            if (isTrusted) dialogs.onPermissionRequest(request);
            else request.deny();
        }

        /** Refuses the position. Without a reply the page would wait for ever. */
        @Override
        public void onGeolocationPermissionsShowPrompt(String origin, GeolocationPermissions.Callback answer) {
            answer.invoke(origin, false, false);
        }

        /** Keeps the page's console messages, which name its address, out of the system's log. */
        @Override
        public boolean onConsoleMessage(ConsoleMessage message) {
            return true;
        }
    }
}
