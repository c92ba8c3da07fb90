#include "DeterminingPaymentController.h"

#include "CoinPayment.h"
#include "PayRequestViewController.h"

#include <core/widgets/bar/WayBack.h>
#include <core/widgets/notices/HeldSign.h>
#include <kit/dialogs/Alert.h>

namespace {

FieldStyle remarkStyle()
{
    return {.name = u"remark"_s,
            .pixelSize = 15,
            .lineWidth = 246,
            .heights = FieldHeights::ofLines(1, 6, 15, 10),
            .returnKey = FieldStyle::Return::BreaksLine};
}

void say(const QString &why) { Alert::show({}, why, {u"确定"_s}); }

} // namespace

DeterminingPaymentController::DeterminingPaymentController(SharedPayment payment, const QString &passWord)
    : FormScreen(u"News/Pay/DeterminingPaymentView.qml"_s, u"金币收银台"_s), m_payment(std::move(payment)),
      m_passWord(passWord), m_remarks(remarkStyle())
{
    nav()->setColor(m_payment->color);
    m_remarks.setText(m_payment->strToPayNum(u"deteString"_s));
    connect(&m_offlineNotice, &ClockTimer::fired, this, [] { say(CoinPayment::requestFailed()); });
}

void DeterminingPaymentController::backBtnClicked()
{
    if (!m_pays) popIfTopmost(this);
}

void DeterminingPaymentController::goToPayment()
{
    if (m_pays || !isOnTop()) return;
    m_offlineNotice.stop();
    if (!LibraryHuds::isConnectionAvailable(this)) return m_offlineNotice.start(LibraryHuds::offlineTime);
    m_pays = true;
    m_remarks.resignFirstResponder();
    const CoinPayment trade{m_payment, m_remarks.text(), m_passWord};
    trade.send(this, [this, sign = waitingSign(this, u"请稍候，加载中..."_s, true)](const auto &result) {
        m_pays = false;
        if (!isOnTop()) return m_payment->tellHost(); // it is sliding away
        if (!result.contains(u"isPaySuccess"_s)) return say(result[u"message"_s].toString());
        navigationController()->push(new PayRequestViewController(m_payment, result));
    });
}
