#pragma once

#include "LandingPage.h"
#include "LandingSharing.h"

#include <core/shopping/OwnerChat.h>
#include <core/web/bridges/SessionHandOver.h>
#include <core/web/screen/WebScreen.h>
#include <kit/screens/NavigationController.h>

// The landing page: the browser of advertisements, red envelopes and the links of other modules. It follows
// the shop's commands, shares its goods, and reports the click that has led here.
class ZVAdvertisementDetailsViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit ZVAdvertisementDetailsViewController(const Landing &landing);

    const Landing &landing() const { return m_landing; }
    NavPart *shareBtn() const { return nav()->part(CustomNav::Fourth); }
    LandingSharing &sharing() { return m_sharing; }

    // Goes to the list of orders.
    void succeedPay();
    void showMessage(const QString &text);

protected:
    void viewDidLoad() override;

private:
    CustomNav *makeBar();
    void followReader();
    QList<AddressRule> rules();
    QList<BackRule> backRules();
    void askBeforeLeavingPayment();
    void scheduleClickReport();
    void loadFailed(const LoadEnd &end);
    void contactOwner(const QString &appId);
    void ZVLoginViewBackToSuperView();

    Landing m_landing;
    std::function<QString()> m_ownAddress; // of the first page, when it names the reader
    QString m_customer;                    // who is logged in officially, if anybody
    SessionHandOver m_handOver;
    LandingSharing m_sharing;
    OwnerChat m_ownerChat;
    QString m_strUpURL;           // where the main frame was last allowed to go
    QString m_tempURL;            // the page for which a failure was last handled, in small letters
    QString m_appScanDownloadURL; // the last download page
    bool m_isTwo = false;         // a page has come, and the click report is on its way
    bool m_loginIsDeclined = false;
};

// The navigation in which a landing page and the screens that it opens lie over the window.
class ZVADNavgationControllerViewController : public NavigationController
{
public:
    explicit ZVADNavgationControllerViewController(ZVAdvertisementDetailsViewController *page)
        : NavigationController(page), themeColor(page->landing().themeColor)
    {
    }

    const QColor themeColor;
};
