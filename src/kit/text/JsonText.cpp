/*
 * Builds JSON by joining strings. Each way of adding a member turns the value into finished JSON
 * and hands it to `addRaw`, which appends it to the members so far; `text` puts the braces round
 * them. Nothing is checked for duplicates: a key added twice appears twice.
 */
#include "JsonText.h"

#include <QRegularExpression>

// The value must be complete JSON already, with its quotes; only the key is escaped here.
JsonText &JsonText::addRaw(const QString &key, const QString &value)
{
    if (!m_members.isEmpty()) m_members += u',';
    m_members += quoted(key) + u':' + value;
    return *this;
}

JsonText &JsonText::add(const QString &key, const QString &value) { return addRaw(key, quoted(value)); }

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

JsonText &JsonText::addPretty(const QString &key, const QStringList &texts)
{
    return addRaw(key, pretty(list(texts)));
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

QString JsonText::bare(const QString &value)
{
    // The grammar of JSON numbers: "-1.5e3" stands bare, while "007", "+1" and ".5" are quoted.
    // \z, unlike $, does not accept a line break after the number.
    static const QRegularExpression literal(
        uR"(\A(?:null|true|false|-?(?:0|[1-9][0-9]*)(?:\.[0-9]+)?(?:[eE][+-]?[0-9]+)?)\z)"_s);
    if (value.isNull()) return u"null"_s;
    return literal.match(value).hasMatch() ? value : quoted(value);
}

QString JsonText::list(const QStringList &texts)
{
    QStringList values;
    for (const QString &text : texts) values += quoted(text);
    return u'[' + values.join(u',') + u']';
}

QString JsonText::pretty(const QString &json)
{
    QString text;
    int depth = 0;
    bool inText = false, afterBackslash = false;
    const auto newLine = [&] { return QString(u'\n' + QString(2 * depth, u' ')); };
    for (const QChar character : json) {
        if (inText || character == u'"') {
            text += character;
            if (character == u'"' && !afterBackslash) inText = !inText;
            // A backslash that is itself escaped does not count, so in "a\\" the last quote ends
            // the text.
            afterBackslash = character == u'\\' && !afterBackslash;
        } else if (character == u'{' || character == u'[' || character == u',') {
            depth += character != u',';
            text += character + newLine();
        } else if (character == u'}' || character == u']') {
            // The closing bracket belongs to the outer level, so the depth falls before the new
            // line is made. An empty list becomes "[", an empty line and "]".
            --depth;
            while (text.endsWith(u' ')) text.chop(1); // the line of an empty list stays empty
            text += newLine() + character;
        } else {
            text += character == u':' ? u" : "_s : QString(character);
        }
    }
    return text;
}

QString JsonText::filled(const QString &pattern, const QStringList &values)
{
    static const QRegularExpression places(u"%[@$]"_s);
    QString text;
    qsizetype from = 0;
    for (const QString &value : values) {
        const qsizetype place = pattern.indexOf(places, from);
        if (place < 0) break;
        // A "%@" needs its quotes in the pattern, a "%$" must have none, as `bare` adds them. The
        // search goes on in the pattern alone, so a "%@" within a value stays text.
        text += pattern.mid(from, place - from) + (pattern[place + 1] == u'$' ? bare(value) : escaped(value));
        from = place + 2;
    }
    // Places left without a value stay as they are; surplus values are ignored.
    return text + pattern.mid(from);
}
