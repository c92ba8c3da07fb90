/*
 * Turns an uploaded body into records by peeling one layer after another: JSON, Base64, gzip, and
 * JSON again. The first layer that fails ends the work, and the result then has only a fault. When
 * all hold, the fault stays empty and the unpacked text is handed on beside the records. Both JSON
 * layers go through memberOf, so they meet the same check of their strings.
 */
#include "platform/behaviour/Unpacking.h"

#include <QJsonDocument>
#include <QJsonObject>

#include <algorithm>
#include <optional>
#include <zlib.h>

namespace platform {

namespace {

// The loop in gunzipped stops here without having seen the end of the stream, so a larger upload
// counts as broken and is not cut short.
constexpr qsizetype largestUpload = 32 << 20; // bytes, unpacked

std::optional<QByteArray> gunzipped(QByteArray packed)
{
    // Adding 16 to the window bits makes zlib take a gzip header only; a bare zlib stream is an
    // error.
    constexpr int gzipAlone = 16 + MAX_WBITS;
    z_stream stream{};
    if (inflateInit2(&stream, gzipAlone) != Z_OK) return {};
    stream.next_in = reinterpret_cast<Bytef *>(packed.data());
    stream.avail_in = uInt(packed.size());
    QByteArray text;
    int outcome = Z_OK;
    // Input that breaks off cannot hang the loop: without progress inflate reports Z_BUF_ERROR,
    // which is not Z_OK.
    while (outcome == Z_OK && text.size() < largestUpload) {
        char piece[16'384];
        stream.next_out = reinterpret_cast<Bytef *>(piece);
        stream.avail_out = sizeof piece;
        outcome = inflate(&stream, Z_NO_FLUSH);
        text.append(piece, qsizetype(sizeof piece - stream.avail_out));
    }
    inflateEnd(&stream);
    // Bytes left over after the end of the stream make it invalid too.
    return outcome == Z_STREAM_END && stream.avail_in == 0 ? std::optional(text) : std::nullopt;
}

// Qt's reader lets control characters and unknown escapes pass in a string.
bool hasSoundStrings(const QByteArray &json)
{
    bool inString = false, escaped = false;
    for (const char byte : json) {
        if (inString && uchar(byte) < ' ') return false;
        // Reads the flag and clears it in one step, so the byte after a backslash is judged as an
        // escape and cannot end the string: in "a\"b" the middle quote leaves inString set.
        if (std::exchange(escaped, false)) {
            if (!QByteArray("\"\\/bfnrtu").contains(byte)) return false;
        } else {
            escaped = inString && byte == '\\';
            inString ^= byte == '"';
        }
    }
    return true;
}

QJsonValue memberOf(const QByteArray &json, const QString &key)
{
    return hasSoundStrings(json) ? QJsonDocument::fromJson(json)[key] : QJsonValue();
}

} // namespace

Unpacked Unpacked::from(const QByteArray &body, const QString &key, const QString &head)
{
    const QJsonValue coded = memberOf(body, key);
    if (!coded.isString()) return {"the body is no JSON object with the text " + key};
    const auto packed =
        QByteArray::fromBase64Encoding(coded.toString().toUtf8(), QByteArray::AbortOnBase64DecodingErrors);
    if (!packed) return {key + " is no Base64"};
    const auto text = gunzipped(*packed);
    if (!text) return {key + " holds no whole gzip stream"};
    const QJsonValue list = memberOf(*text, head);
    const QJsonArray records = list.toArray();
    // An empty list passes, as all_of holds for no elements.
    if (!list.isArray() ||
        !std::ranges::all_of(records, [](const QJsonValue &one) { return one.isObject(); }))
        return {"the unpacked text is no JSON object with a list of records under " + head};
    return {{}, *text, records};
}

} // namespace platform
