#pragma once

#include <core/web/screen/WebScreen.h>

// The page from which a game has the reader load another app.
class JoinLotteryViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit JoinLotteryViewController(const QString &urlString);

    // Over the window; only web addresses, and none that would give the session away.
    static void present(const QString &urlString);
};
