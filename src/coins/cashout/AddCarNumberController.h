#pragma once

#include "../GMInitParameters.h"

#include <kit/screens/ViewController.h>

// The form that binds a bank card.
class AddCarNumberController : public ViewController
{
    Q_OBJECT
public:
    explicit AddCarNumberController(const GMInitParameters &parameters);
};
