#pragma once

#include "PayBaseWebViewController.h"

// Where the payer answers the security questions and then chooses a new trade password. It pops itself.
class GetBackPayPasswordViewController : public PayBaseWebViewController
{
    Q_OBJECT
public:
    explicit GetBackPayPasswordViewController(const QColor &color);
};

// The same for "my account".
class LoginGetBackPayPass : public LoginPayBaseWebView
{
    Q_OBJECT
public:
    LoginGetBackPayPass();
};
