#pragma once

#include <QByteArray>
#include <QList>
#include <QString>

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
    // Leaves the member out when the text is absent (a null text); an empty text is sent.
    JsonText &addIfGiven(const QString &key, const QString &value);

    QString text() const { return u'{' + m_members + u'}'; }
    QByteArray utf8() const { return text().toUtf8(); }

    static QString escaped(const QString &value);
    // Puts the values, escaped, in the places marked "%@" of a fixed text.
    static QString filled(const QString &pattern, const QStringList &values);

private:
    JsonText &addRaw(const QString &key, const QString &value);

    QString m_members;
};
