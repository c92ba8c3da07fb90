/*
 * Sets up the chat's emoticon pad and passes a long press on one of its pages on to it. Either
 * notification lets go of the held emoticon.
 */
#include "NobSWEmoticonsPad.h"

#include "NobSWEmoticonsData.h"

void NobSWEmoticonsContainer::onLongPress(const QPointF &point, bool hasEnded)
{
    // The pad counts across its pages: on page 2, with pages 320 wide, an x of 40 becomes 680.
    m_pad.hold(m_pad.placeAt(point + QPointF(m_page * m_pad.frame().width(), 0)));
    // Comes after `hold`, so the last point decides.
    if (hasEnded) m_pad.letGo();
}

NobSWEmoticonsPad::NobSWEmoticonsPad(QObject *parent)
    : EmoticonPad({.tables = {NobSWEmoticonsData::emoticonsData()},
                   .firstKey = {15, 19, 32, 32},
                   .step = {43, 44},
                   .lastPage = PadStyle::LastPage::OnlyFull,
                   .deleteKey = {273, 108, 32, 32},
                   .dotsMiddle = 160,
                   .sendButton = {250, 181, 70, 34},
                   .tips = true},
                  parent)
{
    for (const auto name : {Notifications::resetKeyboard, Notifications::kNobResetKeyboardAppearance})
        NotificationCenter::instance().observe(name, this, [this](const Notification &) { hold(-1); });
}

void NobSWEmoticonsPad::loadViews()
{
    showSet(firstTable);
    controlBar().setDataSource();
}
