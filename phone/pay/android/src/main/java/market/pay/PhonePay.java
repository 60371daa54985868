package market.pay;

import android.os.Handler;
import android.os.Looper;
import com.alipay.sdk.app.PayTask;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.util.Set;
import java.util.concurrent.CopyOnWriteArraySet;

@CapacitorPlugin(name = "PhonePay")
public class PhonePay extends Plugin {

    /** Time in ms that Alipay has for its result after the user's return to the app. */
    private static final int RESULT_TIMEOUT = 3000;

    private final Handler timer = new Handler(Looper.getMainLooper());

    /** Calls that wait for Alipay's result. */
    private final Set<PluginCall> waiting = new CopyOnWriteArraySet<>();

    /** Uses a separate thread, since Alipay's module blocks it until the user has finished. */
    @PluginMethod
    public void pay(PluginCall call) {
        waiting.add(call);
        String orderInfo = call.getString("orderInfo", "");
        new Thread(() -> answer(call, new PayTask(getActivity()).payV2(orderInfo, true).get("resultStatus"))).start();
    }

    /**
     * If the user leaves Alipay by the home key or the list of apps, no result comes. The payment is then reported as
     * unknown.
     */
    @Override
    protected void handleOnResume() {
        for (PluginCall call : waiting) timer.postDelayed(() -> answer(call, "6004"), RESULT_TIMEOUT);
    }

    @Override
    protected void handleOnPause() {
        timer.removeCallbacksAndMessages(null);
    }

    /** Ignores a result that comes after the payment was reported as unknown. */
    private void answer(PluginCall call, String code) {
        if (waiting.remove(call)) call.resolve(new JSObject().put("code", code == null ? "" : code));
    }
}
