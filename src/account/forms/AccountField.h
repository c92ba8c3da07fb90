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
    Q_PROPERTY(QString placeholder MEMBER m_placeholder CONSTANT)
    Q_PROPERTY(bool secure READ isSecure CONSTANT)
    Q_PROPERTY(int inputHints READ inputHints CONSTANT)
    Q_PROPERTY(QString text READ text NOTIFY textChanged)
public:
    enum Kind { Account, Phone, Email, PictureCode, MessageCode, Password };
    static constexpr int anyLength = 0;

    // Blanks between the digits of a phone number do not count towards the limit.
    AccountField(Kind kind, const QString &placeholder, QObject *screen, int limit = anyLength);

    QString name() const;
    QString glyph() const;
    bool isSecure() const { return m_kind == Password; }
    int inputHints() const;

    QString text() const { return m_text; }
    QString textWithoutBlanks() const;
    void setText(const QString &text);
    void clear() { setText({}); }
    // What a person makes of the text; a text over the limit is refused as a whole.
    Q_INVOKABLE void edit(const QString &text);

Q_SIGNALS:
    void textChanged();
    void edited();

private:
    Kind m_kind;
    QString m_placeholder;
    int m_limit;
    QString m_text;
};
