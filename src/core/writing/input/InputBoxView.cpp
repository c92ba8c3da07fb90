/*
 * Takes the comment bar from the first tap to the sent text. The buttons act on the field, and its
 * gain or loss of the keyboard comes back through the keyboard's signal to followKeyboard, which
 * lays the bar out and reports how far it moved. m_keyboardShown records that state, while
 * m_swapping holds back the reports as keyboard and emoticon board change places. Sending goes
 * through dismissKeyBoard, which checks the text, closes the keyboard and only then calls the
 * owner.
 */
#include "InputBoxView.h"

#include <core/widgets/notices/Toasts.h>
#include <kit/device/Keyboard.h>

InputBoxView::InputBoxView(const QRectF &frame, QObject *parent, const QList<EmoticonTable> &emoticons)
    : ViewController(u"News/Core/CommentBar.qml"_s, parent), m_defaultFrame(frame), m_emoticons(emoticons)
{
    setFrame(frame);
    // A square at the right end: in a bar 320 wide it starts at 270.
    m_sendBtn.setFrame({frame.width() - restingHeight, 0, restingHeight, restingHeight});
    m_expressionBtn.setFrame({0, 0, 30, restingHeight});
    m_locationBtn.setFrame({37, 12.5, 25, 25});
    m_commentBut.setTitle(u"0"_s);
    m_sendBtn.action = [this] { dismissKeyBoard(); };
    m_shareBtn.action = [this] {
        if (m_owner) m_owner->clickShareBtn();
    };
    m_moreBtn.action = [this] { showSettingViewNew(); };
    m_expressionBtn.action = [this] { showExpressionBox(); };
    m_locationBtn.action = [this] { m_locationView.toggle(); };
    layOutAtRest();
    followField();
    connect(&Keyboard::instance(), &Keyboard::changed, this, &InputBoxView::followKeyboard);
}

void InputBoxView::followField()
{
    m_field.setPlaceholder(u"我也来评评"_s);
    connect(&m_field, &GrowingField::textChanged, this, &InputBoxView::textChanged);
    connect(&m_field, &GrowingField::tooLong, this, &InputBoxView::refuseTooLong);
    for (const auto change : {&GrowingField::textChanged, &GrowingField::composingChanged})
        connect(&m_field, change, this, [this] {
            if (m_keyboardShown) grow();
        });
    connect(&m_field, &GrowingField::changed, this, [this](const TextChange &, GrowingField::Author author) {
        // Letters still being composed are not yet part of the text, so an empty text alone must
        // not close the keyboard.
        const bool emptied = m_field.text().isEmpty() && m_field.composing().isEmpty();
        if (emptied && author == GrowingField::Author::Writer) resignFirstResponder();
    });
}

// The keyboard goes with the bar, whose owner may be gone already.
InputBoxView::~InputBoxView()
{
    // Cut first, so that giving up the keyboard below does not run followKeyboard, which would lay
    // out and emit signals during destruction.
    Keyboard::instance().disconnect(this);
    m_keyboardShown = false;
    resignFirstResponder();
    delete existingItem(); // before the parts that it shows
}

void InputBoxView::followKeyboard()
{
    // A keyboard change that concerns some other field finds both false and is ignored.
    const bool had = m_keyboardShown, has = m_field.isFirstResponder();
    if (!had && !has) return;
    const double before = frame().bottom();
    has ? keyboardWillShow() : keyboardWillHide();
    if (m_swapping) return;
    Q_EMIT moved(before - frame().bottom());
    if (has && !had) Q_EMIT editingBegan();
}

void InputBoxView::keyboardWillShow()
{
    m_keyboardShown = true;
    m_dropped = false;
    m_keyboardHeight = Keyboard::instance().height();
    removeSettingView();
    // When the signal comes again with the keyboard still up, only height and growth are renewed;
    // Edito waits until endEdiot has cleared the flag.
    if (!std::exchange(m_isEditoed, true)) Edito();
    grow();
}

void InputBoxView::keyboardWillHide()
{
    m_keyboardShown = false;
    m_dropped = m_type == transient && !m_swapping;
    m_keyboardHeight = 0;
    UnEdito();
    endEdiot();
}

void InputBoxView::makeFaceBoard()
{
    m_faceBoard = new FaceBoard(m_emoticons, this);
    m_faceBoard->serve(&m_field, EmoticonPad::Insertion::AtEnd);
    connect(m_faceBoard, &EmoticonPad::deleted, this, [this] {
        if (text().isEmpty()) resignFirstResponder();
    });
}

void InputBoxView::showExpressionBox()
{
    if (!m_faceBoard) makeFaceBoard();
    commitComposition();
    const bool wasEditing = m_keyboardShown;
    const double before = frame().bottom();
    // While this is set, followKeyboard emits nothing and a transient bar is not dropped; the
    // signals follow below, once for the whole exchange.
    m_swapping = true;
    Keyboard::instance().hide();
    m_field.setInputView(m_field.inputView() ? nullptr : m_faceBoard);
    becomeFirstResponder();
    m_swapping = false;
    // The bar rises together with the board; when the board goes, it is gone at once.
    if (m_field.inputView()) Q_EMIT moved(before - frame().bottom());
    if (!wasEditing) Q_EMIT editingBegan();
}

void InputBoxView::refuseTooLong()
{
    resignFirstResponder();
    Toasts::displayHudError(u"不能超过500个字"_s);
}

void InputBoxView::dismissKeyBoard()
{
    const bool wasEditing = m_keyboardShown;
    commitComposition();
    if (wasEditing && !m_keyboardShown) return; // those last characters were refused
    // White space at the ends does not count towards the limit, yet the owner gets it: 500 letters
    // and two spaces pass and go out as 502 units.
    const QString text = m_field.text(), trimmed = text.trimmed();
    if (trimmed.size() > mostCharacters) return refuseTooLong();
    resignFirstResponder();
    m_field.setInputView(nullptr);
    if (trimmed.isEmpty())
        Toasts::displayHudError(u"内容不能为空"_s);
    else if (m_owner)
        m_owner->sendMessageWithString(text);
    setText({});
}
