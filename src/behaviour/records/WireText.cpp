#include "WireText.h"

#include <kit/Clock.h>
#include <kit/text/JsonText.h>
#include <zlib.h>

namespace {

QByteArray gzipped(QByteArray bytes)
{
    constexpr int windowWithGzipWrapper = 31, memoryLevel = 8;
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, windowWithGzipWrapper, memoryLevel,
                     Z_DEFAULT_STRATEGY) != Z_OK)
        return {};
    QByteArray result(qsizetype(deflateBound(&stream, uLong(bytes.size()))), Qt::Uninitialized);
    stream.next_in = reinterpret_cast<Bytef *>(bytes.data());
    stream.avail_in = uInt(bytes.size());
    stream.next_out = reinterpret_cast<Bytef *>(result.data());
    stream.avail_out = uInt(result.size());
    deflate(&stream, Z_FINISH); // with room up to the bound, one call is enough
    result.truncate(qsizetype(stream.total_out));
    deflateEnd(&stream);
    return result;
}

} // namespace

namespace WireText {

QString rawMember(QLatin1StringView key, const QString &json) { return u'"' + key + u"\" : "_s + json; }

QString member(QLatin1StringView key, const QString &value)
{
    return JsonText::filled(rawMember(key, u"\"%@\""_s), {value});
}

QString object(const QStringList &members) { return u'{' + members.join(u',') + u'}'; }

QString envelope(const ListNames &names, const QStringList &elements)
{
    return object({rawMember(names.head, u'[' + elements.join(u',') + u']')});
}

QString body(const ListNames &names, const QByteArray &base64)
{
    return object({rawMember(names.body, u'"' + QString::fromLatin1(base64) + u'"')});
}

QByteArray gzipBase64(const QByteArray &bytes) { return gzipped(bytes).toBase64(); }

QString packed(const ListNames &names, const QString &envelope)
{
    return body(names, gzipBase64(envelope.toUtf8()));
}

QDateTime shifted(const QDateTime &moment)
{
    return moment.toUTC().addSecs(moment.toLocalTime().offsetFromUtc());
}

QString dateText(const QDateTime &moment) { return moment.toUTC().toString(u"yyyy-MM-dd HH:mm:ss '+0000'"); }

QString recordTimeOfNow() { return dateText(shifted(Clock::now())); }

} // namespace WireText
