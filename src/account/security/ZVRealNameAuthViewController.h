#pragma once

#include <core/forms/FormScreen.h>
#include <core/web/CertificationPage.h>

// The certification page in the colour of the account screens.
class ZVRealNameAuthViewController : public CertificationPage
{
    Q_OBJECT
public:
    explicit ZVRealNameAuthViewController(const QString &soruceURL)
        : CertificationPage(soruceURL, FormScreen::faceColor())
    {
    }
};
