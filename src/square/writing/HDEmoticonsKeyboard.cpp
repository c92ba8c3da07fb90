/*
 * Runs the comment bar from its first focus to its removal. Sending, hide(), the loss of the keys
 * and the departure of the screen all pass through end(), where m_closed makes sure that closed()
 * is emitted once. Until then place() sets the frame anew whenever the field's height, its focus
 * or the keyboard changes.
 */
#include "HDEmoticonsKeyboard.h"

#include "HDFaceViewController.h"
#include "HDShareInputView.h"

#include <kit/device/Device.h>
#include <kit/device/Keyboard.h>

namespace {

FieldStyle keyboardField()
{
    FieldStyle style = HDShareInputView::fieldLook();
    style.heights = FieldHeights::ofLines(1, 5, style.pixelSize, style.padding());
    style.length = {LengthRule::RefuseOnceLonger, 140};
    style.backspace = FieldStyle::Backspace::KnownCode;
    style.emoticons = {EmoticonTable::faces()};
    return style;
}

PadStyle keyboardPad()
{
    PadStyle style = HDFaceViewController::padLook();
    style.height = 216;
    style.dotsMiddle = 164;
    style.sendButton = {250, 181, 70, 35};
    return style;
}

} // namespace

HDEmoticonsKeyboard::HDEmoticonsKeyboard(Send send, double footRoom)
    : ViewController(u"News/Square/EmoticonsKeyboardView.qml"_s), m_send(std::move(send)),
      m_footRoom(footRoom), m_pad(keyboardPad(), this), m_field(keyboardField(), this)
{
    m_field.setPlaceholder(u"评论"_s);
    m_pad.serve(&m_field, EmoticonPad::Insertion::AtCaret);
    connect(&m_field, &GrowingField::sendWanted, this, &HDEmoticonsKeyboard::send);
    connect(&m_field, &GrowingField::inputViewChanged, this, &HDEmoticonsKeyboard::padShownChanged);
    connect(&m_field, &GrowingField::heightChanged, this, &HDEmoticonsKeyboard::place);
    connect(&m_field, &GrowingField::editingChanged, this,
            [this] { m_field.isFirstResponder() ? place() : hide(); });
    connect(&Keyboard::instance(), &Keyboard::willShow, this, &HDEmoticonsKeyboard::place);
    place();
}

void HDEmoticonsKeyboard::viewDidAppear() { m_field.becomeFirstResponder(); }

// Its carrier is still telling its children, and must not lose one meanwhile.
void HDEmoticonsKeyboard::viewWillDisappear()
{
    // Tested before end() sets the flag: if the bar was already closed, hide() is taking it off
    // its carrier and no second removal may be queued.
    if (!m_closed) QMetaObject::invokeMethod(this, &HDEmoticonsKeyboard::leaveCarrier, Qt::QueuedConnection);
    end();
}

void HDEmoticonsKeyboard::switchKeyboard() { m_field.setInputView(isPadShown() ? nullptr : &m_pad); }

void HDEmoticonsKeyboard::send(const QString &text)
{
    if (m_closed) return;
    // Emptied before hide(), so that closed() does not report the sent text as unsent.
    m_field.setText({});
    // The bar may be deleted once it has left its carrier, so the callback is copied first and no
    // member is used after hide().
    const Send send = m_send;
    hide();
    send(text);
}

void HDEmoticonsKeyboard::hide()
{
    if (m_closed) return;
    end();
    leaveCarrier();
}

void HDEmoticonsKeyboard::end()
{
    // The flag is set before the field gives up the keys, because that change of focus calls
    // hide() again, which must then return at once.
    if (std::exchange(m_closed, true)) return;
    m_field.resignFirstResponder();
    Q_EMIT closed(text());
}

void HDEmoticonsKeyboard::place()
{
    const QSize screen = Device::values().screen;
    // The larger of the two, not their sum, as the keyboard covers the foot room: on a screen 800
    // high with 49 of foot room and a keyboard of 300, the bar's lower edge is at 500, and without
    // focus at 751.
    const double below = qMax(m_footRoom, m_field.isFirstResponder() ? Keyboard::instance().height() : 0);
    const double height = m_field.height() + HDShareInputView::aroundField;
    setFrame({0, screen.height() - below - height, double(screen.width()), height});
}
