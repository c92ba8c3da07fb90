#pragma once

#include <QHash>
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
    // The character that shows an emoticon; a null text for a code that the table lacks.
    QString picture(const QString &code) const { return m_pictures.value(code); }

    // The two sets of comments.
    static const QList<EmoticonTable> &forComments();

private:
    QByteArray m_namePattern;
    QVariantMap m_codes;
    QHash<QString, QString> m_pictures;
};

namespace Emoticons {

// The text with a picture in the place of each code of the tables.
QString withPictures(const QString &text, const QList<EmoticonTable> &tables);
// Without its last character, or its last code as a whole.
QString withoutLast(const QString &text);

} // namespace Emoticons
