package market.device;

import com.getcapacitor.JSObject;
import java.io.ByteArrayOutputStream;
import java.io.File;
import java.io.FileInputStream;
import java.io.IOException;
import java.io.InputStream;
import java.io.OutputStream;
import java.net.HttpURLConnection;
import java.net.URL;
import java.util.Iterator;

/** Posts a file as it stands, however large, in small pieces. */
class FileSender {

    static JSObject send(String url, File file, JSObject headers, int timeout) throws IOException {
        HttpURLConnection connection = (HttpURLConnection) new URL(url).openConnection();
        try {
            connection.setRequestMethod("POST");
            connection.setDoOutput(true);
            connection.setFixedLengthStreamingMode(file.length());
            connection.setConnectTimeout(timeout);
            connection.setReadTimeout(timeout);
            for (Iterator<String> names = headers.keys(); names.hasNext();) {
                String name = names.next();
                connection.setRequestProperty(name, headers.getString(name));
            }
            try (InputStream content = new FileInputStream(file); OutputStream body = connection.getOutputStream()) {
                copy(content, body);
            }
            return reply(connection);
        } finally {
            connection.disconnect();
        }
    }

    private static JSObject reply(HttpURLConnection connection) throws IOException {
        int status = connection.getResponseCode();
        ByteArrayOutputStream text = new ByteArrayOutputStream();
        try (InputStream answer = status < 400 ? connection.getInputStream() : connection.getErrorStream()) {
            if (answer != null) copy(answer, text);
        }
        return new JSObject().put("status", status).put("headers", new JSObject()).put("body", text.toString("UTF-8"));
    }

    private static void copy(InputStream from, OutputStream to) throws IOException {
        byte[] piece = new byte[64 * 1024];
        for (int length = from.read(piece); length >= 0; length = from.read(piece)) to.write(piece, 0, length);
    }
}
