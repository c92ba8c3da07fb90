#pragma once

#include <QObject>
#include <QQmlEngine>

// A link in words. It is seen only while it has both a text and an address.
class HFHyperlinksButton : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(QString text READ text NOTIFY changed)
    Q_PROPERTY(bool hidden READ isHidden NOTIFY changed)
public:
    using QObject::QObject;

    QString text() const { return m_text; }
    QString url() const { return m_url; }
    bool isHidden() const { return m_text.isEmpty() || m_url.isEmpty(); }
    void set(const QString &text, const QString &url)
    {
        m_text = text;
        m_url = url;
        Q_EMIT changed();
    }

    Q_INVOKABLE void press() { Q_EMIT pressed(); }

Q_SIGNALS:
    void changed();
    void pressed();

private:
    QString m_text;
    QString m_url;
};
