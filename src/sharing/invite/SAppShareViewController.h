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
    explicit SAppShareViewController(const QColor &navColor);

protected:
    void viewDidLoad() override;
    void shareButtonClick(const ShareTarget &target) override;

private:
    void askForContent();
    void beginAnewForAnotherUser();
    void shareAppToSquare();
    void shareWithLink(ShareType type, const QString &link);
    QString told(const QString &key) const;
    ShareLinks::Subject subject() const;

    QJsonObject m_reply;
    QString m_sharedLink; // the latest, which the next one leads to
    ShareLinks m_links{ShareLinks::Memory::ByTarget};
    QString m_sharer; // the links name who shares
};
