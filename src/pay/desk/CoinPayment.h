#pragma once

#include "../GoldPayment.h"

// One attempt to pay with coins: the payment itself and, once it is booked, the order update. It goes on when
// the screens have gone, but never for another user.
struct CoinPayment
{
    // How it has ended, as the result screen shows it: "isPaySuccess" ("0" paid, "1" failed), "message",
    // "beneficiary", "transactionAmount", "accountBalance", "notifyUrl". While nothing is known to have been
    // paid, it has a "message" alone, and the payer may confirm again.
    using Result = QVariantMap;

    // A screen that has gone is told nothing; then the host hears the outcome.
    void send(ViewController *screen, std::function<void(const Result &)> answer) const;
    static QString requestFailed() { return u"请求失败，请稍后再试"_s; }

    SharedPayment payment;
    QString remark;
    QString passWord; // as it travels

private:
    QString body() const;
    LibraryCall orderUpdate() const;
    Result result(const LibraryReply &trade, bool isPaid, const QString &message) const;
};
