#pragma once

#include "InvitationPage.h"

#include <optional>

struct BSAPIResponse;

// Recommends the app from the compact form of 我的: one short link serves all targets, and the long address
// where that cannot be had. What is shared is also posted to the square.
class ShareAppViewController : public InvitationPage
{
    Q_OBJECT
public:
    ShareAppViewController();

protected:
    void viewDidLoad() override;
    void shareButtonClick(const ShareTarget &target) override;

private:
    struct Offer
    {
        QString content;
        QString longUrl;
    };

    void GetAppShareContentInfosCallback(const BSAPIResponse &response);
    void shareWithShortUrl(ShareType type, const QString &link);
    AppShareObject recordFor(ShareType type, const QString &link) const;

    std::optional<Offer> m_offer; // none until the platform has answered
    QString m_shortUrl;
};
