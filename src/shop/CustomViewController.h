#pragma once

#include <core/doors/Doors.h>
#include <core/shopping/GoodsSharing.h>
#include <core/shopping/ShopBridge.h>
#include <core/web/screen/WebScreen.h>

// A whole shop, as a tab or as an entry of the menu opens it.
class CustomViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit CustomViewController(const QString &titleName);

    // For a tab, which ends above the tab bar.
    void loadWebViewWithUrl(const QString &url);
    // For an entry of the menu. It says so when there is no network.
    void loadWebViewWithUrl(const QString &url, MenuLevel level);

    QString originUrlString() const { return m_originUrlString; }
    NavPart *shareBtn() const { return m_sharing.shareBtn(); }

protected:
    void viewDidDisappear() override { m_bridge.ignoreLogins(); }

private:
    ShopBridge::Manner manner();
    void pageCame(const QString &address);
    bool isLoadedAgain(const LoadEnd &end) const;

    ShopBridge m_bridge;
    GoodsSharing m_sharing;
    QString m_originUrlString;
    MenuLevel m_level = MenuLevel::Bar;
};
