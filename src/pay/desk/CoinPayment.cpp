#include "CoinPayment.h"

#include "../OrderUpdate.h"

#include <kit/storage/Bundle.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>
#include <session/LoginAndRegister.h>

QString CoinPayment::body() const
{
    const auto value = [this](const QString &key) { return payment->strToPayNum(key); };
    return JsonText::filled(
        uR"({"payeeId":"%@","gold":"%@","payorComment":"%@","payeeComment":"%@","password":"%@","appId":"%@","outTradeId":"%@","notifyUrl":"%@"})"_s,
        {value(u"payId"_s), value(u"amountMoney"_s).isEmpty() ? u""_s : QString::number(payment->gold()),
         u"付款--"_s + value(u"payorInfoDefault"_s), remark, passWord, Bundle::infoText(Bundle::appId),
         value(u"outTradeId"_s), value(u"notifyUrl"_s)});
}

LibraryCall CoinPayment::orderUpdate() const
{
    const OrderUpdate update{payment->text(u"AppId"_s), payment->text(u"outTradeId"_s),
                             payment->text(u"UserID"_s), OrderUpdate::Payment::Coins};
    return payment->call(u"UpdateCommodityOrderURL"_s, update.body());
}

CoinPayment::Result CoinPayment::result(const LibraryReply &trade, bool isPaid, const QString &message) const
{
    payment->outcome = isPaid;
    return {{u"isPaySuccess"_s, isPaid ? u"0"_s : u"1"_s},
            {u"message"_s, message},
            {u"beneficiary"_s, payment->payee()},
            {u"transactionAmount"_s, QString::number(payment->gold())},
            {u"accountBalance"_s, Values::text(trade.object()[u"Data"])},
            {u"notifyUrl"_s, payment->strToPayNum(u"notifyUrl"_s)}};
}

void CoinPayment::send(ViewController *screen, std::function<void(const Result &)> answer) const
{
    const auto conclude = [trade = *this, screen = QPointer(screen), answer](const Result &end) {
        screen ? answer(end) : trade.payment->tellHost();
    };
    const auto letConfirmAgain = [conclude](const QString &why) { conclude({{u"message"_s, why}}); };
    // The payment is the receiver, and these functions keep it: they are called whatever has gone meanwhile.
    GoldPayment *receiver = payment.get();
    LibraryCall call = payment->call(u"PayByPayeeId"_s, body());
    call.once = true;
    call.send(receiver, [=, trade = *this](const LibraryReply &reply) {
        if (!receiver->goesOn()) return;
        const std::optional<qint64> code = reply.code();
        if (reply.isExpired()) return letConfirmAgain(session()->expiredWords());
        if (!code) return letConfirmAgain(requestFailed());
        if (*code != 0) return conclude(trade.result(reply, false, reply.message()));
        const LibraryCall update = trade.orderUpdate();
        if (!update.withCredential) return conclude(trade.result(reply, false, OrderUpdate::requestFailed()));
        update.send(receiver, [receiver, conclude, trade, reply](const LibraryReply &order) {
            if (!receiver->goesOn()) return;
            const QString failure = OrderUpdate::failureIn(order);
            conclude(trade.result(reply, failure.isNull(), failure.isNull() ? u"交易成功"_s : failure));
        });
    });
}
