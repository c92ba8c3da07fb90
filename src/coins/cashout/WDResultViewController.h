#pragma once

#include "CashOutScreen.h"

// How a withdrawal has ended. Its way back leads to the coins' home.
class WDResultViewController : public CashOutScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(bool success MEMBER m_isSuccess CONSTANT)
    Q_PROPERTY(QString failureMessage MEMBER m_failureMessage CONSTANT)
public:
    WDResultViewController(const GMInitParameters &parameters, bool isSuccess, const QString &failureMessage);

protected:
    void backBtnClicked() override;

private:
    bool m_isSuccess;
    QString m_failureMessage;
};
