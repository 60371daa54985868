package market.device;

import android.content.ContentResolver;
import android.content.ContentValues;
import android.content.Context;
import android.graphics.BitmapFactory;
import android.media.MediaScannerConnection;
import android.net.Uri;
import android.os.Build;
import android.os.Environment;
import android.provider.MediaStore;
import android.webkit.MimeTypeMap;
import java.io.File;
import java.io.FileInputStream;
import java.io.FileOutputStream;
import java.io.IOException;
import java.io.InputStream;
import java.io.OutputStream;

/** Saves pictures and videos in the phone's album, where they stay when the app is uninstalled. */
class Album {

    static void save(Context context, File file, boolean isVideo, String album) throws IOException {
        String type = isVideo ? "video/mp4" : pictureType(file);
        String ending = MimeTypeMap.getSingleton().getExtensionFromMimeType(type);
        String name = file.getName().split("\\.")[0] + "." + ending;
        if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.Q) {
            Uri all = isVideo ? MediaStore.Video.Media.EXTERNAL_CONTENT_URI : MediaStore.Images.Media.EXTERNAL_CONTENT_URI;
            insert(context.getContentResolver(), all, file, type, name, album);
        } else {
            File folder = new File(Environment.getExternalStoragePublicDirectory(Environment.DIRECTORY_DCIM), album);
            folder.mkdirs();
            File saved = new File(folder, name);
            copy(file, new FileOutputStream(saved));
            MediaScannerConnection.scanFile(context, new String[] { saved.getPath() }, null, null);
        }
    }

    /** Found by the file's content, since the file extension is often missing or wrong. */
    private static String pictureType(File file) throws IOException {
        BitmapFactory.Options about = new BitmapFactory.Options();
        about.inJustDecodeBounds = true;
        BitmapFactory.decodeFile(file.getPath(), about);
        if (about.outMimeType == null) throw new IOException("This is no picture");
        return about.outMimeType;
    }

    /** For Android 10 and later, where this needs no permission. Other apps see the file only when it is complete. */
    private static void insert(ContentResolver media, Uri all, File file, String type, String name, String album)
        throws IOException {
        ContentValues about = new ContentValues();
        about.put(MediaStore.MediaColumns.DISPLAY_NAME, name);
        about.put(MediaStore.MediaColumns.MIME_TYPE, type);
        about.put(MediaStore.MediaColumns.RELATIVE_PATH, Environment.DIRECTORY_DCIM + "/" + album);
        about.put(MediaStore.MediaColumns.IS_PENDING, 1);
        Uri entry = media.insert(all, about);
        if (entry == null) throw new IOException("The album takes no files");
        try {
            copy(file, media.openOutputStream(entry));
        } catch (IOException error) {
            media.delete(entry, null, null);
            throw error;
        }
        ContentValues complete = new ContentValues();
        complete.put(MediaStore.MediaColumns.IS_PENDING, 0);
        media.update(entry, complete, null, null);
    }

    private static void copy(File file, OutputStream target) throws IOException {
        try (InputStream content = new FileInputStream(file); OutputStream out = target) {
            Transfer.copy(content, out);
        }
    }
}
