#include "LandingSharing.h"

#include "ZVAdvertisementDetailsViewController.h"

#include <core/service/NetEngine.h>
#include <core/widgets/Pictures.h>
#include <session/LoginAndRegister.h>

LandingSharing::LandingSharing(ZVAdvertisementDetailsViewController *screen)
    : m_screen(screen), m_watcher(screen->page(), this),
      m_panel(screen, [this](int tag) { shareBtnClickedWithTag(tag); })
{
    connect(screen->page(), &WebPage::pagesForgotten, this, [this] {
        m_shopPage.reset();
        m_screen->shareBtn()->setHidden(true);
        m_panel.close();
    });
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
    m_panel.readFacts([page = *m_shopPage, then = std::move(then)](const auto &facts) {
        then(SharedGoods::of(page, facts, ShopAddresses::inEnvironment()));
    });
}

void LandingSharing::shareBtnClick()
{
    readGoods([this](const Goods &goods) {
        if (goods) onCommodityDoShare(goods->wholeRecord());
    });
}

void LandingSharing::onCommodityDoShare(const AppShareObject &record)
{
    m_shareObject = record;
    m_panel.showWithRules(ShopAddresses::inEnvironment().shareRules());
}

void LandingSharing::onCommodityDoShareDown() { m_panel.close(); }

void LandingSharing::shareBtnClickedWithTag(int tag)
{
    if (!APIRequest::isReachable()) return m_screen->showMessage(u"网络连接失败啦!请连接网络"_s);
    readGoods([this, tag](const Goods &goods) {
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
    m_panel.postToSquare(post);
}

void LandingSharing::shareTextWithShareType(const ShareTarget &target, const Goods &goods)
{
    if (m_shareObject.shareTopic == u"红包分享") return m_panel.shareEnvelope(m_shareObject, target.type);
    if (!goods) return;
    AppShareObject record = goods->recordFor(target.type);
    if (goods->kind == ShopPage::Wall && target.type != ShareType::TextMessage)
        record.shareIconData = Pictures::png(u"icon-57"_s);
    m_panel.share(record, goods->picture, target.tag);
}
