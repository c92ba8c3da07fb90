#pragma once

#include "TapArea.h"

#include <core/sharing/AppShareObject.h>
#include <core/sharing/ShareTargets.h>

// The plain sheet of targets over a game's page, and the way from a chosen target to the other app. A tap
// beside the sheet closes it. The screen keeps it as a member.
class GameShare : public QObject
{
public:
    // What a share carries now; its picture stands there as an address.
    using Offer = std::function<AppShareObject()>;

    // At the bottom of the screen there is this much room for the main menu.
    GameShare(ViewController *screen, Offer offer, double bottomRoom = 0);

    void clickToShare();
    void shareAppCancelClick();
    void shareAppConfirmClickWithTag(int tag);
    // Once to each target; to QQ only when the app has its key.
    void shareTextWithShareType(ShareType type);
    static bool isHaveLegalAppkeyWithShareType(ShareType type)
    {
        return ShareTargets::isHaveLegalAppkey(type);
    }

private:
    ViewController *m_screen;
    Offer m_offer;
    double m_bottomRoom;
    QPointer<TapArea> m_ground; // carries the sheet
    bool m_isPreparing = false; // while a picture is on its way further choices are dropped
};
