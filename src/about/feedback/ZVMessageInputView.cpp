/*
 * Provides the feedback bar's field and its sending state. Return key and button both end in
 * messageStyleButtonClicked, which locks the bar and hands the text to its owner. The text stays
 * in the field, and the bar stays locked until the owner calls sendEnded.
 */
#include "ZVMessageInputView.h"

#include <kit/device/Device.h>
#include <kit/text/TextCut.h>

ZVMessageTextView::ZVMessageTextView(QObject *parent)
    : GrowingField({.name = u"feedback field"_s,
                    .pixelSize = 16,
                    .leftInset = 8,
                    .lineWidth = 251,
                    .heights = {.least = ZVMessageInputView::textViewLineHeight,
                                .most = ZVMessageInputView::maxHeight,
                                .padding = 16}},
                   parent)
{
}

int ZVMessageTextView::maxCharactersPerLine() { return Device::values().isPhone ? 33 : 109; }

int ZVMessageTextView::numberOfLinesForMessage(const QString &text)
{
    // A full line already counts as one more: on a phone 32 characters give 1, 33 give 2, and an
    // empty text gives 1.
    return int(text.size() / maxCharactersPerLine()) + 1;
}

void ZVMessageTextView::setPlaceHolder(const QString &placeHolder)
{
    const int most = maxCharactersPerLine();
    // On a phone a text of more than 33 characters is cut to 25 before the dots are added.
    setPlaceholder(placeHolder.size() > most ? TextCut::left(placeHolder, most - 8).trimmed() + u"..."_s
                                             : placeHolder);
}

ZVMessageInputView::ZVMessageInputView(QObject *parent) : QObject(parent), m_field(this)
{
    m_field.setPlaceHolder(u"发送新反馈"_s);
    connect(&m_field, &GrowingField::sendWanted, this, &ZVMessageInputView::messageStyleButtonClicked);
}

void ZVMessageInputView::messageStyleButtonClicked()
{
    if (m_sending) return;
    // Text still being composed is committed first, or it would be missing from text() below.
    m_field.commitComposition();
    // Must precede the signal: for an empty text the owner calls sendEnded from within it, and
    // locking afterwards would leave the bar locked.
    setSending(true);
    Q_EMIT didSendTextAction(m_field.text());
}

void ZVMessageInputView::setSending(bool sending)
{
    if (std::exchange(m_sending, sending) != sending) Q_EMIT sendingChanged();
}
