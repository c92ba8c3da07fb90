#pragma once

#include <QObject>
#include <QQmlEngine>

// One text field of an account form: what it holds, and what may be typed into it.
class AccountField : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to a screen")
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(QString glyph READ glyph CONSTANT)
    Q_PROPERTY(QString placeholder READ placeholder CONSTANT)
    Q_PROPERTY(bool secure READ isSecure CONSTANT)
    Q_PROPERTY(QString text READ text NOTIFY textChanged)
public:
    struct Look
    {
        QString name; // for people who cannot see it, and for tests
        QString glyph, placeholder;
        bool secure = false;
        int limit = 0; // 0: any length
        bool blanksCount = true;
    };
    AccountField(const Look &look, QObject *screen);

    QString name() const { return m_look.name; }
    QString glyph() const { return m_look.glyph; }
    QString placeholder() const { return m_look.placeholder; }
    bool isSecure() const { return m_look.secure; }

    QString text() const { return m_text; }
    QString textWithoutBlanks() const;
    void setText(const QString &text);
    void clear() { setText(QStringLiteral("")); }
    // What a person makes of the text; a text over the limit is refused as a whole.
    Q_INVOKABLE void edit(const QString &text);

Q_SIGNALS:
    void textChanged();
    void edited();

private:
    Look m_look;
    QString m_text = QStringLiteral("");
};
