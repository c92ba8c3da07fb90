#pragma once

#include "FaceBoard.h"
#include "GrowingField.h"
#include "InputBarPart.h"
#include "InputPlaceLine.h"

#include <kit/screens/ViewController.h>

// Whoever owns a comment bar and sends what is written in it.
class InputTextDelegate
{
public:
    virtual ~InputTextDelegate() = default;
    // The text as typed. The keyboard is down, and the bar's place is the one to send with it; the bar
    // empties its text only afterwards.
    virtual void sendMessageWithString(const QString &text) = 0;
    virtual void clickShareBtn() {}
    // The bar has returned to rest: an owner may lay its controls out anew.
    virtual void resetCustomKeyBoardStyle() {}
};

// The bar at the bottom of a screen in which comments are written. At rest it is 50 high; while somebody
// writes it stands on the keyboard and grows with the text. Its owner adds it as a child and sends
// the comments.
class InputBoxView : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(GrowingField *field READ field CONSTANT)
    Q_PROPERTY(double stripTop READ stripTop NOTIFY frameChanged)
    Q_PROPERTY(InputPlaceLine *locationView READ locationView CONSTANT)
    Q_PROPERTY(InputBarPart *inputTextBg READ inputTextBg CONSTANT)
    Q_PROPERTY(InputBarPart *commentBut READ commentBut CONSTANT)
    Q_PROPERTY(InputBarPart *imageV READ imageV CONSTANT)
    Q_PROPERTY(InputBarPart *shareBtn READ shareBtn CONSTANT)
    Q_PROPERTY(InputBarPart *moreBtn READ moreBtn CONSTANT)
    Q_PROPERTY(InputBarPart *expressionBtn READ expressionBtn CONSTANT)
    Q_PROPERTY(InputBarPart *locationBtn READ locationBtn CONSTANT)
    Q_PROPERTY(InputBarPart *sendBtn READ sendBtn CONSTANT)
public:
    using PanelMaker = std::function<ViewController *()>;
    static constexpr double restingHeight = 50, panelHeight = 159;
    static constexpr int mostCharacters = 500; // UTF-16 units
    // For setType: the bar leaves the screen together with the keyboard.
    static constexpr int transient = 3;
    // For setNewsType: the bar never shows its resting controls.
    static constexpr int alwaysEditing = 2;

    // The frame is 320 wide and 50 high, at the bottom of the owner's view.
    explicit InputBoxView(const QRectF &frame, QObject *parent = nullptr,
                          const QList<EmoticonTable> &emoticons = EmoticonTable::forComments());
    ~InputBoxView() override;

    // With the comment count and its icon (the article), or without.
    void showConnentBut(bool show);
    void setInputTextDelegate(InputTextDelegate *owner) { m_owner = owner; }
    // Makes the panel that the "more" button opens above the bar, anew at each opening; 320 × 159.
    void setPanelMaker(PanelMaker maker) { m_makePanel = std::move(maker); }
    // While somebody answers, there is no place to tell.
    void setIsTextViewReplyClick(bool reply) { m_reply = reply; }
    void setType(int type) { m_type = type; }
    void setNewsType(int newsType) { m_newsType = newsType; }
    void setLocationBtnHidden(bool hidden);

    // The place to send with the next comment, if the writer let it be found.
    const std::optional<Place> &placemark() const { return m_locationView.placemark(); }
    void setPlacemark(const std::optional<Place> &placemark) { m_locationView.setPlacemark(placemark); }

    QString text() const { return m_field.text(); }
    // Puts a text in the field, as when the reader had written it.
    void setText(const QString &text) { m_field.setText(text); }
    // What an input method is still composing in the field becomes part of the text.
    void commitComposition() { m_field.commitComposition(); }
    // Opens the keyboard for the bar's field.
    void becomeFirstResponder() { m_field.becomeFirstResponder(); }
    bool isFirstResponder() const { return m_keyboardShown; }
    // Closes the keyboard, and with it the editing. The text stays.
    void resignFirstResponder() { m_field.resignFirstResponder(); }
    // Back to the resting controls.
    void UnEdito();
    void endEdiot() { m_isEditoed = false; }

    // The open panel, if any.
    ViewController *settingView() const { return m_settingView; }
    void showSettingViewNew();
    void removeSettingView();

    GrowingField *field() { return &m_field; }
    InputPlaceLine *locationView() { return &m_locationView; }
    InputBarPart *inputTextBg() { return &m_inputTextBg; }
    InputBarPart *commentBut() { return &m_commentBut; }
    InputBarPart *imageV() { return &m_imageV; }
    InputBarPart *shareBtn() { return &m_shareBtn; }
    InputBarPart *moreBtn() { return &m_moreBtn; }
    InputBarPart *expressionBtn() { return &m_expressionBtn; }
    InputBarPart *locationBtn() { return &m_locationBtn; }
    InputBarPart *sendBtn() { return &m_sendBtn; }

    double stripTop() const { return m_settingView ? panelHeight : 0; }

Q_SIGNALS:
    // By the writer, the bar or its owner.
    void textChanged();
    // The keyboard has just opened for the bar.
    void editingBegan();
    // The bar went this far down in one step; the view slides after it.
    void moved(double distance);

protected:
    void viewWillDisappear() override { resignFirstResponder(); }

private:
    // Controls and frame: InputBoxLayout.cpp.
    static FieldStyle fieldStyle();
    void layOutAtRest();
    void Edito();
    void grow();
    void updateFrame();

    void followField();
    void followKeyboard();
    void keyboardWillShow();
    void keyboardWillHide();
    void makeFaceBoard();
    void showExpressionBox();
    void refuseTooLong();
    void dismissKeyBoard();

    QRectF m_defaultFrame;
    QList<EmoticonTable> m_emoticons;
    InputTextDelegate *m_owner = nullptr;
    PanelMaker m_makePanel;
    QPointer<ViewController> m_settingView;
    GrowingField m_field{fieldStyle(), this};
    FaceBoard *m_faceBoard = nullptr;
    InputPlaceLine m_locationView{this};
    InputBarPart m_inputTextBg, m_commentBut, m_imageV, m_shareBtn, m_moreBtn, m_expressionBtn, m_locationBtn,
        m_sendBtn;
    double m_keyboardHeight = 0;
    double m_growth = 0; // above the resting height
    int m_type = 0;
    int m_newsType = 0;
    bool m_keyboardShown = false;
    bool m_dropped = false;  // a transient bar lies below the screen
    bool m_swapping = false; // keyboard and emoticon board take turns
    bool m_commentShow = false;
    bool m_isEditoed = false;
    bool m_reply = false;
    bool m_locationBtnHidden = false;
};
