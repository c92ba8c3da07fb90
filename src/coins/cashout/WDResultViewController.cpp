/*
 * Shows how a withdrawal ended, from the outcome and message given to the constructor. Title,
 * glyph and texts are each chosen by the outcome, with Unknown as the case left over.
 */
#include "WDResultViewController.h"

#include <core/state/Notifications.h>

namespace {

QString titleOf(WDResultViewController::Outcome outcome)
{
    using enum WDResultViewController::Outcome;
    return outcome == Submitted ? u"提现成功"_s : outcome == Failed ? u"提现失败"_s : u"未收到结果"_s;
}

} // namespace

WDResultViewController::WDResultViewController(const GMInitParameters &parameters, Outcome outcome,
                                               const QString &failureMessage)
    : CashOutScreen(u"WDResultView.qml"_s, titleOf(outcome), parameters), m_outcome(outcome),
      m_failureMessage(failureMessage)
{
}

QString WDResultViewController::glyph() const
{
    return isSuccess() ? u"check_circle"_s : m_outcome == Outcome::Failed ? u"cancel"_s : u"help"_s;
}

// Success is worded more carefully than in the title: the request is in, but the money is still to
// come.
QString WDResultViewController::headline() const { return isSuccess() ? u"提现申请已提交"_s : title(); }

QString WDResultViewController::information() const
{
    if (isSuccess()) return u"这笔金币已冻结，稍后转入您的账户。"_s;
    return m_outcome == Outcome::Failed ? m_failureMessage : u"请先查看收支记录，勿重复提现"_s;
}

void WDResultViewController::backBtnClicked()
{
    // This way out passes by the account list's own back button, which would otherwise bring the
    // menu back.
    NotificationCenter::instance().post(Notifications::showMenu);
    leaveCashOut();
}
