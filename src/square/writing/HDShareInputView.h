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
    bool isSendButtonShown() const { return m_panel && m_field.canSend(); }

    Q_INVOKABLE void clickBiaoQingButton();
    void showBiaoQingPanel(bool shown);
    // The send button; a text of blanks is not sent.
    Q_INVOKABLE void pressSend() { m_field.send(); }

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
    void followField();
    void send(const QString &text);

    GrowingField m_field;
    QPointer<HDFaceViewController> m_panel;
    double m_textViewHeight = m_field.height();
};
