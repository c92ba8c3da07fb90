#pragma once

#include <core/state/UserControl.h>
#include <core/web/CertificationPage.h>

// The certification page of the settings: in the theme's colour, and it ends above its bar.
class RealNameAuthViewController : public CertificationPage
{
    Q_OBJECT
public:
    explicit RealNameAuthViewController(const QString &soruceURL)
        : CertificationPage(soruceURL, UserControl::themeColor())
    {
        constexpr double barHeight = 44;
        setBottomRoom(barHeight);
    }
};
