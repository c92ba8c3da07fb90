#include "JsonText.h"

#include <QStringList>

JsonText &JsonText::addRaw(const QString &key, const QString &value)
{
    if (!m_members.isEmpty()) m_members += u',';
    m_members += u'"' + escaped(key) + u"\":"_s + value;
    return *this;
}

JsonText &JsonText::add(const QString &key, const QString &value)
{
    return addRaw(key, u'"' + escaped(value) + u'"');
}

JsonText &JsonText::add(const QString &key, bool value)
{
    return addRaw(key, value ? u"true"_s : u"false"_s);
}

JsonText &JsonText::add(const QString &key, const QList<JsonText> &objects)
{
    QStringList texts;
    for (const JsonText &object : objects) texts += object.text();
    return addRaw(key, u'[' + texts.join(u',') + u']');
}

JsonText &JsonText::addIfGiven(const QString &key, const QString &value)
{
    return value.isNull() ? *this : add(key, value);
}

QString JsonText::escaped(const QString &value)
{
    QString text;
    text.reserve(value.size() + 8);
    for (const QChar character : value) {
        switch (character.unicode()) {
        case u'"':
            text += u"\\\"";
            break;
        case u'\\':
            text += u"\\\\";
            break;
        case u'\n':
            text += u"\\n";
            break;
        case u'\r':
            text += u"\\r";
            break;
        case u'\t':
            text += u"\\t";
            break;
        default:
            if (character < u' ')
                text += u"\\u%1"_s.arg(character.unicode(), 4, 16, QLatin1Char('0'));
            else
                text += character;
        }
    }
    return text;
}

QString JsonText::filled(const QString &pattern, const QStringList &values)
{
    QString text;
    qsizetype from = 0;
    for (const QString &value : values) {
        const qsizetype place = pattern.indexOf(u"%@"_s, from);
        if (place < 0) break;
        text += pattern.mid(from, place - from) + escaped(value);
        from = place + 2;
    }
    return text + pattern.mid(from);
}
