#pragma once

#include <QObject>
#include <optional>

class WebPage;

// A page of the shop host that can be shared.
struct ShopPage
{
    enum Kind { Wall = 1, OrderDetail = 2, CommodityDetail = 3 };

    // None for any other page.
    static std::optional<ShopPage> at(const QString &address);
    // Without the parameters that tell who the reader is and whence he came. It always has a "?".
    static QString cleanedAddress(const QString &address);

    Kind kind;
    QString shareURL;
    QString shareTitle = {}; // these two are the wall's
    QString shareContent = {};
};

// A screen with a share button for shop pages.
class ZVGCallBackDelegate
{
public:
    virtual ~ZVGCallBackDelegate() = default;
    virtual void showShareWithWebView(WebPage *, const ShopPage &) {}
    virtual void hiddenShareWithWebView(WebPage *) {}
};

// Tells a screen after each finished load whether the page can be shared, before the screen's own work on
// that load. The screen keeps it as a member.
class ZVGWebViewDelegate : public QObject
{
public:
    ZVGWebViewDelegate(WebPage *page, ZVGCallBackDelegate *zvgCallBackDelegate);
};
