#pragma once

#include <core/web/screen/WebScreen.h>

// Where the payer chooses security questions, which guard the trade password.
class SetPayPasswordQuestionViewController : public WebScreen
{
    Q_OBJECT
public:
    // `leave` takes the reader back from here, whether questions were set or not.
    SetPayPasswordQuestionViewController(const QColor &color, std::function<void()> leave);
};
