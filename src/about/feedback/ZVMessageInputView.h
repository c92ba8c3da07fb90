#pragma once

#include <core/writing/input/GrowingField.h>

// The field of the feedback bar. Return sends.
class ZVMessageTextView : public GrowingField
{
    Q_OBJECT
public:
    explicit ZVMessageTextView(QObject *parent = nullptr);

    static int maxCharactersPerLine();
    // A guess by the text's length alone.
    static int numberOfLinesForMessage(const QString &text);
    int numberOfLinesOfText() const { return numberOfLinesForMessage(text()); }
    // One that is longer than a line is cut.
    void setPlaceHolder(const QString &placeHolder);
};

// The bar below the conversation: a field that grows to its most height, and the send button.
class ZVMessageInputView : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(GrowingField *messageInputTextView READ messageInputTextView CONSTANT)
    Q_PROPERTY(bool sending READ isSending NOTIFY sendingChanged)
public:
    static constexpr double textViewLineHeight = 36;
    static constexpr int maxLines = 1;
    static constexpr double maxHeight = (maxLines + 1) * textViewLineHeight;

    explicit ZVMessageInputView(QObject *parent = nullptr);

    GrowingField *messageInputTextView() { return &m_field; }
    // The send button. Unlike the return key it also hands over an empty text.
    Q_INVOKABLE void messageStyleButtonClicked();
    // Button and key rest from a send until its owner says that it has ended.
    bool isSending() const { return m_sending; }
    void sendEnded() { setSending(false); }

Q_SIGNALS:
    void didSendTextAction(const QString &text);
    void sendingChanged();

private:
    void setSending(bool sending);

    ZVMessageTextView m_field;
    bool m_sending = false;
};
