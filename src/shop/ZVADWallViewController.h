/*
 * A web screen whose menu level, fixed at construction, shapes its bar and its way out, while the
 * bridge supplies the addresses that the sharing works with.
 */
#pragma once

#include <core/doors/Doors.h>
#include <core/shopping/GoodsSharing.h>
#include <core/shopping/ShopBridge.h>
#include <core/web/screen/WebScreen.h>

// The wall of promotions, as an entry of the menu opens it.
class ZVADWallViewController : public WebScreen
{
    Q_OBJECT
public:
    ZVADWallViewController(const QString &titleName, MenuLevel level);

    NavPart *shareBtn() const { return m_sharing.shareBtn(); }

private:
    ShopBridge::Manner manner();
    CustomNav *makeBar();
    QList<BackRule> backRules();
    PageRequest home() const;
    AddressTest isHome() const;
    void goHome();
    void stepBackOrClose();
    void showBackBtn(bool atHome);

    const MenuLevel m_level;
    // Must stay above m_sharing: members are built in the order of their declaration, and the
    // sharing's initialiser reads the bridge's addresses.
    ShopBridge m_bridge;
    GoodsSharing m_sharing;
};
