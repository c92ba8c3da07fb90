#pragma once

#include "../GMInitParameters.h"

#include <kit/screens/ViewController.h>

// The months in which the user has earned and spent coins.
class EarnAndExpensesViewController : public ViewController
{
    Q_OBJECT
public:
    explicit EarnAndExpensesViewController(const GMInitParameters &parameters);
};
