#pragma once

#include "HDFaceViewController.h"

#include <core/writing/input/GrowingField.h>

// The square's comment bar: a field that is cut at 140 units, the emoticon panel below it, and a send button
// while that is open. Its owner carries and places it; it grows upwards with its text.
class HDShareInputView : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(GrowingField *inputText READ inputText CONSTANT)
    Q_PROPERTY(EmoticonPad *biaoQingPanel READ biaoQingPanel NOTIFY panelChanged)
    Q_PROPERTY(bool sendButtonShown READ isSendButtonShown NOTIFY sendButtonChanged)
public:
    // Above and below the field together.
    static constexpr double aroundField = 20;

    explicit HDShareInputView(const QRectF &frame = {}, QObject *parent = nullptr);

    // A field in the bar's look, without any rules.
    static FieldStyle fieldLook();

    GrowingField *inputText() { return &m_field; }
    // None while it is closed.
    EmoticonPad *biaoQingPanel() const { return m_panel; }
    QString title1() const { return m_field.placeholder(); }
    void setTitle1(const QString &title) { m_field.setPlaceholder(title); }
    bool iskeyboardshow() const { return m_field.isFirstResponder(); }
    bool isSendButtonShown() const { return m_sendButtonShown; }
    // Against its name: whether the text holds anything but spaces.
    static bool isEmpty(const QString &text) { return text.count(u' ') < text.size(); }

    Q_INVOKABLE void clickBiaoQingButton();
    void showBiaoQingPanel(bool shown);
    // The send button; a text of blanks is not sent.
    Q_INVOKABLE void pressSend() { m_field.send(); }
    // Takes the last character, or the brackets at the end with what they hold.
    void textDelete() { m_field.deleteAtEnd(); }

    // The send button shows while the panel is open and there is something to send.
    void setSendButton() { showSendButton(m_panel && isEmpty(m_field.text())); }
    // These hide it: in any case, and when there is nothing to send.
    void setSendButtonLayout() { showSendButton(false); }
    void setBiaoqingLayout() { showSendButton(m_sendButtonShown && isEmpty(m_field.text())); }
    // One empty line, with the first placeholder.
    void initInputLocation();

Q_SIGNALS:
    // Negative when the bar has grown, positive when it has shrunk or its panel has closed.
    void changeInputToolsHeight(double height);
    // The panel has opened: minus its height.
    void changeBiaoQingPanelHeight(double height);
    // With display codes.
    void clickSendButton(const QString &text);
    void panelChanged();
    void sendButtonChanged();

private:
    void openPanel();
    void closePanel();
    void textViewDidBeginEditing() { closePanel(); }
    void textViewDidChange() { setSendButton(); }
    void showSendButton(bool shown);
    void followField();
    void send(const QString &text);

    GrowingField m_field;
    QPointer<HDFaceViewController> m_panel;
    double m_textViewHeight = m_field.height();
    bool m_sendButtonShown = false;
};
