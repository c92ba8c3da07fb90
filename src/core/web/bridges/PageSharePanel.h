#pragma once

#include <QJsonObject>
#include <QPointer>
#include <core/doors/SharingDoors.h>
#include <core/state/PresentUser.h>
#include <memory>
#include <optional>

class WebScreen;

// The share box of a web screen, and the ways from a chosen target to the other app. While one share is being
// prepared, further choices are dropped; another user ends it. The screen keeps it as a member.
class PageSharePanel : public QObject
{
public:
    PageSharePanel(WebScreen *screen, SharingDoors::Chosen chosen);

    void show();
    // With the link to the rules of sharing goods, whose page has the screen's colour.
    void showWithRules(const QString &rulesAddress);
    void close();

    // What the page says about itself, as PageShare reads it.
    void readFacts(std::function<void(const std::optional<QJsonObject> &)> then);
    // Through the short link, with the picture at that address. One that cannot be had is left out.
    void share(const AppShareObject &record, const QString &picture, int tag);
    // Straight to the target. Those that take no link of their own get it behind the words, and the icon.
    void shareEnvelope(const AppShareObject &envelope, ShareType type);
    void postToSquare(const QVariantMap &entries);

private:
    ShareBox *box();
    // For what the share waits for.
    QObject *beginPreparing();
    void withIcon(AppShareObject record, const QString &picture,
                  std::function<void(const AppShareObject &)> then);

    WebScreen *m_screen;
    SharingDoors::Chosen m_chosen;
    QPointer<ShareBox> m_box;
    std::unique_ptr<PresentUser> m_preparing;
};
