#pragma once

#include "PayBaseWebViewController.h"

// Where the payer chooses security questions, which guard the trade password.
class SetPayPasswordQuestionViewController : public PayBaseWebViewController
{
    Q_OBJECT
public:
    // `leave` takes the reader back from here, whether questions were chosen or not.
    SetPayPasswordQuestionViewController(const QColor &color, std::function<void()> leave);
};
