#include "InputBoxView.h"

#include <core/widgets/Toasts.h>
#include <kit/device/Keyboard.h>

namespace {

constexpr int mostCharacters = 500; // UTF-16 units

// Where an edit that ended at the caret put new characters; nothing for a deletion.
std::optional<qsizetype> insertionIn(const QString &before, const QString &after, qsizetype caret)
{
    const qsizetype unchangedEnd = after.size() - caret;
    const qsizetype latest = qMin(caret, before.size() - unchangedEnd);
    qsizetype start = 0;
    while (start < latest && after[start] == before[start]) ++start;
    return start < caret ? std::optional(start) : std::nullopt;
}

} // namespace

InputBoxView::InputBoxView(const QRectF &frame, QObject *parent, const QList<EmoticonTable> &emoticons)
    : ViewController(u"News/Core/CommentBar.qml"_s, parent), m_defaultFrame(frame), m_emoticons(emoticons)
{
    setFrame(frame);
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
    connect(&Keyboard::instance(), &Keyboard::changed, this, &InputBoxView::followKeyboard);
}

// The keyboard goes with the bar, whose owner may be gone already.
InputBoxView::~InputBoxView()
{
    Keyboard::instance().disconnect(this);
    if (std::exchange(m_keyboardShown, false)) Keyboard::instance().dismiss();
    delete existingItem(); // before the parts that it shows
}

bool InputBoxView::hasKeyboard() const
{
    const Keyboard &keyboard = Keyboard::instance();
    if (!keyboard.isShown()) return false;
    if (!keyboard.field()) return m_keyboardWanted;
    return existingItem() && existingItem()->isAncestorOf(keyboard.field());
}

void InputBoxView::followKeyboard()
{
    const bool had = m_keyboardShown, has = hasKeyboard();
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
    if (!std::exchange(m_isEditoed, true)) Edito();
    grow();
}

void InputBoxView::keyboardWillHide()
{
    m_keyboardShown = m_keyboardWanted = false;
    m_dropped = m_type == transient && !m_swapping;
    m_keyboardHeight = 0;
    UnEdito();
    endEdiot();
}

void InputBoxView::becomeFirstResponder()
{
    m_keyboardWanted = true;
    Q_EMIT focusWanted();
    Keyboard::instance().show(m_inputView);
}

void InputBoxView::resignFirstResponder()
{
    if (m_keyboardShown) Keyboard::instance().dismiss();
}

void InputBoxView::commitComposition()
{
    if (m_keyboardShown) Keyboard::instance().commitComposition();
}

void InputBoxView::makeFaceBoard()
{
    m_faceBoard = new FaceBoard(m_emoticons, this);
    connect(m_faceBoard, &FaceBoard::inserted, this, [this](const QString &code) {
        commitComposition();
        setText(m_text + code);
    });
    connect(m_faceBoard, &FaceBoard::deleted, this, [this] {
        commitComposition();
        setText(Emoticons::withoutLast(m_text));
        if (m_text.isEmpty()) resignFirstResponder();
    });
}

void InputBoxView::showExpressionBox()
{
    if (!m_faceBoard) makeFaceBoard();
    commitComposition();
    const bool wasEditing = m_keyboardShown;
    const double before = frame().bottom();
    m_swapping = true;
    Keyboard::instance().hide();
    setInputView(m_inputView ? nullptr : m_faceBoard);
    becomeFirstResponder();
    m_swapping = false;
    // The bar rises together with the board; when the board goes, it is gone at once.
    if (m_inputView) Q_EMIT moved(before - frame().bottom());
    if (!wasEditing) Q_EMIT editingBegan();
}

void InputBoxView::setInputView(ViewController *view)
{
    if (std::exchange(m_inputView, view) != view) Q_EMIT inputViewChanged();
}

void InputBoxView::setText(const QString &text)
{
    m_text = text;
    m_composing.clear();
    Q_EMIT textReplaced();
    Q_EMIT textChanged();
    if (m_keyboardShown) grow();
}

void InputBoxView::edited(const QString &text, int caret, const QString &composing)
{
    const bool changed = text != m_text;
    m_composing = composing;
    if (changed && insertionIn(m_text, text, caret) >= mostCharacters) {
        Q_EMIT textReplaced();
        return refuseTooLong();
    }
    m_text = text;
    if (changed) Q_EMIT textChanged();
    if (changed && text.isEmpty() && composing.isEmpty()) resignFirstResponder();
    if (m_keyboardShown) grow();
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
    const QString text = m_text, trimmed = m_text.trimmed();
    if (trimmed.size() > mostCharacters) return refuseTooLong();
    resignFirstResponder();
    setInputView(nullptr);
    if (trimmed.isEmpty())
        Toasts::displayHudError(u"内容不能为空"_s);
    else if (m_owner)
        m_owner->sendMessageWithString(text);
    setText({});
}
