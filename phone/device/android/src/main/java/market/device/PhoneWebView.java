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
import java.util.function.Consumer;

/** Web pages in views of their own, which lie above the app's page. */
@CapacitorPlugin(name = "PhoneWebView")
public class PhoneWebView extends Plugin {

    private final Map<String, WebView> views = new HashMap<>();

    /** Lets the user choose files and allow the camera. The system takes it only while the app starts. */
    private BridgeWebChromeClient questions;

    @Override
    public void load() {
        questions = new BridgeWebChromeClient(getBridge());
    }

    @PluginMethod(returnType = PluginMethod.RETURN_CALLBACK)
    public void open(PluginCall call) {
        call.setKeepAlive(true);
        getBridge().executeOnMainThread(() -> {
            Activity activity = getActivity();
            WebView view = new WebView(activity);
            view.getSettings().setJavaScriptEnabled(true);
            view.getSettings().setDomStorageEnabled(true);
            // Pictures with http addresses are asked for by https.
            view.getSettings().setMixedContentMode(WebSettings.MIXED_CONTENT_COMPATIBILITY_MODE);
            view.setWebViewClient(new Loading(call));
            view.setWebChromeClient(new Asking(call));
            view.setOnKeyListener((target, key, event) -> key == KeyEvent.KEYCODE_BACK && goBack(view, event));
            // It lies beside the system's bars: its page needn't keep off them.
            ViewCompat.setOnApplyWindowInsetsListener(view, (target, insets) -> WindowInsetsCompat.CONSUMED);
            hear(view, call);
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

    /** A view that has been closed meanwhile is left out. */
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

    /** The back key leaves the page of the app only from the first web page. */
    private static boolean goBack(WebView view, KeyEvent event) {
        if (!view.canGoBack()) return false;
        if (event.getAction() == KeyEvent.ACTION_UP) view.goBack();
        return true;
    }

    private static void hear(WebView view, PluginCall call) {
        if (!WebViewFeature.isFeatureSupported(WebViewFeature.WEB_MESSAGE_LISTENER)) {
            view.addJavascriptInterface(new Channel(view, call), "mobileApp");
            return;
        }
        WebViewCompat.addWebMessageListener(
            view,
            "mobileApp",
            Collections.singleton(call.getString("origin")),
            (page, message, origin, isMainFrame, reply) -> {
                if (isMainFrame) tellMessage(call, message.getData());
            }
        );
    }

    private static void tellMessage(PluginCall call, String data) {
        call.resolve(new JSObject().put("kind", "message").put("data", data));
    }

    private static boolean isOwn(PluginCall call, String address) {
        return address != null && address.startsWith(call.getString("origin") + "/");
    }

    private static void tell(PluginCall call, String kind) {
        call.resolve(new JSObject().put("kind", kind));
    }

    /** For old web views. They don't tell which frame has posted, so the shown page answers for all of its frames. */
    private static class Channel {

        private final WebView view;
        private final PluginCall call;

        Channel(WebView view, PluginCall call) {
            this.view = view;
            this.call = call;
        }

        @JavascriptInterface
        public void postMessage(String data) {
            view.post(() -> {
                if (isOwn(call, view.getUrl())) tellMessage(call, data);
            });
        }
    }

    private class Loading extends WebViewClient {

        private final PluginCall call;

        Loading(PluginCall call) {
            this.call = call;
        }

        /** A tapped link with an http address, which no phone loads, is asked for by https. */
        @Override
        public boolean shouldOverrideUrlLoading(WebView view, WebResourceRequest request) {
            String address = request.getUrl().toString();
            boolean isTapped = request.hasGesture() && !request.isRedirect();
            if (!isTapped || !address.startsWith("http:")) return shouldOverrideUrlLoading(view, address);
            view.loadUrl(address.replaceFirst("http", "https"));
            return true;
        }

        /** Telephone numbers and addresses of other apps. Android 6 asks only here. */
        @Override
        public boolean shouldOverrideUrlLoading(WebView view, String address) {
            return !URLUtil.isNetworkUrl(address) && getBridge().launchIntent(Uri.parse(address));
        }

        @Override
        public void onPageFinished(WebView view, String address) {
            tell(call, "load");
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

        /** The system's own error page spells out the address, which may hold the login token. */
        private void fail(WebView view) {
            view.setVisibility(View.INVISIBLE);
            tell(call, "failed");
        }
    }

    private class Asking extends WebChromeClient {

        private final PluginCall call;

        Asking(PluginCall call) {
            this.call = call;
        }

        @Override
        public boolean onShowFileChooser(WebView view, ValueCallback<Uri[]> chosen, FileChooserParams wanted) {
            return questions.onShowFileChooser(view, chosen, wanted);
        }

        @Override
        public void onPermissionRequest(PermissionRequest request) {
            boolean isTrusted = call.getBoolean("trusted", false) && isOwn(call, request.getOrigin().toString());
            if (isTrusted) questions.onPermissionRequest(request);
            else request.deny();
        }

        /** Left without an answer, a page would wait for ever. */
        @Override
        public void onGeolocationPermissionsShowPrompt(String origin, GeolocationPermissions.Callback answer) {
            answer.invoke(origin, false, false);
        }

        /** Otherwise the system's log would have it, with the page's address. */
        @Override
        public boolean onConsoleMessage(ConsoleMessage message) {
            return true;
        }
    }
}
