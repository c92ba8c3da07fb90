/*
 * Leads a payment from the host's wish to a pay screen. begin() makes the GoldPayment, or none
 * while another runs or the network is out of reach; then ask() sends the questions, and each
 * callback carries the payment on. Paying with coins asks for the bound phone, then for the trade
 * password, then opens the desk; paying outside asks for a cashier's address and opens that.
 * GoldPay itself holds the payment only weakly, so it lives as long as a callback, question or
 * screen still has it, and a step that ends without a next one lets it go.
 */
#include "GoldPay.h"

#include "OrderUpdate.h"
#include "PasswordQuestions.h"
#include "ZhiFuGMFileUtil.h"
#include "desk/GoldAlipayViewController.h"
#include "desk/GoldDeskViewController.h"
#include "password/GPSetPassWordViewController.h"
#include "password/GetBackPasswordWithUsViewController.h"
#include "password/GetBackPayPasswordViewController.h"

#include <core/doors/AccountDoors.h>
#include <core/state/UserControl.h>
#include <kit/NotificationCenter.h>
#include <kit/dialogs/Alert.h>
#include <kit/network/WebAddress.h>
#include <kit/screens/OnDisplay.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>
#include <session/SessionNames.h>
#include <session/ZVMessageEntity.h>

namespace {

// An empty reason stands for a reply without words of its own and gives the general sentence.
void sayWhyNot(const QString &reason)
{
    Alert::show({}, reason.isEmpty() ? u"请求失败，请稍后再试"_s : reason, {u"确定"_s});
}

} // namespace

GoldPay &GoldPay::ShareGoldPayInstance()
{
    static GoldPay desk;
    return desk;
}

GoldPay::GoldPay()
{
    NotificationCenter::instance().observe(Notifications::pushMessage, this, [](const Notification &posted) {
        goldReceiveMessage(posted.userInfo.value(u"message"_s).value<ZVMessageEntity>());
    });
}

// It holds until the pay screens have gone.
bool GoldPay::transting() const
{
    const SharedPayment payment = m_payment.lock();
    return payment && !payment->isPop();
}

SharedPayment GoldPay::begin(NavigationController *navigation, const QVariantMap &dataSource,
                             ViewController *last)
{
    // Callers must stop on the empty pointer; the wish is dropped without a word.
    if (transting() || !LibraryHuds::isReachable()) return {};
    const auto payment = std::make_shared<GoldPayment>(navigation, dataSource, m_gpNavColor, m_host, last);
    m_payment = payment;
    return payment;
}

void GoldPay::ask(const SharedPayment &payment, const LibraryCall &call, Answer answer)
{
    payment->waitingSign = loadingSign(payment->asker(), u"加载中..."_s, false);
    const auto answered = [=](const LibraryReply &reply) {
        const HeldSign sign = std::move(payment->waitingSign); // gives way to the next one, if there is one
        // While the reply was on its way the payment may have been closed or its screen left; the
        // reply is then dropped in silence.
        if (!payment->goesOn() || payment->isPop() || !isAwaited(payment->asker())) return;
        // Expiry is dealt with here, so no answer function gets such a reply.
        reply.isExpired() ? sayWhyNot(session()->expiredWords()) : answer(reply);
    };
    // When the host goes, the question goes, and with it the payment.
    call.send(payment->navigation()->top(), answered);
}

void GoldPay::giveUp(const QObject *host)
{
    const SharedPayment payment = m_payment.lock();
    // close() marks the payment as over, so a new one can begin at once and replies still on their
    // way are dropped in ask().
    if (payment && payment->isFor(host) && payment->isHostInFront()) payment->close();
}

void GoldPay::showGoldPayWithNavigationController(NavigationController *navigation,
                                                  const QVariantMap &dataSource,
                                                  ViewController *lastViewController)
{
    const SharedPayment payment = begin(navigation, dataSource, lastViewController);
    if (!payment) return;
    PasswordQuestions::forget();
    // The lambda runs only on the service's "true"; holding the payment by value keeps it alive
    // between the two questions.
    judgeMentIsOrNotBindPhone(payment, [payment] {
        const QString body = JsonText::filled(uR"({"ownerId":"%@",})"_s, {payment->text(u"UserID"_s)});
        ask(payment, payment->call(u"HasPasswordURL"_s, body),
            [payment](const LibraryReply &reply) { openDesk(payment, reply); });
    });
}

// Only the service's own "false" says that nothing is bound.
void GoldPay::judgeMentIsOrNotBindPhone(const SharedPayment &payment, std::function<void()> isBound)
{
    const LibraryCall question{ZhiFuGMFileUtil::getURLAddressByKey(u"IsBindPhoneURL"_s),
                               JsonText().add("userId", payment->userId()).text()};
    ask(payment, question, [=](const LibraryReply &reply) {
        // Any other text ends the payment here without a notice.
        if (reply.text() == u"true") return isBound();
        if (reply.text() == u"false") offerBinding(payment);
    });
}

// The question keeps the payment: no other begins until it is answered.
void GoldPay::offerBinding(const SharedPayment &payment)
{
    // Button 1 is the "yes". It only opens the binding screen: the payment does not go on
    // afterwards and has to be begun again.
    payment->question = Alert::show(u"提示"_s, u"您的账户还没有绑定手机号，为保证您的账户安全，先去绑定吧!"_s,
                                    {u"否"_s, u"是"_s}, payment->navigation(), [payment](int button) {
                                        if (button == 1)
                                            AccountDoors::open().bindPhone(payment->navigation());
                                    });
}

void GoldPay::openDesk(const SharedPayment &payment, const LibraryReply &hasPassword)
{
    const QJsonObject reply = hasPassword.object();
    // No object, or an empty one, ends quietly; an object whose Code is missing or no number gets
    // the general notice.
    if (reply.isEmpty()) return;
    if (!reply[u"Code"].isDouble()) return sayWhyNot({});
    payment->passwordSet = hasPassword.hasCodeZero();
    if (payment->passwordSet) return payment->navigation()->push(new GoldDeskViewController(payment), false);
    // The desk waits until a password is set; until then goOn holds the payment.
    const auto goOn = [payment] { payment->navigation()->push(new GoldDeskViewController(payment)); };
    payment->navigation()->push(
        new GPSetPassWordViewController(payment->text(u"UserID"_s), payment->color, goOn), false);
}

void GoldPay::pushGoldAlipayViewCotrollerWithNavigationController(NavigationController *navigation,
                                                                  const QVariantMap &parameters,
                                                                  ViewController *alipayViewController)
{
    const SharedPayment payment = begin(navigation, parameters, alipayViewController);
    if (!payment) return;
    const auto text = [&](const QString &key) { return payment->text(key); };
    // The six values follow the order of the placeholders. A key that the dictionary lacks goes
    // out as "(null)", which is what text() gives for it.
    const QString body = JsonText::filled(
        uR"({"outTradeId":"%@","payeeId":"%@","money":"%@","subject":"%@","appId":"%@","notifyUrl":"%@","clientType":"ios"})"_s,
        {text(u"outTradeId"_s), text(u"payeeId"_s), text(u"money"_s), text(u"subject"_s), text(u"appId"_s),
         text(u"notifyUrl"_s)});
    ask(payment, payment->call(u"PayViaOnline"_s, body),
        [payment](const LibraryReply &reply) { openCashier(payment, reply); });
}

void GoldPay::openCashier(const SharedPayment &payment, const LibraryReply &reply)
{
    if (!reply.json().isObject()) return;
    const QString address = Values::text(reply.object()[u"Data"]);
    // Code zero is not enough: Data must be a web address too, since the cashier screen is built
    // on it. Otherwise the reply's own message is shown.
    if (!reply.hasCodeZero() || !WebAddress::isWeb(QUrl(address))) return sayWhyNot(reply.message());
    payment->navigation()->push(new GoldAlipayViewController(payment, address));
}

void GoldPay::aliPayWithDict(const QVariantMap &parameters)
{
    // Nothing happens when the host is not a screen or stands in no navigation. As no last screen
    // is given, backToHost() will pop back rather than push.
    const auto *screen = qobject_cast<ViewController *>(m_host.context);
    if (NavigationController *navigation = screen ? screen->navigationController() : nullptr)
        pushGoldAlipayViewCotrollerWithNavigationController(navigation, parameters);
}

void GoldPay::getBackPayPasswordWithNavigationController(NavigationController *navigation,
                                                         ViewController *screen)
{
    PasswordQuestions::forget();
    const auto askCustomerService = [navigation, screen, color = m_gpNavColor] {
        navigation->push(new GetBackPasswordWithUsViewController(color, screen));
    };
    // Without a network askCustomerService() runs at once, an empty application context ends
    // quietly, and otherwise the reply decides.
    if (!LibraryHuds::isReachable()) return askCustomerService();
    if (UserControl::applicationContext().isEmpty()) return;
    // The sign is captured by the callback and so is held until that is destroyed.
    PasswordQuestions::ask(
        screen, [=, color = m_gpNavColor, sign = loadingSign(screen, u"加载中"_s, false)](bool arrived) {
            if (!arrived || !screen->isOnTop()) return;
            if (!PasswordQuestions::areSet()) return askCustomerService();
            navigation->push(new GetBackPayPasswordViewController(color));
        });
}

void GoldPay::alipayUpdateCommodityOrder(QObject *context, std::function<void(bool)> answer)
{
    if (UserControl::applicationContext().isEmpty()) return answer(false);
    const OrderUpdate update{Values::text(dicAliPay.value(u"AppId"_s), u"(null)"_s),
                             Values::text(dicAliPay.value(u"orderId"_s), u"(null)"_s), UserControl::userId(),
                             OrderUpdate::Payment::Outside};
    const LibraryCall call{ZhiFuGMFileUtil::getURLAddressByKey(u"UpdateCommodityOrderURL"_s), update.body()};
    call.send(context, [answer = std::move(answer)](const LibraryReply &reply) {
        // Null, not empty, means no failure: a failure without words still counts as false.
        answer(OrderUpdate::failureIn(reply).isNull());
    });
}

void GoldPay::getContentFromURL(const QString &address, const QString &body, const QString &credential,
                                QObject *context, std::function<void(const QByteArray &)> answer)
{
    // The call adds no credential by itself; the header is set by hand below, and only for an
    // address that Endpoints::isPlatform() accepts.
    LibraryCall call{.address = address, .body = body, .timeout = 150'000, .withCredential = false};
    if (Endpoints::isPlatform(QUrl(address)))
        call.headers.emplaceBack("ApplicationContext", credential.toLatin1());
    if (address.endsWith(u"ActivateAD")) call.headers.emplaceBack("User-Agent", "zenvo");
    call.send(context, [answer = std::move(answer)](const LibraryReply &reply) { answer(reply.bytes); });
}
