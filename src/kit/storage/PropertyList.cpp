/*
 * Turns property list XML into QVariant trees and back. Reading is recursive: `readValue` picks
 * the type by the element name and hands containers to `readDict` and `readArray`, which call it
 * again for their entries; `writeValue` and `writeDict` mirror this. Each reader leaves the stream
 * at the end of its own element, and the loops around it rely on that. For writing, the text is
 * built whole in memory before the file is replaced.
 */
#include "PropertyList.h"

#include "Files.h"

#include <QDateTime>
#include <QFile>
#include <QXmlStreamReader>
#include <QXmlStreamWriter>

namespace {

QVariant readValue(QXmlStreamReader &xml);

QVariantMap readDict(QXmlStreamReader &xml)
{
    QVariantMap map;
    QString key;
    while (xml.readNextStartElement()) {
        if (xml.name() == u"key")
            key = xml.readElementText();
        else
            map.insert(key, readValue(xml));
    }
    return map;
}

QVariantList readArray(QXmlStreamReader &xml)
{
    QVariantList list;
    while (xml.readNextStartElement()) list.append(readValue(xml));
    return list;
}

QVariant readValue(QXmlStreamReader &xml)
{
    const QString kind = xml.name().toString();
    if (kind == u"dict") return readDict(xml);
    if (kind == u"array") return readArray(xml);
    // Containers are dealt with above because this call raises an error on child elements. It also
    // moves past the end of empty elements such as true.
    const QString text = xml.readElementText();
    // A null text becomes an empty one, so that an empty string element still counts as a string.
    if (kind == u"string") return text.isNull() ? u""_s : text;
    if (kind == u"integer") return text.toLongLong();
    if (kind == u"real") return text.toDouble();
    if (kind == u"true" || kind == u"false") return kind == u"true";
    if (kind == u"date") return QDateTime::fromString(text, Qt::ISODate);
    if (kind == u"data") return QByteArray::fromBase64(text.toLatin1());
    // The error ends the loops above and makes `parse` throw away everything read so far.
    xml.raiseError(u"unknown element "_s + kind);
    return {};
}

void writeValue(QXmlStreamWriter &xml, const QVariant &value);

void writeDict(QXmlStreamWriter &xml, const QVariantMap &map)
{
    xml.writeStartElement(u"dict"_s);
    for (auto entry = map.cbegin(); entry != map.cend(); ++entry) {
        // Property lists know no null, so the key is left out along with its value.
        if (!entry->isValid() || entry->typeId() == QMetaType::Nullptr) continue;
        xml.writeTextElement(u"key"_s, entry.key());
        writeValue(xml, *entry);
    }
    xml.writeEndElement();
}

void writeValue(QXmlStreamWriter &xml, const QVariant &value)
{
    const auto simple = [&](const char *kind, const QString &text) {
        xml.writeTextElement(QString::fromLatin1(kind), text);
    };
    switch (value.typeId()) {
    case QMetaType::QVariantMap:
        return writeDict(xml, value.toMap());
    case QMetaType::Bool:
        return xml.writeEmptyElement(value.toBool() ? u"true"_s : u"false"_s);
    case QMetaType::Double:
    case QMetaType::Float:
        // 17 significant digits bring back the same double: 0.1 is written as 0.10000000000000001.
        return simple("real", QString::number(value.toDouble(), 'g', 17));
    case QMetaType::Int:
    case QMetaType::UInt:
    case QMetaType::LongLong:
    case QMetaType::ULongLong:
        return simple("integer", value.toString());
    case QMetaType::QDateTime:
        // Times go out in UTC, with a Z at the end and without fractions of a second.
        return simple("date", value.toDateTime().toUTC().toString(Qt::ISODate));
    case QMetaType::QByteArray:
        return simple("data", QString::fromLatin1(value.toByteArray().toBase64()));
    case QMetaType::QStringList:
    case QMetaType::QVariantList:
        xml.writeStartElement(u"array"_s);
        for (const QVariant &entry : value.toList()) writeValue(xml, entry);
        return xml.writeEndElement();
    default:
        simple("string", value.toString());
    }
}

// XML has no place for some characters: a text that holds one would make the whole file unreadable. And it
// reads a bare carriage return as a line feed.
QString fitForXml(QString text)
{
    // Characters beyond 16 bits pass, as both of their halves lie below 0xfffe.
    text.removeIf(
        [](QChar c) { return (c < u' ' && c != u'\n' && c != u'\t' && c != u'\r') || c >= QChar(0xfffe); });
    // Done on the finished document, for the writer would escape the ampersand.
    return text.replace(u'\r', u"&#13;"_s);
}

} // namespace

namespace PropertyList {

QVariant parse(const QByteArray &text)
{
    QXmlStreamReader xml(text);
    if (!xml.readNextStartElement() || xml.name() != u"plist" || !xml.readNextStartElement()) return {};
    const QVariant value = readValue(xml);
    return xml.hasError() ? QVariant() : value;
}

QVariant read(const QString &path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? parse(file.readAll()) : QVariant();
}

// A list or a missing file gives an empty map.
QVariantMap readDictionary(const QString &path) { return read(path).toMap(); }

QByteArray text(const QVariant &value)
{
    QString out;
    QXmlStreamWriter xml(&out);
    xml.setAutoFormatting(true);
    xml.writeStartDocument();
    xml.writeStartElement(u"plist"_s);
    xml.writeAttribute(u"version"_s, u"1.0"_s);
    writeValue(xml, value);
    xml.writeEndDocument();
    return fitForXml(out).toUtf8();
}

bool write(const QString &path, const QVariant &value, bool onlyForUser)
{
    return Files::replace(path, text(value), onlyForUser);
}

} // namespace PropertyList
