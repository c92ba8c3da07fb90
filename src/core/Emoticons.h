#pragma once

#include <QStringList>
#include <QVariantMap>

// A set of emoticons that the app ships: names of pictures, numbered from 1, and the code of each. Texts hold
// codes ("[微笑]"), readers see pictures.
class EmoticonTable
{
public:
    // The pattern gives the name of picture i: "%03d".
    EmoticonTable(const QString &file, const QString &namePattern);

    int count() const { return int(m_codes.size()); }
    QString name(int number) const { return QString::asprintf(m_namePattern.constData(), number); }
    // A null text for a name that the table lacks.
    QString code(const QString &name) const { return m_codes.value(name).toString(); }

    // The two sets of comments.
    static QList<EmoticonTable> forComments();

private:
    QByteArray m_namePattern;
    QVariantMap m_codes;
};

namespace Emoticons {

// The character that shows an emoticon; an empty text for what is no code.
QString picture(const QString &code);
// The text with a picture in the place of each code.
QString withPictures(const QString &text);
// Without its last character, or its last code as a whole.
QString withoutLast(const QString &text);

} // namespace Emoticons
