#pragma once

#include "HoldToTalk.h"
#include "NobHPGrowingTextView.h"
#include "NobSWEmoticonsPad.h"

// The input bar of a conversation: the text field or the bar that is held for a voice, and below them the
// keyboard, the emoticons or the expansion panel. Its owner shows it over its whole view, outside any area
// that takes swipes; touches above the bar pass through:
//
//     ChatInputBar { id: input; anchors.fill: parent; bar: view.controller.keyboard }
//
// There `input.barTop` is the bar's upper edge while it moves. It begins closed, without the keys.
class NobSWEmoticonsKeyboard : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(GrowingField *textView READ textView CONSTANT)
    Q_PROPERTY(EmoticonPad *emoticonsPad READ emoticonsPad CONSTANT)
    Q_PROPERTY(HoldToTalk *recordBar READ recordBar CONSTANT)
    Q_PROPERTY(Panel panel READ panel NOTIFY changed)
    Q_PROPERTY(bool recordMode READ isInRecordMode NOTIFY changed)
    Q_PROPERTY(bool offersKeyboard READ offersKeyboard NOTIFY changed)
    Q_PROPERTY(double barHeight READ barHeight NOTIFY changed)
    Q_PROPERTY(int growingTime READ growingTime NOTIFY changed)
    Q_PROPERTY(double roomBelow READ roomBelow NOTIFY changed)
public:
    enum class Panel { None, Emoticons, Expansion };
    Q_ENUM(Panel)

    // In the conversation about an advertisement the empty field shows a prompt, and voices are refused.
    explicit NobSWEmoticonsKeyboard(bool inAdverse, QObject *parent = nullptr);

    // Its owner empties it when a text has been sent. In a group it takes the mentions.
    NobHPGrowingTextView *textView() { return &m_field; }
    NobSWEmoticonsPad *emoticonsPad() { return &m_pad; }
    // Tells of every hold.
    HoldToTalk *recordBar() { return &m_hold; }

    bool inAdverse() const { return m_inAdverse; }
    // From the first use of the field or a panel until `close`.
    bool activity() const { return m_activity; }
    Panel panel() const { return m_panel; }
    bool isInRecordMode() const { return m_recordMode; }
    // The switch button shows a keyboard in place of the emoticon.
    bool offersKeyboard() const { return m_offersKeyboard; }
    double barHeight() const;
    int growingTime() const { return m_field.growingTime(); }
    // Where an emoticon goes; none after `close`, and then it goes to the start.
    std::optional<int> cursorPosition() const;
    // Of the panel or the keyboard on which the bar stands.
    double roomBelow() const;
    // Of the bar proper, in a view that fills the window.
    QRectF barFrame() const;

    // Puts keyboard and panels away. The record mode stays.
    Q_INVOKABLE void close();
    // The bar comes to stand on this panel; with none, on the keyboard or at the foot.
    void keyboardAppearence(Panel panel);
    // These leave the record mode, and the first two put the panels away.
    void closeRecord() { resetAccessory(); }
    void resetAccessory();
    void resetAccessoryWithoutKeyboard();
    // Takes the code or the character that ends at this place.
    void deleteEmotion(qsizetype position);
    // A mention was tapped in a bubble: "@" and the name go to the end of the text, and the reader types on.
    void mentionAgain(const SysPresenter &presenter);

    // The three buttons.
    Q_INVOKABLE void switchKeyboard();
    Q_INVOKABLE void onExpand() { didTriggerExpand(); }
    Q_INVOKABLE void onRecordSwitch();

Q_SIGNALS:
    // Return, or the pad's send button: the whole text, never an empty one. It stays in the field.
    void sendWanted(const QString &text);
    // The two tiles.
    void selectPhoto();
    void takePhoto();
    // Whenever `barFrame` has changed.
    void keyboardWillChangeFrame(const QRectF &frame);
    void changed();

private:
    void didTriggerExpand();
    void open(Panel panel);
    void insertEmoticon(const QString &code);
    void followEditing();
    void layOut();

    const bool m_inAdverse;
    NobSWEmoticonsPad m_pad;
    HoldToTalk m_hold;
    NobHPGrowingTextView m_field;
    Panel m_panel = Panel::None;
    QRectF m_reported;
    double m_expansionHeight = 160; // until a keyboard on the screen has shown its own
    bool m_activity = false;
    bool m_recordMode = false;
    bool m_offersKeyboard = false;
    bool m_holdsCaret = true; // not after `close`
};
