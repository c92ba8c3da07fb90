/*
 * Sums up the withdrawal handed over by the form, then asks the service whether the user has a
 * trade password before going on. The reply picks the next screen: the one that takes the
 * password, or the one that sets a first one. Both steps act only while this screen is on top.
 */
#include "CashOutViewController.h"

#include "EntePasswordViewController.h"

#include <core/doors/PaymentDoors.h>
#include <core/widgets/notices/LibraryHuds.h>
#include <kit/screens/NavigationController.h>

namespace {

constexpr int longestBankName = 12;

// A name of 12 characters stays whole; one of 13 keeps its first 12 and gains three dots.
QString shortened(const QString &bank)
{
    return bank.size() > longestBankName ? bank.left(longestBankName) + u"..."_s : bank;
}

} // namespace

CashOutViewController::CashOutViewController(const GMInitParameters &parameters, const Withdrawal &withdrawal)
    : CashOutScreen(u"CashOutView.qml"_s, u"提现"_s, parameters, QColor(Qt::green).darker(150)),
      m_withdrawal(withdrawal)
{
}

QList<CashOutRow> CashOutViewController::withdrawalRows() const
{
    return {{u"提现金额:"_s, QString::number(m_withdrawal.gold / Money::coinsPerYuan)},
            {u"提现金币数:"_s, QString::number(m_withdrawal.gold)},
            {u"提款人:"_s, m_withdrawal.drawer},
            {u"联系电话:"_s, m_withdrawal.phoneNumber}};
}

QList<CashOutRow> CashOutViewController::accountRows() const
{
    return {{u"您的银行卡:"_s, shortened(m_withdrawal.account.bank)},
            {u"卡号:"_s, m_withdrawal.account.cardNumber}};
}

void CashOutViewController::nextToWithDrawals()
{
    if (isOnTop())
        ask(call(u"HasPasswordURL"_s, uR"({"ownerId":"%@",})"_s, {userId()}), loadingSign(this),
            [this](const LibraryReply &reply) { passwordKnown(reply); });
}

void CashOutViewController::passwordKnown(const LibraryReply &reply)
{
    if (!isOnTop()) return; // left meanwhile
    // A reply without a code says nothing about the password, so it must not lead to the screen
    // that sets one.
    if (!reply.code()) return LibraryHuds::sayFailed(this);
    navigationController()->push(
        reply.hasCodeZero() ? new EntePasswordViewController(gmInitParameters(), m_withdrawal)
                            : PaymentDoors::open().firstTradePassword(nav()->color(), buttonColor()));
}
