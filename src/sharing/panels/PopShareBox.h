#pragma once

#include <core/doors/SharingDoors.h>
#include <core/sharing/ShareIcon.h>
#include <optional>
#include <sharing/sending/ShareLinks.h>
#include <sharing/sending/ShareWait.h>

class SShareAppView;

// Shows the panel over its owner, tells the owner which target was picked, and takes the owner's record
// through the link services to the dispatcher. One share at a time: taps meanwhile are ignored.
class PopShareBox : public ShareBox
{
    Q_OBJECT
public:
    PopShareBox(ViewController *owner, SharingDoors::Chosen chosen);

    void show() override;
    void close() override;
    // Lost before the first show.
    void setTopHyperlink(const QString &text, const QString &address) override;
    void setNavColor(const QColor &color) override { m_navColor = color; }
    void setTopHyperlinkWebControllerTitleColor(const QColor &color) { m_titleColor = color; }

    void share(const AppShareObject &record, int tag) override { shareWithIcon(record, {}, tag); }
    // The same for a record whose icon has to be loaded first.
    void shareWithIcon(const AppShareObject &record, const std::optional<ShareIcon> &icon, int tag);
    void postToSquare(const QVariantMap &entries) override;

    // None before the first show.
    SShareAppView *shareAppView() const { return m_shareAppView; }

private:
    void shareAppConfirmClick(int tag);
    void shareThroughLink(const AppShareObject &record, const ShareTarget &target);
    void shareTopHyperlinkClick();

    ViewController *m_owner;
    SharingDoors::Chosen m_chosen;
    SShareAppView *m_shareAppView = nullptr;
    ShareLinks m_links{ShareLinks::Memory::ByAddress};
    ShareWait m_wait;
    QColor m_navColor;
    QColor m_titleColor;
};
