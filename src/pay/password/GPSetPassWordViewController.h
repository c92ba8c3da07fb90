#pragma once

#include "TradePasswordForm.h"

// Where a payer without a trade password sets the first one.
class GPSetPassWordViewController : public TradePasswordForm
{
    Q_OBJECT
public:
    // `goOn` follows when the reader has confirmed that the password is set; the screen stays where it is.
    GPSetPassWordViewController(const QString &userId, const QColor &color, std::function<void()> goOn);

private:
    void finished() override { m_goOn(); }

    std::function<void()> m_goOn;
};

// The same for somebody who cashes out. It pops itself afterwards.
class SetPasswordController : public TradePasswordForm
{
    Q_OBJECT
public:
    SetPasswordController(const QColor &color, const QColor &buttonColor);

private:
    void backBtnClicked() override;
};
