/*
 * Reads the tables of emoticon codes from property lists and turns codes inside a text into the
 * characters that show them. withPictures() finds each bracketed piece and asks picture() for it;
 * what picture() does not know stays in the text as written.
 */
#include "Emoticons.h"

#include <kit/Bundle.h>

EmoticonTable::EmoticonTable(const QString &file, const QString &namePattern)
    : m_namePattern(namePattern.toLatin1()), m_codes(Bundle::propertyList(file))
{
}

QList<EmoticonTable> EmoticonTable::forComments()
{
    return {{QStringLiteral("expressionList.plist"), QStringLiteral("%03d")},
            {QStringLiteral("expression110.plist"), QStringLiteral("Expression_%d@2x.png")}};
}

namespace Emoticons {

QString picture(const QString &code)
{
    static const QVariantMap pictures = Bundle::propertyList(QStringLiteral("emoticons.plist"));
    if (!code.startsWith(u'[') || !code.endsWith(u']')) return {};
    return pictures.value(code.mid(1, code.size() - 2)).toString();
}

QString withPictures(const QString &text)
{
    QString shown;
    qsizetype done = 0;
    for (qsizetype end = text.indexOf(u']'); end >= 0; end = text.indexOf(u']', end + 1)) {
        const qsizetype start = text.lastIndexOf(u'[', end);
        // The nearest "[" before the "]" counts, so "[[微笑]" keeps its first bracket. A start of
        // -1, for no bracket, or one inside a part already replaced is below done and is skipped.
        if (start < done) continue;
        const QString glyph = picture(text.mid(start, end + 1 - start));
        if (glyph.isEmpty()) continue;
        shown += text.mid(done, start - done) + glyph;
        done = end + 1;
    }
    return shown + text.mid(done);
}

QString withoutLast(const QString &text)
{
    if (text.isEmpty()) return text;
    if (text.endsWith(u']') && text.contains(u'[')) return text.left(text.lastIndexOf(u'['));
    // A character outside the basic plane takes two units; removing one would leave half a
    // character.
    const bool pair =
        text.size() > 1 && text.back().isLowSurrogate() && text[text.size() - 2].isHighSurrogate();
    return text.chopped(pair ? 2 : 1);
}

} // namespace Emoticons
