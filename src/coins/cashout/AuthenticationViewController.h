#pragma once

#include <core/web/screen/WebScreen.h>

// The page on which people prove who they are before they cash out.
class AuthenticationViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit AuthenticationViewController(const QString &address);
};
