#pragma once

#include <core/web/screen/WebScreen.h>

// The platform's page on which people prove who they are, with a bar of its own at the bottom.
class ZVRealNameAuthViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit ZVRealNameAuthViewController(const QString &soruceURL);

    // The certification page of a user.
    static QString addressFor(const QString &userId);
};
