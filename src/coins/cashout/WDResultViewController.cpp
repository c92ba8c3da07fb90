#include "WDResultViewController.h"

#include <core/state/Notifications.h>

WDResultViewController::WDResultViewController(const GMInitParameters &parameters, bool isSuccess,
                                               const QString &failureMessage)
    : CashOutScreen(u"WDResultView.qml"_s, isSuccess ? u"提现成功"_s : u"提现失败"_s, parameters),
      m_isSuccess(isSuccess), m_failureMessage(failureMessage)
{
}

void WDResultViewController::backBtnClicked()
{
    NotificationCenter::instance().post(Notifications::showMenu);
    leaveCashOut();
}
