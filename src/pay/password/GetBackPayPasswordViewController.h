#pragma once

#include <core/web/screen/WebScreen.h>

// Where the payer answers the security questions and then chooses a new trade password. It pops itself.
class GetBackPayPasswordViewController : public WebScreen
{
    Q_OBJECT
public:
    explicit GetBackPayPasswordViewController(const QColor &color);
};
