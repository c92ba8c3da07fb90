/*
 * Runs the input bar from a few pieces of state: the open panel, the record mode, and whether the
 * field is being edited. The buttons, the field and the system keyboard lead to `layOut`, which
 * sets the placeholder, tells of the change and reports the bar's frame if it has moved. The frame
 * is worked out afresh from the screen, the room below and the bar's height, so the state must be
 * set before `layOut` runs.
 */
#include "NobSWEmoticonsKeyboard.h"

#include "NobSWEmoticonsData.h"

#include <kit/device/Device.h>
#include <kit/device/Keyboard.h>
#include <kit/device/Microphone.h>
#include <kit/dialogs/Alert.h>

namespace {

// The least field is 50 - 15 = 35 high, so the bar around it is 50, the same as in record mode.
constexpr double restingBar = 50, aroundChatField = 15;

FieldStyle chatField()
{
    return {.name = u"message field"_s,
            .pixelSize = 15,
            .leftInset = 8,
            .lineWidth = 175,
            .heights = {.least = restingBar - aroundChatField, .padding = 16},
            .length = {LengthRule::RefuseOnceLonger, 500},
            .backspace = FieldStyle::Backspace::KnownCode,
            .emoticons = {NobSWEmoticonsData::emoticonsData()}};
}

} // namespace

NobSWEmoticonsKeyboard::NobSWEmoticonsKeyboard(bool inAdverse, QObject *parent)
    : QObject(parent), m_inAdverse(inAdverse), m_pad(this), m_hold(this), m_field(chatField(), this)
{
    using Bar = NobSWEmoticonsKeyboard;
    m_field.setMaxNumberOfLines(5);
    if (inAdverse) m_field.setPlaceholder(u"店小二恭候您的咨询!"_s);
    // Taken once the field has its limits, so that the first `layOut` reports only a real move.
    m_reported = barFrame();

    connect(&m_pad, &EmoticonPad::inserted, this, &Bar::insertEmoticon);
    connect(&m_pad, &EmoticonPad::deleted, this, [this] { deleteEmotion(m_field.text().size()); });
    connect(&m_pad, &EmoticonPad::sendPressed, &m_field, &GrowingField::send);
    connect(&m_field, &GrowingField::textChanged, this, [this] {
        m_holdsCaret = true;
        m_pad.controlBar().textChanged(m_field.text());
    });
    connect(&m_field, &GrowingField::sendWanted, this, &Bar::sendWanted);
    connect(&m_field, &GrowingField::heightChanged, this, &Bar::layOut);
    connect(&m_field, &GrowingField::editingChanged, this, &Bar::followEditing);
    connect(&Keyboard::instance(), &Keyboard::willShow, this, &Bar::layOut);
}

double NobSWEmoticonsKeyboard::barHeight() const
{
    return m_recordMode ? restingBar : m_field.height() + aroundChatField;
}

double NobSWEmoticonsKeyboard::roomBelow() const
{
    if (m_panel == Panel::Emoticons) return m_pad.style().height;
    if (m_panel == Panel::Expansion) return m_expansionHeight;
    return m_field.isFirstResponder() ? Keyboard::instance().height() : 0;
}

QRectF NobSWEmoticonsKeyboard::barFrame() const
{
    const QSizeF screen = Device::values().screen;
    // On a screen 568 high, with 160 below and a bar of 50, the bar begins at 358.
    return {0, screen.height() - roomBelow() - barHeight(), screen.width(), barHeight()};
}

void NobSWEmoticonsKeyboard::close()
{
    m_field.resignFirstResponder();
    m_activity = m_holdsCaret = false;
    keyboardAppearence(Panel::None);
}

void NobSWEmoticonsKeyboard::keyboardAppearence(Panel panel)
{
    m_panel = panel;
    if (panel == Panel::None) m_offersKeyboard = false;
    layOut();
}

void NobSWEmoticonsKeyboard::resetAccessory()
{
    resetAccessoryWithoutKeyboard();
    keyboardAppearence(Panel::None);
}

void NobSWEmoticonsKeyboard::resetAccessoryWithoutKeyboard()
{
    if (!std::exchange(m_recordMode, false)) return;
    // A hold that is still going on ends here as cancelled, not as finished.
    m_hold.takeAway();
    layOut();
}

void NobSWEmoticonsKeyboard::mentionAgain(const SysPresenter &presenter)
{
    resetAccessoryWithoutKeyboard();
    m_field.becomeFirstResponder();
    m_field.appendMention(presenter);
}

void NobSWEmoticonsKeyboard::switchKeyboard()
{
    NotificationCenter::instance().post(Notifications::resetKeyboard);
    // An open panel of either kind leads back to the keys; `followEditing` then clears the panel.
    if (m_panel != Panel::None) return m_field.becomeFirstResponder();
    m_offersKeyboard = true;
    open(Panel::Emoticons);
}

void NobSWEmoticonsKeyboard::didTriggerExpand()
{
    NotificationCenter::instance().post(Notifications::resetKeyboard);
    m_panel == Panel::Expansion ? m_field.becomeFirstResponder() : open(Panel::Expansion);
}

void NobSWEmoticonsKeyboard::open(Panel panel)
{
    // Set before the field gives up the keys: that leads to `layOut` too, which would otherwise
    // report the bar at the foot of the screen before it rises again.
    m_panel = panel;
    m_activity = true;
    resetAccessoryWithoutKeyboard();
    m_field.resignFirstResponder();
    layOut();
}

void NobSWEmoticonsKeyboard::onRecordSwitch()
{
    if (m_inAdverse) {
        Alert::show(u"温馨提示"_s, u"此业务不支持此操作"_s, {u"确认"_s});
    } else if (m_recordMode) {
        closeRecord();
        m_field.becomeFirstResponder();
    } else {
        Microphone::prepare();
        m_recordMode = true;
        m_panel = Panel::None;
        m_offersKeyboard = false;
        m_field.resignFirstResponder();
        layOut();
    }
}

std::optional<int> NobSWEmoticonsKeyboard::cursorPosition() const
{
    return m_holdsCaret ? std::optional(m_field.caret()) : std::nullopt;
}

void NobSWEmoticonsKeyboard::insertEmoticon(const QString &code)
{
    // After `close` the emoticon goes to the start; its change of the text sets `m_holdsCaret`, so
    // the next one goes to the caret.
    if (!cursorPosition()) m_field.setCaret(0);
    m_field.insertAtCaret(code);
}

void NobSWEmoticonsKeyboard::deleteEmotion(qsizetype position)
{
    // A negative position leaves no text and deletes nothing. The part taken is the beginning of
    // the text, so a place that `deletionAtEnd` finds in it holds for the whole text as well.
    const QString before = m_field.text().left(qMax(0, position));
    if (!before.isEmpty()) m_field.replace(m_field.style().deletionAtEnd(before));
}

void NobSWEmoticonsKeyboard::followEditing()
{
    if (m_field.isFirstResponder()) {
        m_panel = Panel::None;
        m_activity = m_holdsCaret = true;
        m_offersKeyboard = false;
        // A height of 0 keeps the former one, which is 160 at first.
        if (const double keyboard = Keyboard::instance().height(); keyboard > 0) m_expansionHeight = keyboard;
    }
    layOut();
}

void NobSWEmoticonsKeyboard::layOut()
{
    m_field.setDisplayPlaceHolder(!m_field.isFirstResponder() && m_panel == Panel::None);
    Q_EMIT changed();
    const QRectF frame = barFrame();
    if (std::exchange(m_reported, frame) != frame) Q_EMIT keyboardWillChangeFrame(frame);
}
