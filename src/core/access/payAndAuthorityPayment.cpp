// The dialogue in which an item is paid for, from its price to the trade's result.
#include "PaymentCalls.h"
#include "ReadingCalls.h"
#include "payAndAuthority.h"

#include <core/doors/CoinDoors.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/device/Device.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/Values.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr int shortestPassword = 6;
enum TradeCode {
    Paid = 0,
    TooFewCoins = 1,
    NoAccount = 2,
    PayerFrozen = 4,
    PayeeFrozen = 6,
    WrongPassword = 8,
    Deleted = 100
};

QStringList cancelOrConfirm() { return {u"取消"_s, u"确定"_s}; }

bool hasCodeZero(const QJsonObject &reply) { return Values::text(reply[u"Code"]) == u"0"; }

// Nothing for a password that will do.
QString flawOf(const QString &password, const QString &again)
{
    if (password.isEmpty() || again.isEmpty()) return u"密码有误，请重新输入"_s;
    if (password != again) return u"两次密码不一致"_s;
    return password.size() < shortestPassword ? u"密码长度不能小于6位"_s : QString();
}

QString refusalText(std::optional<qint64> code, const ReadingCaller &caller)
{
    if (code == WrongPassword) return u"密码错误，扣除失败"_s;
    if (code == Deleted) return u"文章已删除"_s;
    if (code == PayeeFrozen) return u"收款人金币账户被冻结"_s;
    if (code == PayerFrozen) return u"付款人金币账户被冻结"_s;
    if (code == NoAccount && caller.namesMissingAccount) return u"付款人无金币账户"_s;
    return u"金币扣除异常"_s;
}

void sayPaid()
{
    constexpr int aboveBottom = 70;
    Hud::show({.text = u"扣除成功"_s,
               .fontSize = 16,
               .offsetY = Device::values().screen.height() / 2 - aboveBottom,
               .lifetime = 2'000});
}

} // namespace

void payAndAuthority::askToPay()
{
    const QString price = u"此文章为收费内容，将扣除您%1金币,折合%2元人民币"_s.arg(
        m_right.priceText, Money::yuanText(m_right.price, 3));
    ask(u"提示"_s, price, cancelOrConfirm(), [this](const Alert &) {
        send(PaymentCalls::hasTradePassword(m_userId),
             [this](const QJsonObject &reply) { passwordKnown(hasCodeZero(reply)); });
    });
}

void payAndAuthority::passwordKnown(bool isSet)
{
    if (isSet) return askPassword();
    ask(u"提示"_s, u"还没有支付密码，请设置支付密码"_s, {u"确定"_s},
        [this](const Alert &) { askNewPassword(u"设置密码"_s); });
}

void payAndAuthority::askNewPassword(const QString &title)
{
    ask(title, {}, cancelOrConfirm(),
        [this](const Alert &alert) { setPassword(alert.fieldText(0), alert.fieldText(1)); },
        {{u"新密码"_s, true, {}}, {u"确定密码"_s, true, {}}});
}

void payAndAuthority::setPassword(const QString &password, const QString &again)
{
    if (const QString flaw = flawOf(password, again); !flaw.isEmpty()) return askNewPassword(flaw);
    showSign(Sign::HoldsScreen);
    send(PaymentCalls::setTradePassword(m_userId, password), [this](const QJsonObject &reply) {
        hasCodeZero(reply) ? askPassword() : tell(u"提醒"_s, u"设置失败"_s);
    });
}

void payAndAuthority::askPassword(const QString &message)
{
    const auto typed = [this](const Alert &alert) {
        send(PaymentCalls::payee(NetEngine::appId()),
             [this, password = alert.fieldText(0)](const QJsonObject &payee) {
                 payeWithDic(payee, password);
             });
    };
    ask(u"请输入支付密码"_s, message, cancelOrConfirm(), typed, {{{}, true, {}}});
}

void payAndAuthority::payeWithDic(const QJsonObject &payee, const QString &password)
{
    const QString payeeId = Values::text(payee[u"OwnerId"]);
    if (payeeId.isEmpty()) return tradeRefused(std::nullopt);
    m_stage = Stage::Trading;
    hideSign();
    showSign(Sign::HoldsScreen);
    ReadingCalls::multiPayeeTrade({m_item.newsId, m_userId, payeeId, password, m_right.groupIds}, this,
                                  [this](const BSAPIResponse &response) { ext_payed(response); });
}

void payAndAuthority::ext_payed(const BSAPIResponse &response)
{
    m_stage = Stage::Asking;
    if (m_userId != UserControl::userId()) return end(); // the next reader has not paid
    const LibraryReply reply{int(response.resStatusCode), response.dataResponse};
    if (reply.isExpired()) {
        const QString why = session()->expiredWords();
        return goesOn() ? askPassword(why) : Toasts::displayHudError(why);
    }
    if (!reply.arrived()) return sayOffline();
    if (reply.status != 200 || reply.code() != Paid) return tradeRefused(reply.code());
    end();
    if (m_caller.toastBeforeOpening) sayPaid();
    openPaid();
    if (!m_caller.toastBeforeOpening) sayPaid();
}

void payAndAuthority::tradeRefused(std::optional<qint64> code)
{
    if (code != TooFewCoins) return tell(u"提醒"_s, refusalText(code, m_caller));
    const QString tooFew = u"金币不足，请充值"_s;
    if (!goesOn()) return Toasts::displayHudError(tooFew);
    ask(u"提示"_s, tooFew, cancelOrConfirm(), [this](const Alert &) { recharge(); });
}

void payAndAuthority::recharge()
{
    end();
    switch (m_caller.recharge) {
    case ReadingCaller::Recharge::ThroughPager:
        return NotificationCenter::instance().post(Notifications::rechargeWanted);
    case ReadingCaller::Recharge::ThroughArticle:
        return NotificationCenter::instance().post(Notifications::articleRechargeWanted);
    case ReadingCaller::Recharge::OwnNavigation:
        return m_screen->navigationController()->push(CoinDoors::open().recharge());
    }
}
