/*
 * Manages a comment bar whose frame changes for two reasons: the field grows or shrinks, or the
 * emoticon panel opens or closes. m_panel is null while the panel is closed, and the other methods
 * go by that. Each such change sets the frame first and then tells the owner by how much, negative
 * when the bar needs more room. Sending passes the text on and then resets field and title.
 */
#include "HDShareInputView.h"

#include <kit/device/Device.h>

namespace {

FieldStyle shareInputField()
{
    FieldStyle style = HDShareInputView::fieldLook();
    style.length = {LengthRule::Cut, 140};
    style.sendable = FieldStyle::Sendable::NotOnlySpaces;
    style.backspace = FieldStyle::Backspace::BracketsAtEnd;
    // Pasted text may hold stored codes, so "[express_2]" turns into "[大笑]" as if it had been
    // typed.
    style.pasted = [](const QString &text) {
        return Emoticons::translated(text, EmoticonTable::storedFaces(), EmoticonTable::faces());
    };
    return style;
}

} // namespace

FieldStyle HDShareInputView::fieldLook()
{
    return {.name = u"comment field"_s,
            .pixelSize = 16,
            .bold = true,
            .lineWidth = 258,
            .heights = {.least = 30, .most = 95, .padding = 11, .oneLineUpTo = 36}};
}

HDShareInputView::HDShareInputView(const QRectF &frame, QObject *parent)
    : ViewController(u"News/Square/ShareInputBar.qml"_s, parent), m_field(shareInputField(), this)
{
    setFrame(frame);
    setTitle1(u"评论"_s);
    connect(&m_field, &GrowingField::heightChanged, this, &HDShareInputView::followField);
    connect(&m_field, &GrowingField::sendWanted, this, &HDShareInputView::send);
    connect(&m_field, &GrowingField::editingChanged, this, [this] {
        if (iskeyboardshow()) textViewDidBeginEditing();
    });
    connect(&m_field, &GrowingField::textChanged, this, &HDShareInputView::textViewDidChange);
    connect(this, &HDShareInputView::panelChanged, this, &HDShareInputView::setSendButton);
}

void HDShareInputView::clickBiaoQingButton() { showBiaoQingPanel(!m_panel); }

void HDShareInputView::showBiaoQingPanel(bool shown)
{
    // Asking for the state that is already there does nothing; otherwise the panel's height could
    // be added twice.
    if (shown == bool(m_panel)) return;
    if (shown) return openPanel();
    // closePanel() alone leaves the field without focus. Here the user goes back to typing, so the
    // field takes the keys again.
    closePanel();
    m_field.becomeFirstResponder();
}

// The owner's view begins below a navigation bar.
void HDShareInputView::openPanel()
{
    constexpr double navigationBar = 64;
    m_field.resignFirstResponder();
    m_panel = new HDFaceViewController(this);
    m_panel->setTextView(&m_field);
    const double panel = m_panel->style().height, height = frame().height() + panel;
    // With a screen 800 high, a bar of 50 and a panel of 200, the height is 250 and the top 486.
    // The lower edge is then at 736, the foot of a view that begins 64 down.
    const double top = Device::values().screen.height() - navigationBar - height;
    setFrame({frame().x(), top, frame().width(), height});
    Q_EMIT panelChanged();
    Q_EMIT changeBiaoQingPanelHeight(-panel);
}

void HDShareInputView::closePanel()
{
    if (!m_panel) return;
    const double panel = m_panel->style().height;
    // The member is cleared before finish(), so whatever that sets off already finds the panel
    // closed.
    std::exchange(m_panel, nullptr)->finish();
    // Only the lower edge moves up: a bar from 486 to 736 then ends at 536. It is not moved back
    // down here.
    setFrame(frame().adjusted(0, 0, 0, -panel));
    Q_EMIT panelChanged();
    Q_EMIT changeInputToolsHeight(panel);
}

void HDShareInputView::showSendButton(bool shown)
{
    if (std::exchange(m_sendButtonShown, shown) != shown) Q_EMIT sendButtonChanged();
}

void HDShareInputView::followField()
{
    // The difference from the last known height. A field that goes from 30 to 50 lifts the top
    // edge by 20 while the lower one stays, and the owner is told -20; when it shrinks, the signs
    // turn round.
    const double grown = m_field.height() - m_textViewHeight;
    m_textViewHeight = m_field.height();
    setFrame(frame().adjusted(0, -grown, 0, 0));
    Q_EMIT changeInputToolsHeight(-grown);
}

void HDShareInputView::send(const QString &text)
{
    // The owner gets the text before the field is emptied.
    Q_EMIT clickSendButton(text);
    initInputLocation();
}

void HDShareInputView::initInputLocation()
{
    m_field.setText({});
    setTitle1(u"评论"_s);
}
