package market.device;

import android.Manifest;
import android.net.Uri;
import android.os.Build;
import com.getcapacitor.JSObject;
import com.getcapacitor.PermissionState;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.getcapacitor.annotation.Permission;
import java.io.ByteArrayInputStream;
import java.io.File;
import java.io.FileInputStream;
import java.io.IOException;
import java.io.InputStream;
import java.nio.charset.StandardCharsets;
import java.util.Map;
import java.util.concurrent.Callable;

/** `checkPermissions` and `requestPermissions` are inherited from `Plugin`, for the permissions listed here. */
@CapacitorPlugin(
    name = "PhoneDevice",
    permissions = {
        @Permission(alias = "camera", strings = { Manifest.permission.CAMERA }),
        @Permission(alias = "photos-read", strings = { Manifest.permission.READ_EXTERNAL_STORAGE }),
        @Permission(alias = "photos-write", strings = { Manifest.permission.WRITE_EXTERNAL_STORAGE }),
        @Permission(alias = "location", strings = { Manifest.permission.ACCESS_FINE_LOCATION }),
        @Permission(alias = "phone", strings = { Manifest.permission.CALL_PHONE }),
        @Permission(alias = "microphone", strings = { Manifest.permission.RECORD_AUDIO })
    }
)
public class PhoneDevice extends Plugin {

    private static final int TIMEOUT = 60000;

    /** Since Android 10 an app can save its own pictures without a permission. */
    @Override
    public Map<String, PermissionState> getPermissionStates() {
        Map<String, PermissionState> states = super.getPermissionStates();
        if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.Q) states.put("photos-write", PermissionState.GRANTED);
        return states;
    }

    /** Sends a file of any size as the body of a POST request. */
    @PluginMethod
    public void sendFile(PluginCall call) {
        File file = fileOf(call);
        inBackground(call, () -> send(call, "POST", new FileInputStream(file), file.length()));
    }

    /** Sends a request with a text as its body. The system never repeats it. */
    @PluginMethod
    public void sendOnce(PluginCall call) {
        byte[] body = call.getString("body", "").getBytes(StandardCharsets.UTF_8);
        inBackground(call, () -> send(call, call.getString("method", "POST"), new ByteArrayInputStream(body), body.length));
    }

    private JSObject send(PluginCall call, String method, InputStream body, long length) throws IOException {
        JSObject headers = call.getObject("headers", new JSObject());
        try (body) {
            return Transfer.send(method, call.getString("url", ""), headers, call.getInt("timeout", TIMEOUT), body, length);
        }
    }

    /** Works like the file transfer plugin, which would need access to all files even to save in the app's own cache. */
    @PluginMethod
    public void downloadFile(PluginCall call) {
        String url = call.getString("url", "");
        inBackground(call, () -> {
            Transfer.download(url, fileOf(call), call.getInt("readTimeout", TIMEOUT), (bytes, length) ->
                notifyListeners(
                    "progress",
                    new JSObject()
                        .put("url", url)
                        .put("bytes", bytes)
                        .put("contentLength", length)
                        .put("lengthComputable", length > 0)
                )
            );
            return new JSObject();
        });
    }

    @PluginMethod
    public void saveToAlbum(PluginCall call) {
        inBackground(call, () -> {
            Album.save(getContext(), fileOf(call), call.getBoolean("isVideo", false), call.getString("album", ""));
            return new JSObject();
        });
    }

    private static File fileOf(PluginCall call) {
        return new File(Uri.parse(call.getString("path", "")).getPath());
    }

    /** Rejects with the exception's name as the error code, like Capacitor's HTTP plugin. */
    private void inBackground(PluginCall call, Callable<JSObject> work) {
        new Thread(() -> {
            try {
                call.resolve(work.call());
            } catch (Transfer.Refused refusal) {
                call.reject(refusal.getMessage(), "HTTP", new JSObject().put("httpStatus", refusal.status));
            } catch (Exception error) {
                call.reject(error.getMessage(), error.getClass().getSimpleName());
            }
        }).start();
    }
}
