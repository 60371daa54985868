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
import java.io.File;
import java.io.IOException;
import java.util.Map;

/** Checking and asking come with every plugin that names permissions. */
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

    /** Since Android 10 an app saves pictures of its own without asking. */
    @Override
    public Map<String, PermissionState> getPermissionStates() {
        Map<String, PermissionState> states = super.getPermissionStates();
        if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.Q) states.put("photos-write", PermissionState.GRANTED);
        return states;
    }

    /** Fails with the exception's name, as the requests of the system's own HTTP plugin do. */
    @PluginMethod
    public void sendFile(PluginCall call) {
        File file = new File(Uri.parse(call.getString("path", "")).getPath());
        JSObject headers = call.getObject("headers", new JSObject());
        new Thread(() -> {
            try {
                call.resolve(FileSender.send(call.getString("url", ""), file, headers, call.getInt("timeout", 60000)));
            } catch (IOException error) {
                call.reject(error.getMessage(), error.getClass().getSimpleName());
            }
        }).start();
    }
}
