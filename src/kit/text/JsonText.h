#pragma once

#include <QByteArray>
#include <QList>
#include <QString>
#include <QStringList>

// Writes the text of a JSON object member by member: the members keep their order, every value is escaped.
class JsonText
{
public:
    JsonText &add(const QString &key, const QString &value);
    JsonText &add(const QString &key, const char *value) { return add(key, QString::fromUtf8(value)); }
    JsonText &add(const QString &key, qint64 value) { return addRaw(key, QString::number(value)); }
    JsonText &add(const QString &key, int value) { return add(key, qint64(value)); }
    JsonText &add(const QString &key, bool value);
    JsonText &add(const QString &key, const JsonText &object) { return addRaw(key, object.text()); }
    JsonText &add(const QString &key, const QList<JsonText> &objects);
    JsonText &add(const QString &key, const QStringList &texts) { return addRaw(key, list(texts)); }
    // The list alone stands on several lines.
    JsonText &addPretty(const QString &key, const QStringList &texts);
    JsonText &addNull(const QString &key) { return addRaw(key, u"null"_s); }
    JsonText &addBare(const QString &key, const QString &value) { return addRaw(key, bare(value)); }
    // Leaves the member out when the text is absent (a null text); an empty text is sent.
    JsonText &addIfGiven(const QString &key, const QString &value);

    QString text() const { return u'{' + m_members + u'}'; }
    QByteArray utf8() const { return text().toUtf8(); }

    static QString escaped(const QString &value);
    static QString quoted(const QString &value) { return u'"' + escaped(value) + u'"'; }
    // A number, true, false or null stands as it is, and an absent text as null; anything else is quoted.
    static QString bare(const QString &value);
    static QString list(const QStringList &texts);
    // Lays out a text without blanks, as this class writes it: a value a line, indented by two, " : " after
    // keys.
    static QString pretty(const QString &json);
    // Puts the values in the places of a fixed text: escaped for "%@", as `bare` writes them for "%$".
    static QString filled(const QString &pattern, const QStringList &values);

private:
    JsonText &addRaw(const QString &key, const QString &value);

    QString m_members;
};
