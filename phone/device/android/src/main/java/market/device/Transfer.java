package market.device;

import com.getcapacitor.JSObject;
import java.io.ByteArrayOutputStream;
import java.io.File;
import java.io.FileOutputStream;
import java.io.IOException;
import java.io.InputStream;
import java.io.OutputStream;
import java.net.HttpURLConnection;
import java.net.URL;
import java.util.Iterator;

/** Uploads and downloads that the installed plugins can't do as the app needs them. */
class Transfer {

    interface Progress {
        /** `length` is -1 if the server doesn't send it. */
        void report(long bytes, long length);
    }

    /** The server has replied with another status than 200. */
    static class Refused extends IOException {

        final int status;

        Refused(int status) {
            super("HTTP " + status);
            this.status = status;
        }
    }

    private static final long PROGRESS_PAUSE_MS = 100;

    /**
     * Streams the body. Otherwise the system would keep it in memory, and send it again by itself if the connection breaks
     * before the reply.
     */
    static JSObject send(String method, String url, JSObject headers, int timeout, InputStream body, long length)
        throws IOException {
        HttpURLConnection connection = open(url, timeout);
        try {
            connection.setRequestMethod(method);
            connection.setDoOutput(true);
            connection.setFixedLengthStreamingMode(length);
            for (Iterator<String> names = headers.keys(); names.hasNext();) {
                String name = names.next();
                connection.setRequestProperty(name, headers.getString(name));
            }
            try (OutputStream out = connection.getOutputStream()) {
                copy(body, out);
            }
            return reply(connection);
        } finally {
            connection.disconnect();
        }
    }

    static void download(String url, File file, int timeout, Progress progress) throws IOException {
        HttpURLConnection connection = open(url, timeout);
        try {
            int status = connection.getResponseCode();
            if (status != HttpURLConnection.HTTP_OK) throw new Refused(status);
            long length = connection.getContentLength();
            try (InputStream content = connection.getInputStream(); OutputStream out = new FileOutputStream(file)) {
                long bytes = 0;
                long reportedAt = 0;
                byte[] piece = new byte[64 * 1024];
                for (int size = content.read(piece); size >= 0; size = content.read(piece)) {
                    out.write(piece, 0, size);
                    bytes += size;
                    if (System.currentTimeMillis() - reportedAt < PROGRESS_PAUSE_MS) continue;
                    reportedAt = System.currentTimeMillis();
                    progress.report(bytes, length);
                }
            }
        } finally {
            connection.disconnect();
        }
    }

    private static HttpURLConnection open(String url, int timeout) throws IOException {
        HttpURLConnection connection = (HttpURLConnection) new URL(url).openConnection();
        connection.setConnectTimeout(timeout);
        connection.setReadTimeout(timeout);
        return connection;
    }

    private static JSObject reply(HttpURLConnection connection) throws IOException {
        int status = connection.getResponseCode();
        ByteArrayOutputStream text = new ByteArrayOutputStream();
        try (InputStream answer = status < 400 ? connection.getInputStream() : connection.getErrorStream()) {
            if (answer != null) copy(answer, text);
        }
        return new JSObject().put("status", status).put("headers", new JSObject()).put("body", text.toString("UTF-8"));
    }

    static void copy(InputStream from, OutputStream to) throws IOException {
        byte[] piece = new byte[64 * 1024];
        for (int size = from.read(piece); size >= 0; size = from.read(piece)) to.write(piece, 0, size);
    }
}
