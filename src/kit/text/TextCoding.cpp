/*
 * Converts whole texts between UTF-16 and GB 18030 with ICU, opening a converter for each call.
 */
#include "TextCoding.h"

#include <QStringDecoder>
#include <memory>
#include <unicode/ucnv.h>

namespace {

using Converter = std::unique_ptr<UConverter, decltype(&ucnv_close)>;

Converter converter()
{
    UErrorCode status = U_ZERO_ERROR;
    Converter made(ucnv_open("gb18030", &status), &ucnv_close);
    // Without this, ICU would put replacement characters for invalid bytes and report no error.
    ucnv_setToUCallBack(made.get(), UCNV_TO_U_CALLBACK_STOP, nullptr, nullptr, nullptr, &status);
    return made;
}

} // namespace

namespace TextCoding {

QString fromGb18030(const QByteArray &bytes)
{
    // An empty text, not a null one, which stands for a failure.
    if (bytes.isEmpty()) return u""_s;
    QString text(bytes.size(), Qt::Uninitialized); // never more units than bytes
    UErrorCode status = U_ZERO_ERROR;
    const int32_t size =
        ucnv_toUChars(converter().get(), reinterpret_cast<char16_t *>(text.data()), int32_t(text.size()),
                      bytes.constData(), int32_t(bytes.size()), &status);
    // A text that fills the buffer to its end only gives a warning about the missing terminator,
    // which is no failure.
    if (U_FAILURE(status)) return {};
    text.truncate(size);
    return text;
}

QByteArray toGb18030(const QString &text)
{
    // No code in GB 18030 is longer than four bytes.
    QByteArray bytes(text.size() * 4, Qt::Uninitialized);
    UErrorCode status = U_ZERO_ERROR;
    const int32_t size =
        ucnv_fromUChars(converter().get(), bytes.data(), int32_t(bytes.size()),
                        reinterpret_cast<const char16_t *>(text.utf16()), int32_t(text.size()), &status);
    bytes.truncate(U_FAILURE(status) ? 0 : size);
    return bytes;
}

bool isUtf8(const QByteArray &bytes)
{
    // Stateless, so that a sequence cut off at the end is an error and not kept for a next call.
    QStringDecoder decoder(QStringConverter::Utf8, QStringConverter::Flag::Stateless);
    // The decoder works only when its result is turned into a text; before that it has no error to
    // tell.
    const QString text = decoder(bytes);
    return !decoder.hasError();
}

} // namespace TextCoding
