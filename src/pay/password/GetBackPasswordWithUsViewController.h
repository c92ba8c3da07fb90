#pragma once

#include <QColor>
#include <QPointer>
#include <kit/screens/ViewController.h>

// Tells the payer that the customer service resets a forgotten trade password.
class GetBackPasswordWithUsViewController : public ViewController
{
    Q_OBJECT
public:
    // Its buttons lead back to the given screen; without one, or when that is gone, to the one below.
    explicit GetBackPasswordWithUsViewController(const QColor &color, ViewController *backTo = nullptr);
};
