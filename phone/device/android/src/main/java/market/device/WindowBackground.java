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
 * The background behind the system's bars. It is visible with web views before 140, where the safe-area plugin keeps the
 * app's page between the bars. White, except behind a status bar with light icons, which gets the app's colour.
 */
public class WindowBackground extends Drawable {

    private final Window window;
    private final Paint statusBar = new Paint();

    private WindowBackground(Window window, int statusBarColor) {
        this.window = window;
        statusBar.setColor(statusBarColor);
    }

    /** Sets the background again whenever the safe-area plugin has replaced it by a white one. */
    public static void keepIn(Activity activity, int statusBarColor) {
        Window window = activity.getWindow();
        View view = window.getDecorView();
        view.getViewTreeObserver().addOnPreDrawListener(() -> {
            if (!(view.getBackground() instanceof WindowBackground)) view.setBackground(new WindowBackground(window, statusBarColor));
            return true;
        });
    }

    @Override
    public void draw(Canvas canvas) {
        View view = window.getDecorView();
        canvas.drawColor(Color.WHITE);
        boolean hasLightIcons = !WindowCompat.getInsetsController(window, view).isAppearanceLightStatusBars();
        if (hasLightIcons) canvas.drawRect(0, 0, view.getWidth(), view.getPaddingTop(), statusBar);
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
