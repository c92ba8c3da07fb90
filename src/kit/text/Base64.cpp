/*
 * Encodes through Qt, but decodes by hand: four characters of six bits are gathered into a group
 * of 24, which gives three bytes.
 */
#include "Base64.h"

namespace {

int sixBits(QChar character)
{
    const char16_t c = character.unicode();
    if (c >= u'A' && c <= u'Z') return c - u'A';
    if (c >= u'a' && c <= u'z') return c - u'a' + 26;
    if (c >= u'0' && c <= u'9') return c - u'0' + 52;
    return c == u'+' ? 62 : c == u'/' ? 63 : -1;
}

} // namespace

namespace BASE64 {

QString base64Encode(const QByteArray &bytes) { return QString::fromLatin1(bytes.toBase64()); }

QByteArray base64Decode(const QString &text)
{
    QByteArray bytes;
    quint32 group = 0;
    int count = 0;
    for (const QChar character : text) {
        if (character == u'=') {
            // Two characters before the "=" give one byte, three give two. For "QUI=" the 18 bits
            // are shifted up by 6 to fill the group, and the shifts 16 and 8 yield "AB".
            const int whole = count == 0 ? 0 : qMax(1, count - 1);
            group <<= 6 * (4 - count);
            for (int i = 0; i < whole; ++i) bytes.append(char(group >> (16 - 8 * i)));
            return bytes;
        }
        const int bits = sixBits(character);
        if (bits < 0) continue;
        group = group << 6 | quint32(bits);
        if (++count < 4) continue;
        for (const int shift : {16, 8, 0}) bytes.append(char(group >> shift));
        group = 0;
        count = 0;
    }
    return bytes;
}

} // namespace BASE64
