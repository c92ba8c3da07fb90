#pragma once

#include <core/shopping/GoodsSharing.h>
#include <core/shopping/ShopBridge.h>
#include <core/web/screen/WebScreen.h>

// The page of a shop to which an article leads.
class ZVTWLinkContentViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit ZVTWLinkContentViewController(const QString &linkUrlString);

    // With the user behind it when somebody is logged in, and the address is the platform's.
    QString linkUrlString() const;
    void refreshLoading() { retry(); }
    NavPart *shareBtn() const { return m_sharing.shareBtn(); }

protected:
    void viewWillDisappear() override { m_bridge.ignoreLogins(); }

private:
    ShopBridge::Manner manner();
    CustomNav *makeBar();
    QList<BackRule> backRules();

    const QString m_linkUrlString;
    ShopBridge m_bridge;
    GoodsSharing m_sharing;
};
