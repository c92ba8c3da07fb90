/*
 * Shows a sheet of share targets over a game's screen and sends what the screen offers to the
 * chosen target. A choice closes the sheet first, then asks the offer for a fresh record, so the
 * share carries the state at the moment of the choice. A picture's web address is turned into
 * bytes before sending, and until they come a flag turns further choices away.
 */
#include "GameShare.h"

#include <core/doors/SharingDoors.h>
#include <core/sharing/ShareIcon.h>
#include <kit/device/Device.h>
#include <kit/network/WebAddress.h>

namespace {

constexpr double barHeight = 64, sheetHeight = 290.5;

} // namespace

GameShare::GameShare(ViewController *screen, Offer offer, double bottomRoom)
    : m_screen(screen), m_offer(std::move(offer)), m_bottomRoom(bottomRoom)
{
}

void GameShare::clickToShare()
{
    // One sheet at a time: while the ground stands, another click adds nothing.
    if (m_ground) return;
    const QSizeF screen = Device::values().screen;
    const QRectF page(0, barHeight, screen.width(), screen.height() - barHeight - m_bottomRoom);
    m_ground = new TapArea(u"beside the sheet"_s, page, [this] { shareAppCancelClick(); });
    ViewController *sheet = SharingDoors::open().shareSheet(
        [this](int tag) { shareAppConfirmClickWithTag(tag); }, [this] { shareAppCancelClick(); });
    // The frame is measured from the ground, not from the screen. With a screen 800 high and no
    // bottom room the ground is 736 high, and the sheet begins at 445.5 within it.
    sheet->setFrame({0, page.height() - sheetHeight, page.width(), sheetHeight});
    m_ground->addChild(sheet);
    m_screen->addChild(m_ground);
}

void GameShare::shareAppCancelClick()
{
    // The pointer is emptied before the removal, so a second cancel finds nothing to remove.
    if (TapArea *ground = std::exchange(m_ground, nullptr)) m_screen->removeChild(ground);
}

void GameShare::shareAppConfirmClickWithTag(int tag)
{
    shareAppCancelClick();
    shareTextWithShareType(ShareTargets::withTag(tag).type);
}

void GameShare::shareTextWithShareType(ShareType type)
{
    const bool isQQ = type == ShareType::QQ || type == ShareType::Qzone;
    if (m_isPreparing || (isQQ && !isHaveLegalAppkeyWithShareType(type))) return;
    const auto send = [this, type](const AppShareObject &record) {
        SharingDoors::open().shareTo(type, record, m_screen);
    };
    AppShareObject record = m_offer();
    // The address leaves the record here; a loaded picture travels as shareIconData instead.
    const QString picture = std::exchange(record.shareIcon, {});
    if (type == ShareType::TextMessage) return send({.shareContent = record.shareContent});
    if (!WebAddress::isWeb(QUrl(picture))) return send(record);
    m_isPreparing = true;
    ShareIcon{picture}.load(this, [this, send, record](const QByteArray &png) mutable {
        m_isPreparing = false;
        record.shareIconData = png;
        send(record);
    });
}
