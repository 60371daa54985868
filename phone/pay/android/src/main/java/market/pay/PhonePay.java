package market.pay;

import com.alipay.sdk.app.PayTask;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

@CapacitorPlugin(name = "PhonePay")
public class PhonePay extends Plugin {

    /** Uses a separate thread, since Alipay's module blocks it until the user has finished. */
    @PluginMethod
    public void pay(PluginCall call) {
        String orderInfo = call.getString("orderInfo", "");
        new Thread(() -> {
            String code = new PayTask(getActivity()).payV2(orderInfo, true).get("resultStatus");
            call.resolve(new JSObject().put("code", code == null ? "" : code));
        }).start();
    }
}
