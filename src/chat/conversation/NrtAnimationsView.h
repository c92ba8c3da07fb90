#pragma once

#include <QPointer>
#include <kit/dialogs/Hud.h>

// The coins for having read an advertisement: "+2" near the foot of the window, for two seconds.
class NrtAnimationsView
{
public:
    static NrtAnimationsView &sharNrtAnimationsView();

    // Takes the place of one that still shows.
    static void showInfo(qint64 coins);
    void remove();

private:
    QPointer<Hud> m_shown;
};
