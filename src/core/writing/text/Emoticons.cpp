#include "Emoticons.h"

#include <kit/storage/Bundle.h>

namespace {

QString pictureOf(const QString &code, const QList<EmoticonTable> &tables)
{
    for (const EmoticonTable &table : tables)
        if (const QString picture = table.picture(code); !picture.isEmpty()) return picture;
    return {};
}

} // namespace

EmoticonTable::EmoticonTable(const QString &file, const QString &namePattern)
    : m_namePattern(namePattern.toLatin1()), m_codes(Bundle::propertyList(file))
{
    // It knows each emoticon by the word between its brackets.
    static const QVariantMap pictures = Bundle::propertyList(u"emoticons.plist"_s);
    for (const QVariant &entry : std::as_const(m_codes)) {
        const QString code = entry.toString();
        m_pictures.insert(code, pictures.value(code.mid(1, code.size() - 2)).toString());
    }
}

const QList<EmoticonTable> &EmoticonTable::forComments()
{
    static const QList<EmoticonTable> tables{{u"expressionList.plist"_s, u"%03d"_s},
                                             {u"expression110.plist"_s, u"Expression_%d@2x.png"_s}};
    return tables;
}

namespace Emoticons {

QString withPictures(const QString &text, const QList<EmoticonTable> &tables)
{
    QString shown;
    qsizetype done = 0;
    for (qsizetype end = text.indexOf(u']'); end >= 0; end = text.indexOf(u']', end + 1)) {
        const qsizetype start = text.lastIndexOf(u'[', end);
        if (start < done) continue;
        const QString picture = pictureOf(text.mid(start, end + 1 - start), tables);
        if (picture.isEmpty()) continue;
        shown += text.mid(done, start - done) + picture;
        done = end + 1;
    }
    return shown + text.mid(done);
}

QString withoutLast(const QString &text)
{
    if (text.isEmpty()) return text;
    if (text.endsWith(u']') && text.contains(u'[')) return text.left(text.lastIndexOf(u'['));
    const bool pair =
        text.size() > 1 && text.back().isLowSurrogate() && text[text.size() - 2].isHighSurrogate();
    return text.chopped(pair ? 2 : 1);
}

} // namespace Emoticons
