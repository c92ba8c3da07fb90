/*
 * Sends the withdrawal with the trade password and turns the reply into a message or a result
 * screen. While a call is out, m_isSending drops further taps and makes the screen count as
 * covered. An expired session or a refusal with code 1 leaves the user here to try again; other
 * replies lead on to the result.
 */
#include "EntePasswordViewController.h"

#include "WDResultViewController.h"

#include <core/widgets/notices/LibraryHuds.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Bundle.h>
#include <session/LoginAndRegister.h>

EntePasswordViewController::EntePasswordViewController(const GMInitParameters &parameters,
                                                       const Withdrawal &withdrawal)
    : CashOutScreen(u"EntePasswordView.qml"_s, u"输入密码"_s, parameters), m_withdrawal(withdrawal),
      m_passWord(new FormField(FormField::Password, u"请输入交易密码"_s, this))
{
}

void EntePasswordViewController::GoToWithDraws()
{
    if (m_isSending || !isOnTop()) return;
    m_passWord->text().isEmpty() ? say(u"请输入交易密码"_s) : requestData();
}

void EntePasswordViewController::requestData()
{
    if (!LibraryHuds::isConnectionAvailable(this)) return;
    const QString body =
        uR"({"acntId":"%@","gold":"%@","drawer":"%@","phone":"%@","password":"%@","userId":"%@","appId":"%@","type":0})"_s;
    // These fill the seven %@ of the body in order, from acntId to appId, so both must change
    // together.
    const QStringList values{
        m_withdrawal.account.id,        QString::number(m_withdrawal.gold),      m_withdrawal.drawer,
        m_withdrawal.phoneNumber,       Money::md5HexDigest(m_passWord->text()), userId(),
        Bundle::infoText(Bundle::appId)};
    setSending(true);
    LibraryCall withdrawal = call(u"ApplyWithdrawURL"_s, body, values);
    withdrawal.once = true;
    withdrawal.send(this, [this](const LibraryReply &reply) {
        setSending(false);
        answered(reply);
    });
}

void EntePasswordViewController::setSending(bool isSending)
{
    // Set before the signal, because whoever hears it reads isCovered().
    m_isSending = isSending;
    Q_EMIT coveredChanged();
}

void EntePasswordViewController::answered(const LibraryReply &reply)
{
    constexpr int refusedWithReason = 1;
    if (!navigationController()) return; // its user has left
    // Nothing was done, and the next tap finds a new session.
    if (reply.isExpired()) return say(session()->expiredWords());
    if (reply.code() == refusedWithReason)
        return say(reply.message().isEmpty() ? u"提现失败"_s : reply.message());
    using enum WDResultViewController::Outcome;
    // Code 0 gives Submitted, a code such as 5 gives Failed, and no code at all gives Unknown,
    // since the service may have acted all the same.
    const auto outcome = reply.hasCodeZero() ? Submitted : reply.code() ? Failed : Unknown;
    navigationController()->push(new WDResultViewController(gmInitParameters(), outcome, reply.message()));
}
