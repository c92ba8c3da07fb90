#pragma once

#include "../GMInitParameters.h"

#include <kit/screens/ViewController.h>

// The accounts to which coins can be cashed out.
class SelectBankViewController : public ViewController
{
    Q_OBJECT
public:
    explicit SelectBankViewController(const GMInitParameters &parameters);
};
