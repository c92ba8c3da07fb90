#pragma once

#include "InvitationPage.h"

#include <QJsonObject>
#include <sharing/sending/ShareLinks.h>

// Recommends the app with the title, text and address that the platform has for it. Each tap on a target also
// posts the app to the square.
class SAppShareViewController : public InvitationPage
{
    Q_OBJECT
public:
    // The sharer is who stands above the posts in the square (SquareShare::sharer).
    SAppShareViewController(const QVariantMap &sharer, const QColor &navColor);

protected:
    void viewDidLoad() override;
    void shareButtonClick(const ShareTarget &target) override;

private:
    void askForContent();
    void shareAppToSquare();
    void shareWithLink(ShareType type, const QString &link);
    QString told(const QString &key) const;
    ShareLinks::Subject subject() const;

    QVariantMap m_sharer;
    QJsonObject m_reply; // its address is replaced by each link that was shared
    ShareLinks m_links{ShareLinks::Memory::ByTarget};
};
