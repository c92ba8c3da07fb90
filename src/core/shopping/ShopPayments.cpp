/*
 * Takes a page's payment command through its calls to a changed order or an open pay desk. begin()
 * bars further commands, notes the user and counts up m_chain, and answers on the way to a desk
 * pass goesOn(), which drops those of an older count. Coins need the binding check, where the
 * Manner asks for it, then the balance and the payee; an online payment needs the payee alone, and
 * cash on delivery a single update. endChain() frees the way for the next command, while end()
 * also gives up the desk.
 */
#include "ShopPayments.h"

#include <QJsonDocument>
#include <core/access/PaymentCalls.h>
#include <core/doors/AccountDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/sharing/ParamDic.h>
#include <core/state/UserControl.h>
#include <core/web/screen/WebScreen.h>
#include <core/widgets/notices/LibraryHuds.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/OnDisplay.h>
#include <kit/storage/Bundle.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>
#include <session/LoginAndRegister.h>

namespace {

QString systemIsBusy() { return u"系统繁忙,请稍后再试"_s; }

} // namespace

ShopPayments::ShopPayments(WebScreen *screen, Manner manner) : m_screen(screen), m_manner(std::move(manner))
{
    if (m_manner.payeeLookup.isEmpty()) m_manner.payeeLookup = m_manner.addresses.payeeLookup();
    if (m_manner.paymentNotice.isEmpty()) m_manner.paymentNotice = m_manner.addresses.paymentNotice();
    // isPaying() reads this address; a failed load leaves the former one in place.
    connect(screen->page(), &WebPage::loadEnded, this, [this](const LoadEnd &end) {
        if (end.succeeded()) m_shownPage = end.address;
    });
    // This rule only watches: Undecided leaves the verdict to others. A step back or forward in
    // the main frame leaves the page that asked, so its chain ends; other frames do not count.
    screen->page()->addRule(this, [this](const PageNavigation &navigation) {
        if (navigation.mainFrame && navigation.kind == PageNavigation::Kind::BackForward) end();
        return WebPage::Verdict::Undecided;
    });
}

std::optional<QVariantMap> ShopPayments::orderIn(const QString &address)
{
    // "?type=jinbi&data=%7B%22payNumber%22%3A5%7D" gives {"payNumber":5}. With a start of 1 and no
    // end, section() keeps a later "data=" inside the payload.
    const QByteArray payload = address.section(u"data="_s, 1).toUtf8();
    const QJsonDocument document = QJsonDocument::fromJson(QByteArray::fromPercentEncoding(payload));
    if (!document.isObject()) return {};
    QVariantMap order = document.object().toVariantMap();
    // All three must go, because each way to a desk fills in only its own: coins set payee and
    // payId, an online payment sets payeeId.
    for (const QString &key : {u"payee"_s, u"payId"_s, u"payeeId"_s}) order.remove(key);
    return order;
}

void ShopPayments::payOnDelivery(const QString &address)
{
    if (!begin()) return;
    const QHash<QString, QString> values = paramDic(address);
    const QString body =
        JsonText::filled(uR"({"state":"1","orderId":"%@","userId":"%@","appId":"%@","payment":"1"})"_s,
                         {values.value(u"data"_s), m_user->id(), values.value(u"appid"_s)});
    const LibraryCall update{m_manner.addresses.orderUpdate(), body};
    update.send(this, [this, chain = m_chain](const LibraryReply &reply) {
        // Compared here instead of through goesOn(), which would also hold back the signal below.
        // A late answer leaves a newer chain alone but still reports the changed order.
        if (chain == m_chain) reply.isExpired() ? giveUp(session()->expiredWords()) : endChain();
        if (reply.message() == u"Success") Q_EMIT orderedOnDelivery();
    });
}

void ShopPayments::payWithCoins(const QString &address)
{
    if (!begin()) return;
    const std::optional<QVariantMap> order = orderIn(address);
    if (!order) return giveUp(systemIsBusy());
    if (m_manner.waitsForCoins) showWaitingSign();
    // Holds its own copy of the order, since it may run after this method has returned, once the
    // binding check is answered.
    const auto pay = [this, order = *order] {
        askBalance([this, order](const QString &balance) { openCoinDesk(order, balance); });
    };
    m_manner.checksBinding ? judgeMentIsOrNotBindPhone(pay) : pay();
}

void ShopPayments::openCoinDesk(QVariantMap order, const QString &balance)
{
    order[u"UserID"_s] = m_user->id();
    // The amount is the page's payNumber: 5 there becomes an amountMoney of 5.
    order[u"amountMoney"_s] = order.value(u"payNumber"_s);
    order[u"accountBalance"_s] = balance;
    lookUpPayee(order.value(u"AppId"_s), [this, order](const Payee &payee) mutable {
        order[u"payee"_s] = payee.name;
        order[u"payId"_s] = payee.id;
        openDesk(PaymentDoors::open().payWithCoins, order);
    });
}

void ShopPayments::payOnline(const QString &address)
{
    if (!begin()) return;
    const std::optional<QVariantMap> order = orderIn(address);
    if (!order) return giveUp(systemIsBusy());
    showWaitingSign();
    lookUpPayee(order->value(u"storeAppId"_s), [this, order = *order](const Payee &payee) mutable {
        // The payee was found by the shop's storeAppId, whereas the desk's appId is that of this
        // app.
        order[u"appId"_s] = Bundle::infoText(Bundle::appId);
        order[u"payeeId"_s] = payee.id;
        openDesk(PaymentDoors::open().payOnline, order);
    });
}

void ShopPayments::openDesk(const PaymentDoors::Payment &door, QVariantMap order)
{
    // The chain ends before the desk opens, so the desk's result comes through its own callback
    // and does not pass goesOn().
    endChain();
    // Written last, over whatever the page has put under these two keys.
    order[u"HttpAuthHeader"_s] = UserControl::applicationContext();
    order[u"notifyUrl"_s] = m_manner.paymentNotice;
    door(order, m_screen, m_manner.color, [this, order](bool paid) { Q_EMIT ended(order, paid); });
}

// Only the service's own "false" says that nothing is bound.
void ShopPayments::judgeMentIsOrNotBindPhone(std::function<void()> isBound)
{
    showWaitingSign();
    send({m_manner.addresses.bindingCheck(), JsonText().add("userId", m_user->id()).text()},
         [this, isBound = std::move(isBound)](const LibraryReply &reply) {
             hideWaitingSign();
             if (reply.text() == u"true") return isBound();
             reply.text() == u"false" ? offerBinding() : giveUp(u"网络连接失败啦!请连接网络"_s);
         });
}

void ShopPayments::offerBinding()
{
    // With the chain ended, it is m_bindingAlert that keeps begin() from starting another payment
    // under the question.
    endChain();
    m_bindingAlert = Alert::show(u"提示"_s, u"您的账户还没有绑定手机号，为了您的账户安全，先去绑定吧"_s,
                                 {u"否"_s, u"是"_s}, this, [this](int button) {
                                     // Cleared at once, whether or not the alert still exists, so
                                     // that begin() is free again. The payment is not resumed
                                     // after binding: the page has to ask anew.
                                     m_bindingAlert = nullptr;
                                     if (button == 1)
                                         AccountDoors::open().bindPhone(m_screen->navigationController());
                                 });
}

void ShopPayments::askBalance(std::function<void(const QString &)> then)
{
    // A balance known already is passed on before this method returns; one from the door comes
    // later and must pass goesOn() first.
    if (m_manner.balance) return then(m_manner.balance());
    CoinDoors::open().coinBalance(this,
                                  [this, chain = m_chain, then = std::move(then)](const QString &balance) {
                                      if (goesOn(chain)) then(balance);
                                  });
}

void ShopPayments::lookUpPayee(const QVariant &appId, std::function<void(const Payee &)> then)
{
    // Without a context, which openDesk() also puts into the order, the chain ends silently.
    if (UserControl::applicationContext().isEmpty()) return endChain();
    LibraryCall call = PaymentCalls::payee(Values::text(appId));
    call.address = m_manner.payeeLookup;
    send(call, [this, then = std::move(then)](const LibraryReply &reply) {
        const QJsonObject app = reply.object();
        const Payee payee{Values::text(app.value(u"Name")), Values::text(app.value(u"OwnerId"))};
        // A missing OwnerId ends the payment; a missing Name alone does not.
        payee.id.isEmpty() ? giveUp(systemIsBusy()) : then(payee);
    });
}

// Ties the reply to the chain that runs now. An expired session is dealt with here, so `then` does
// not get such a reply.
void ShopPayments::send(const LibraryCall &call, std::function<void(const LibraryReply &)> then)
{
    call.send(this, [this, chain = m_chain, then = std::move(then)](const LibraryReply &reply) {
        if (!goesOn(chain)) return;
        reply.isExpired() ? giveUp(session()->expiredWords()) : then(reply);
    });
}

// On the page that offers the ways to pay, too.
bool ShopPayments::isPaying() const
{
    const QString paymentPage = ShopAddresses::inEnvironment().bareShop + u"/mobile/payment"_s;
    // The payment page counts even when no chain runs, but only while the screen is on display.
    // The bare host matches under any prefix.
    return isOnDisplay(m_screen) && (m_runs || m_shownPage.contains(paymentPage, Qt::CaseInsensitive));
}

bool ShopPayments::begin()
{
    // On false nothing has changed, and the caller must return without touching the chain that
    // runs.
    if (m_runs || m_bindingAlert || !m_screen->isInFront()) return false;
    // The next user has nothing to do with the answers.
    m_user.emplace([this] {
        end();
        // Ending the chain is not enough: payOnDelivery() reports a success even for an ended one,
        // so the calls sent for this object are cancelled too.
        HttpClient::instance().cancel(this);
    });
    ++m_chain;
    return m_runs = true;
}

// More than a question: if the screen is no longer awaited, end() clears m_runs, and the answer is
// false. An older number returns before that, so it cannot end the chain that runs now.
bool ShopPayments::goesOn(int chain)
{
    if (chain != m_chain) return false;
    if (!isAwaited(m_screen)) end();
    return m_runs;
}

// Harmless when nothing runs. m_chain keeps its number, so until the next begin() it is m_runs
// that stops answers of this chain.
void ShopPayments::endChain()
{
    m_runs = false;
    hideWaitingSign();
}

// The desk has questions of its own before it opens.
void ShopPayments::end()
{
    endChain();
    PaymentDoors::open().giveUp(m_screen);
}

void ShopPayments::askBeforeLeaving(const QString &title, const QString &question,
                                    std::function<void()> leave)
{
    // Whatever the answer will be, what was under way is given up before the question appears.
    end();
    Alert::show(title, question, {u"否"_s, u"是"_s}, this, [this, leave = std::move(leave)](int button) {
        if (button != 1) return;
        end(); // a page may ask under the question
        leave();
    });
}

void ShopPayments::giveUp(const QString &why)
{
    endChain();
    Toasts::displayHudError(why);
}

void ShopPayments::showWaitingSign()
{
    m_waitingSign = LibraryHuds::wait(m_screen, u"加载中..."_s, false, true);
}

void ShopPayments::hideWaitingSign()
{
    if (const QPointer<Hud> sign = std::exchange(m_waitingSign, nullptr)) sign->hide();
}
