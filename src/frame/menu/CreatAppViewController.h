#pragma once

#include "ZVMenu.h"

#include <core/web/screen/WebScreen.h>

// The platform's pages about creating an app of one's own. Opened from the bar, it shows the bar on its start
// pages only. A load that fails is repeated a few times before it is told.
class CreatAppViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit CreatAppViewController(const ZVMenu &menu);

    static void open(const ZVMenu &menu);

    bool isStartPage(const QString &address) const;

private:
    void showAsStartPage(bool isStart);
    void loadFailed(const LoadEnd &end);
    NavPart *backBtn() const { return nav()->part(CustomNav::Back); }

    QString m_urlStr;
};
