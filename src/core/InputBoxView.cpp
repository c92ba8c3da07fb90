/*
 * Runs the comment bar: its layout at rest and while editing, its growth with the text, and
 * sending. The keyboard's signals drive it: keyboardWillShow() switches to the editing layout and
 * lifts the bar, keyboardWillHide() brings it back. Typed text arrives through edited(), text from
 * code and from the face board through setText(), and dismissKeyBoard() hands the result to the
 * owner. m_swapping marks the moment when keyboard and face board change places, so that this does
 * not look like an end of editing.
 */
#include "InputBoxView.h"

#include "Toasts.h"

#include <QGuiApplication>
#include <kit/Keyboard.h>
#include <kit/TextMeasurer.h>

namespace {

constexpr int mostCharacters = 500;
constexpr double oneLine = 17;
constexpr double textWidth = 180, mostTextHeight = 85;

// Measures the text at the field's width, at most 85 high. A line just opened by a line break adds
// 18 while the rest is lower than 72: a measured 17 becomes 35.
double heightOf(const QString &text)
{
    const bool openLine = text.endsWith(u'\n'); // counted apart: it has no text yet
    const QString measured = openLine ? text.chopped(1) : text;
    const double height = qMin(mostTextHeight, TextMeasurer::size(measured, {}, textWidth).height());
    return openLine && height < 72 ? height + 18 : height;
}

void sayTooLong() { Toasts::displayHudError(QStringLiteral("不能超过500个字")); }

} // namespace

InputBoxView::InputBoxView(const QRectF &frame, QObject *parent, const QList<EmoticonTable> &emoticons)
    : ViewController(QStringLiteral("News/Core/CommentBar.qml"), parent), m_defaultFrame(frame),
      m_emoticons(emoticons)
{
    setFrame(frame);
    m_sendBtn.setFrame({frame.width() - 50, 0, 50, 50});
    m_expressionBtn.setFrame({0, 0, 30, 50});
    m_locationBtn.setFrame({37, 12.5, 25, 25});
    m_commentBut.setTitle(QStringLiteral("0"));
    m_sendBtn.action = [this] { dismissKeyBoard(); };
    m_shareBtn.action = [this] {
        if (m_owner) m_owner->clickShareBtn();
    };
    m_moreBtn.action = [this] { showSettingViewNew(); };
    m_expressionBtn.action = [this] { showExpressionBox(); };
    m_locationBtn.action = [this] { m_locationView.toggle(); };
    layOutAtRest();
    connect(&Keyboard::instance(), &Keyboard::willShow, this, &InputBoxView::keyboardWillShow);
    connect(&Keyboard::instance(), &Keyboard::willHide, this, &InputBoxView::keyboardWillHide);
}

void InputBoxView::showConnentBut(bool show)
{
    m_commentShow = show;
    layOutAtRest();
}

// With the comment count shown, the text field gives up 17 of its width (200 instead of 217) and
// the share and more buttons move right to make room.
void InputBoxView::layOutAtRest()
{
    m_inputTextBg.setFrame({5, 10, m_commentShow ? 200. : 217., 30});
    m_commentBut.setFrame({213, 13.5, 38, 23});
    m_imageV.setFrame({236, 7, 10, 10});
    m_shareBtn.setFrame({m_commentShow ? 251. : 230., 13.5, 23, 23});
    m_moreBtn.setFrame({m_commentShow ? 286. : 271., 0, 50, 50});
    for (InputBarPart *part : {&m_commentBut, &m_imageV}) part->setHidden(!m_commentShow);
    for (InputBarPart *part : {&m_shareBtn, &m_moreBtn, &m_inputTextBg}) part->setHidden(false);
    for (InputBarPart *part : {&m_expressionBtn, &m_locationBtn, &m_sendBtn}) part->setHidden(true);
}

void InputBoxView::Edito()
{
    if (!m_locationBtnHidden) m_locationBtn.setHidden(m_reply);
    for (InputBarPart *part : {&m_commentBut, &m_imageV, &m_shareBtn, &m_moreBtn}) part->setHidden(true);
    for (InputBarPart *part : {&m_expressionBtn, &m_sendBtn}) part->setHidden(false);
    m_inputTextBg.setFrame({67, 10, 200, 30});
}

// The order matters: the resting layout comes first, and for news type 2 Edito() puts the editing
// layout back over it at the end. Type 3 keeps its frame here, since keyboardWillHide() places it
// itself.
void InputBoxView::UnEdito()
{
    layOutAtRest();
    if (m_type != 3) setFrame(m_defaultFrame);
    if (m_locationView.isShown()) m_locationView.hide();
    if (m_owner) m_owner->resetCustomKeyBoardStyle();
    if (m_newsType == 2) Edito();
}

void InputBoxView::setLocationBtnHidden(bool hidden)
{
    m_locationBtnHidden = hidden;
    m_expressionBtn.setFrame({hidden ? 16. : 3.5, 0, 30, 50});
    // The button shows only while editing, never in a reply and never when it was switched off.
    m_locationBtn.setHidden(hidden || !m_isEditoed || m_reply);
}

// Several bars may hear the same keyboard, so each checks whether the focus lies within its own
// item. Before its item exists, a bar takes the keyboard as its own if no Quick item has the
// focus.
bool InputBoxView::isMyKeyboard() const
{
    const auto *field = qobject_cast<QQuickItem *>(QGuiApplication::focusObject());
    return existingItem() ? field && existingItem()->isAncestorOf(field) : !field;
}

void InputBoxView::keyboardWillShow(double height)
{
    if (!isMyKeyboard()) return;
    removeSettingView();
    const double before = frame().bottom();
    const bool opened = !std::exchange(m_keyboardShown, true);
    m_keyboardHeight = height;
    if (!std::exchange(m_isEditoed, true)) Edito();
    grow();
    if (m_swapping) return;
    // A positive distance means the bar went up: a bottom edge going from 600 to 300 gives 300.
    Q_EMIT moved(before - frame().bottom());
    if (opened) Q_EMIT editingBegan();
}

void InputBoxView::keyboardWillHide()
{
    if (!std::exchange(m_keyboardShown, false)) return;
    const double before = frame().bottom();
    m_keyboardHeight = 0;
    UnEdito();
    endEdiot();
    // When editing ends, a bar of type 3 goes down by its own height from its default place; one
    // of height 50 moves 50 lower. During a swap it stays at the default place.
    if (m_type == 3) setFrame(m_defaultFrame.translated(0, m_swapping ? 0 : m_defaultFrame.height()));
    if (!m_swapping) Q_EMIT moved(before - frame().bottom());
}

// Focus is asked for before the keyboard, because keyboardWillShow() ignores a keyboard whose
// focus lies elsewhere.
void InputBoxView::becomeFirstResponder()
{
    Q_EMIT focusWanted();
    Keyboard::instance().show(m_inputView);
}

void InputBoxView::resignFirstResponder()
{
    if (m_keyboardShown) Keyboard::instance().dismiss();
}

void InputBoxView::makeFaceBoard()
{
    m_faceBoard = new FaceBoard(m_emoticons, this);
    connect(m_faceBoard, &FaceBoard::inserted, this, [this](const QString &code) { setText(m_text + code); });
    connect(m_faceBoard, &FaceBoard::deleted, this, [this] {
        setText(Emoticons::withoutLast(m_text));
        if (m_text.isEmpty()) resignFirstResponder();
    });
}

// Switches between the ordinary keyboard and the face board, which is made at first use. While
// m_swapping is set, the handlers for hiding and showing emit neither moved nor editingBegan; the
// single moved at the end carries the net distance, which is the difference in height of the two
// boards. The flag covers only what happens within these calls.
void InputBoxView::showExpressionBox()
{
    if (!m_faceBoard) makeFaceBoard();
    const double before = frame().bottom();
    m_swapping = true;
    Keyboard::instance().hide();
    m_inputView = m_inputView ? nullptr : m_faceBoard;
    Q_EMIT inputViewChanged();
    becomeFirstResponder();
    m_swapping = false;
    Q_EMIT moved(before - frame().bottom());
}

// The text's height decides alone how high the bar is, so that it never keeps a line that is gone.
void InputBoxView::grow()
{
    // The frame is worked out from the default one each time, so repeated calls do not add up. A
    // text 35 high lifts the top edge by 18.2 beyond the keyboard's height and makes the field 43
    // high; a single line of 17 adds nothing.
    const double text = heightOf(m_text), more = text > oneLine ? text - 16.8 : 0;
    setFrame(m_defaultFrame.adjusted(0, -more - m_keyboardHeight, 0, -m_keyboardHeight));
    if (text > 18)
        m_inputTextBg.setFrame({67, 10, 198, text + 8});
    else
        m_inputTextBg.setFrame({67, 10, 198, 30});
}

void InputBoxView::setText(const QString &text)
{
    m_text = text;
    Q_EMIT textReplaced();
    Q_EMIT textChanged();
    if (m_keyboardShown) grow();
}

// Finds where the new input begins: what follows the caret is unchanged, and the front is compared
// up to there. "abcd" turned into "abXcd" with the caret at 3 gives a start of 2. Input is refused
// when it begins at position 500 or later; a deletion leaves start equal to the caret and passes.
// A longer paste that begins earlier is accepted here and meets the limit in dismissKeyBoard().
void InputBoxView::edited(const QString &text, int caret)
{
    if (text == m_text) return;
    const qsizetype unchangedEnd = text.size() - caret;
    const qsizetype most = qMin<qsizetype>(caret, m_text.size() - unchangedEnd);
    qsizetype start = 0;
    while (start < most && text[start] == m_text[start]) ++start;
    if (start >= mostCharacters && start < caret) {
        // m_text still holds the former text, and the signal makes the field show it again.
        Q_EMIT textReplaced();
        resignFirstResponder();
        return sayTooLong();
    }
    m_text = text;
    Q_EMIT textChanged();
    if (m_text.isEmpty()) return resignFirstResponder();
    if (m_keyboardShown) grow();
}

// Ends editing and sends. The limit and the check for emptiness look at the trimmed text, but the
// owner gets it as written. A text that is too long returns early and so stays in the bar for
// shortening; otherwise the bar is emptied, even when there is no owner.
void InputBoxView::dismissKeyBoard()
{
    const QString text = m_text, trimmed = m_text.trimmed();
    if (trimmed.size() > mostCharacters) {
        resignFirstResponder();
        return sayTooLong();
    }
    resignFirstResponder();
    if (std::exchange(m_inputView, nullptr)) Q_EMIT inputViewChanged();
    if (trimmed.isEmpty())
        Toasts::displayHudError(QStringLiteral("内容不能为空"));
    else if (m_owner)
        m_owner->sendMessageWithString(text);
    setText({});
    if (std::exchange(m_isEditoed, false)) UnEdito();
}

// The button works as a switch. The bar grows upwards by the panel's height while its bottom edge
// stays; without a maker for the panel nothing happens.
void InputBoxView::showSettingViewNew()
{
    if (m_settingView) return removeSettingView();
    if (!m_makePanel) return;
    m_settingView = m_makePanel();
    m_settingView->setFrame({0, 0, frame().width(), panelHeight});
    addChild(m_settingView);
    setFrame(frame().adjusted(0, -panelHeight, 0, 0));
}

void InputBoxView::removeSettingView()
{
    // Without this check a second call would shrink the frame once more for a panel already gone.
    if (!m_settingView) return;
    removeChild(std::exchange(m_settingView, nullptr));
    setFrame(frame().adjusted(0, panelHeight, 0, 0));
}
