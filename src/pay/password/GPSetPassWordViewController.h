#pragma once

#include <QColor>
#include <functional>
#include <kit/screens/ViewController.h>

// Where a payer without a trade password sets the first one.
class GPSetPassWordViewController : public ViewController
{
    Q_OBJECT
public:
    // `goOn` follows when the reader has confirmed that the password is set; the screen stays where it is.
    GPSetPassWordViewController(const QString &userId, const QColor &color, std::function<void()> goOn);
};
