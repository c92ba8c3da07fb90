#pragma once

#include "InputFilter.h"

#include <QObject>
#include <QQmlEngine>

// One text field of a form: what it holds, and what may be typed into it.
class FormField : public QObject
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
    // Chooses the sign before the field and the keyboard. Text and Number have no sign.
    enum Kind { Account, Phone, Email, PictureCode, MessageCode, Password, Text, Number };

    FormField(Kind kind, const QString &placeholder, QObject *screen, InputFilter filter = {});

    QString name() const;
    QString glyph() const;
    bool isSecure() const { return m_kind == Password; }
    int inputHints() const;

    QString text() const { return m_text; }
    QString textWithoutBlanks() const;
    // Past the filter.
    void setText(const QString &text);
    void clear() { setText({}); }
    // What a person makes of the text, for the filter to judge. Answers where the caret then belongs.
    Q_INVOKABLE int edit(const QString &text, int caret = 0);

Q_SIGNALS:
    void textChanged();
    // By a person, and not refused.
    void edited();
    // The field has lost the keyboard.
    void editingEnded();

private:
    Kind m_kind;
    QString m_placeholder;
    InputFilter m_filter;
    QString m_text;
};
