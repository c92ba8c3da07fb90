#pragma once

#include "Doors.h"

#include <QColor>
#include <core/records/News.h>
#include <core/sharing/AppShareObject.h>
#include <core/sharing/ShareTargets.h>

enum class SharedKind { Article, PhotoSet };

// The panel from which a reader picks a target, and what follows the choice. It belongs to the screen that it
// was made for.
class ShareBox : public QObject
{
    Q_OBJECT
public:
    using QObject::QObject;
    // Slides up from the bottom of its screen, and down again.
    virtual void show() = 0;
    virtual void close() = 0;
    // A link above the targets, which opens a page of its own with a bar in this colour.
    virtual void setTopHyperlink(const QString &text, const QString &address) = 0;
    virtual void setNavColor(const QColor &color) = 0;
    // Has the record's link shortened and sends it to the target of the tag.
    virtual void share(const AppShareObject &record, int tag) = 0;
    // The entries are those of NetEngine::shareToZVSquare. Nobody is told what became of it.
    virtual void postToSquare(const QVariantMap &entries) = 0;

Q_SIGNALS:
    // The page of the top link is being closed.
    void topLinkLeft();
};

// Sharing with other apps. Tags and types are those of ShareTargets.
struct SharingDoors : DoorsOf<SharingDoors>
{
    using Chosen = std::function<void(int tag)>;

    // At the start of the app.
    Door<void(const QString &weixinKey, const QString &weiboKey)> registerShareKeys;
    // Shows the panel over the screen and shares the item with the target that the reader picks.
    Door<void(const News &, SharedKind, ViewController *over)> share;
    // A panel, not shown yet, for a screen that builds its own records.
    Door<ShareBox *(ViewController *owner, Chosen)> shareBox;
    // The plain sheet, which only reports the choice. Its caller lays it over a screen and takes it away.
    Door<ViewController *(Chosen, std::function<void()> cancelled)> shareSheet;
    // Sends the record as it is; an alert tells the outcome.
    Door<void(ShareType, const AppShareObject &, ViewController *over)> shareTo;
    // The page that recommends the app itself, and its compact form.
    Door<ViewController *()> shareAppPage;
    Door<ViewController *()> compactShareAppPage;
};
