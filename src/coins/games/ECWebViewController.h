#pragma once

#include "../earning/EarnTask.h"

#include <core/web/screen/WebScreen.h>

// The page of one task: a scratch card, a wheel.
class ECWebViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit ECWebViewController(const EarnTask &task);
};
