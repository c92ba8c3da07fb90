#pragma once

#include <core/writing/input/EmoticonPad.h>
#include <core/writing/input/GrowingField.h>

// The bar in which one comment of the square is typed: a field of one to five lines, and a pad of emoticons
// that takes the keyboard's place. A screen makes a new one for each comment:
//
//     m_keyboard = new HDEmoticonsKeyboard([this](const QString &text) { … });   // a QPointer
//     m_keyboard->setText(keptText);
//     addChild(m_keyboard);
//
// It takes the keys at once, and only the room that it needs: all above it stays usable. It goes, and is
// deleted, when it has sent, when the field loses the keys, when its screen leaves, and at `hide()`.
class HDEmoticonsKeyboard : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(GrowingField *textView READ textView CONSTANT)
    Q_PROPERTY(bool padShown READ isPadShown NOTIFY padShownChanged)
public:
    // Gets the text as it was typed: with display codes, and also when it is all blanks.
    using Send = std::function<void(const QString &text)>;

    // The bar stands so many points above the window's foot at least: clear of a menu that lies there.
    explicit HDEmoticonsKeyboard(Send send, double footRoom = 0);

    GrowingField *textView() { return &m_field; }
    QString text() const { return m_field.text(); }
    void setText(const QString &text) { m_field.setText(text); }
    bool isPadShown() const { return m_field.inputView(); }

    // Between the keyboard and the emoticons.
    Q_INVOKABLE void switchKeyboard();
    // Sends nothing.
    Q_INVOKABLE void hide();

Q_SIGNALS:
    // Once, when it goes in whatever way: with what was typed and not sent.
    void closed(const QString &unsentText);
    void padShownChanged();

protected:
    void viewDidAppear() override;
    void viewWillDisappear() override;

private:
    void send(const QString &text);
    void end();
    void place();

    Send m_send;
    double m_footRoom;
    EmoticonPad m_pad;
    GrowingField m_field;
    bool m_closed = false;
};
