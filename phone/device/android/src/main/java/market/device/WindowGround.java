package market.device;

import android.app.Activity;
import android.graphics.Canvas;
import android.graphics.Color;
import android.graphics.ColorFilter;
import android.graphics.Paint;
import android.graphics.PixelFormat;
import android.graphics.drawable.Drawable;
import android.view.View;
import android.view.Window;
import androidx.core.view.WindowCompat;

/**
 * What shows behind the system's bars where the web view is older than 140: there the safe-area plugin moves the app's
 * page off them. White, and in the app's colour behind a status bar with light signs.
 */
public class WindowGround extends Drawable {

    private final Window window;
    private final Paint statusBar = new Paint();

    private WindowGround(Window window, int statusBarColor) {
        this.window = window;
        statusBar.setColor(statusBarColor);
    }

    /** The plugin paints the whole ground white whenever the bars' style may have changed. */
    public static void keepIn(Activity activity, int statusBarColor) {
        Window window = activity.getWindow();
        View view = window.getDecorView();
        view.getViewTreeObserver().addOnPreDrawListener(() -> {
            if (!(view.getBackground() instanceof WindowGround)) view.setBackground(new WindowGround(window, statusBarColor));
            return true;
        });
    }

    @Override
    public void draw(Canvas canvas) {
        View view = window.getDecorView();
        canvas.drawColor(Color.WHITE);
        boolean hasLightSigns = !WindowCompat.getInsetsController(window, view).isAppearanceLightStatusBars();
        if (hasLightSigns) canvas.drawRect(0, 0, view.getWidth(), view.getPaddingTop(), statusBar);
    }

    @Override
    public int getOpacity() {
        return PixelFormat.OPAQUE;
    }

    @Override
    public void setAlpha(int alpha) {}

    @Override
    public void setColorFilter(ColorFilter filter) {}
}
