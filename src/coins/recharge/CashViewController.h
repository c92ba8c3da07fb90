#pragma once

#include "../GMInitParameters.h"

#include <core/web/screen/WebScreen.h>

// Where coins are bought.
class CashViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit CashViewController(const GMInitParameters &parameters);
};
