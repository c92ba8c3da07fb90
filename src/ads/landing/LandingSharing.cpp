#include "LandingSharing.h"

#include "LandingAddresses.h"
#include "ZVAdvertisementDetailsViewController.h"

#include <QBuffer>
#include <QImage>
#include <core/doors/SharingDoors.h>
#include <core/service/NetEngine.h>
#include <core/sharing/ShareKeys.h>
#include <core/web/bridges/PageShare.h>
#include <core/widgets/Pictures.h>
#include <core/widgets/Toasts.h>
#include <kit/Background.h>
#include <kit/look/ImageStore.h>
#include <session/LoginAndRegister.h>

namespace {

// None of what is no picture.
QByteArray asPng(const QByteArray &picture)
{
    QBuffer png;
    return QImage::fromData(picture).save(&png, "PNG") ? png.data() : QByteArray();
}

} // namespace

LandingSharing::LandingSharing(ZVAdvertisementDetailsViewController *screen)
    : m_screen(screen), m_watcher(screen->page(), this)
{
}

void LandingSharing::showShareWithWebView(WebPage *, const ShopPage &page)
{
    m_shopPage = page;
    m_screen->shareBtn()->setHidden(false);
}

void LandingSharing::hiddenShareWithWebView(WebPage *) { m_screen->shareBtn()->setHidden(true); }

void LandingSharing::readGoods(std::function<void(const Goods &)> then)
{
    if (!m_shopPage) return then({});
    PageShare::read(m_screen->page(), this, [page = *m_shopPage, then = std::move(then)](const auto &facts) {
        then(SharedGoods::of(page, facts));
    });
}

void LandingSharing::shareBtnClick()
{
    readGoods([this](const Goods &goods) {
        if (goods) onCommodityDoShare(goods->wholeRecord());
    });
}

ShareBox *LandingSharing::popShareBox()
{
    const auto &make = SharingDoors::open().shareBox;
    if (!m_popShareBox && make)
        m_popShareBox = make(m_screen, [this](int tag) { shareBtnClickedWithTag(tag); });
    return m_popShareBox;
}

void LandingSharing::onCommodityDoShare(const AppShareObject &record)
{
    m_shareObject = record;
    ShareBox *box = popShareBox();
    if (!box) return Doors::sayNotThere();
    box->show();
    box->setNavColor(m_screen->nav()->color());
    box->setTopHyperlink(u"分享有分成规则说明>>"_s, LandingAddresses::shareRules());
    ShareKeys::registerAll();
}

void LandingSharing::onCommodityDoShareDown()
{
    if (ShareBox *box = popShareBox()) box->close();
}

void LandingSharing::shareBtnClickedWithTag(int tag)
{
    if (!APIRequest::isReachable()) return m_screen->showMessage(u"网络连接失败啦!请连接网络"_s);
    if (std::exchange(m_isPreparing, true)) return;
    readGoods([this, tag](const Goods &goods) {
        m_isPreparing = false;
        shareToSquareNew(goods);
        shareTextWithShareType(ShareTargets::withTag(tag), goods);
    });
}

void LandingSharing::shareToSquareNew(const Goods &goods)
{
    if (m_shopPage && !goods) return;
    QVariantMap post = goods
                           ? goods->squarePost()
                           : QVariantMap{{u"shareUrl"_s, u""_s}, {u"content"_s, u""_s}, {u"title"_s, u""_s}};
    post[u"userId"_s] = session()->getUserID();
    post[u"appType"_s] = u"4"_s;
    m_popShareBox->postToSquare(post);
}

void LandingSharing::shareTextWithShareType(const ShareTarget &target, const Goods &goods)
{
    if (m_shareObject.shareTopic == u"红包分享") return shareEnvelope(target.type);
    if (!goods) return;
    const auto share = [this, tag = target.tag](const AppShareObject &record) {
        m_popShareBox->share(record, tag);
    };
    AppShareObject record = goods->recordFor(target.type);
    if (target.type == ShareType::TextMessage) return share(record);
    if (goods->kind == ShopPage::Wall) record.shareIconData = Pictures::png(u"icon-57"_s);
    withIcon(record, goods->picture, share);
}

void LandingSharing::shareEnvelope(ShareType type)
{
    const auto share = [this, type](const AppShareObject &record) {
        Doors::knock(SharingDoors::open().shareTo, type, record, m_screen);
    };
    AppShareObject record = m_shareObject;
    if (type != ShareType::Weibo && type != ShareType::QQ && type != ShareType::Qzone) return share(record);
    record.shareContent += u' ' + record.shareGotoUrl;
    withIcon(record, record.shareIcon, share);
}

// A picture that cannot be had does not stop the share.
void LandingSharing::withIcon(AppShareObject record, const QString &picture,
                              std::function<void(const AppShareObject &)> then)
{
    if (picture.isEmpty()) return then(record);
    m_isPreparing = true;
    Toasts::showHUDText({}, m_screen);
    const auto done = [this, record, then = std::move(then)](const QByteArray &png) {
        m_isPreparing = false;
        Toasts::hideHUDForCustomView(m_screen);
        AppShareObject whole = record;
        whole.shareIconData = png;
        then(whole);
    };
    ImageStore::instance().fetch(picture, this, [this, done](const QByteArray &bytes) {
        inBackground([bytes] { return asPng(bytes); }, this, done);
    });
}
