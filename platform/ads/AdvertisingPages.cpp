/*
 * Draws the posters of offers and builds the pages to which they lead: a firm's own page and the
 * red envelope pages. Posters and firm pages find their offer by the key in the path and answer
 * 404 without one. The two envelope pages always use the offer with the key "envelope", which the
 * content therefore has to contain, and differ in title, text and login button.
 */
#include "platform/ads/EnvelopePage.h"
#include "platform/ads/Offers.h"
#include "platform/coins/Ledger.h"
#include "platform/painters/Pictures.h"
#include "platform/server/Theme.h"

#include <QPainter>

namespace platform {

namespace {

// Takes the last part of the path up to its first dot, so "/poster/tea.jpg" and "/offer/tea" both
// look for "tea". The result is null for an unknown key.
const Offer *offerInPath(const Call &call)
{
    return call.the<Offers>().withKey(call.request.path.section('/', -1).section('.', 0, 0));
}

void letter(QPainter &painter, const QString &text, int size, const QRect &line, bool bold)
{
    QFont font(u"WenQuanYi Micro Hei"_s);
    font.setPixelSize(size);
    font.setBold(bold);
    font.setLetterSpacing(QFont::AbsoluteSpacing, size / 8.0);
    font.setStyleStrategy(QFont::NoSubpixelAntialias);
    painter.setFont(font);
    painter.setPen(QColor(0, 0, 0, 110));
    // The dark copy is drawn first and slightly lower, so that the white text lies over its own
    // shadow. At size 76 the shift is 76 / 20 + 1 = 4 pixels.
    painter.drawText(line.translated(0, size / 20 + 1), Qt::AlignCenter, text);
    painter.setPen(Qt::white);
    painter.drawText(line, Qt::AlignCenter, text);
}

// The offer's scene with its name. Only the launch shows no words beside the picture: that one has them all.
Reply poster(const Call &call)
{
    const Offer *offer = offerInPath(call);
    if (!offer) return Reply::error(404, "没有这个广告");
    QImage picture = Pictures::paint(offer->scene, offer->pictureSize());
    QPainter painter(&picture);
    // A light veil over the scene, drawn before the words so that it dims only the picture and
    // white letters stand out.
    painter.fillRect(picture.rect(), QColor(0, 0, 0, 40));
    if (offer->place == 0) {
        letter(painter, offer->name, 76, {0, 150, picture.width(), 110}, true);
        letter(painter, offer->content, 34, {0, 270, picture.width(), 60}, false);
    } else {
        letter(painter, offer->name, 52, picture.rect(), true);
    }
    // The painter has to let go of the picture before it is encoded.
    painter.end();
    return {200, Pictures::encoded(picture, "jpg"), "image/jpeg"};
}

Reply firmPage(const Call &call)
{
    const Offer *offer = offerInPath(call);
    if (!offer || offer->page.isEmpty()) return Reply::error(404, "没有这个广告");
    return plainPage(
        offer->name,
        uR"(<img class="picture" src="%1"><p><b>%2</b></p><p>%3</p><p>%4</p>)"_s.arg(
            call.world.picture(offer->scene, 640, 420), offer->content, offer->page, offer->offer));
}

// Whatever it shows, it shares the offer.
Reply offeredEnvelope(const Call &call, const QString &title, const QString &body, bool offersLogin)
{
    const Offer &offer = *call.the<Offers>().withKey("envelope");
    return envelopePage(
        call, {title, body, offersLogin, offer.content, offer.scene, offer.pageAddress(call.world)});
}

Reply redEnvelope(const Call &call)
{
    const Offer &offer = *call.the<Offers>().withKey("envelope");
    return offeredEnvelope(call, offer.name + "的红包", "<p>" + offer.page + "</p>", true);
}

Reply wallet(const Call &call)
{
    const QString words =
        u"<p>你收到了一个红包</p><p>现有 <b>%1</b> 金币</p>"_s.arg(call.the<Ledger>().balance(call.userId));
    // The login button appears only if the request says "true" here, in exactly this spelling.
    return offeredEnvelope(call, "我的红包", words, call.text("isannon") == "true");
}

const Registration advertisingPages("ads", [](Theme &theme) {
    theme.onOpen("wqv:poster/*", poster);
    theme.onOpen("partner:offer/*", firmPage);
    theme.onOpen("wqv:/RedPaper/Index", redEnvelope);
    theme.onOpen("wqv:/Wallet/RemindWallet", wallet);
});

} // namespace

} // namespace platform
