#include "PayRequestViewController.h"

#include "../PasswordQuestions.h"
#include "../password/SetPayPasswordQuestionViewController.h"

#include <core/state/Notifications.h>
#include <core/widgets/bar/WayBack.h>
#include <kit/dialogs/Alert.h>
#include <kit/text/Values.h>

namespace {

// The pay desk, when its result is left. User info: "paycode", "0" for a paid one, and "outTradeld", the
// order's number.
constexpr NotificationName payRequestNotification{"PayRequestNotification"};
constexpr int timeToRead = 2'000; // milliseconds

} // namespace

PayRequestViewController::PayRequestViewController(SharedPayment payment, const QVariantMap &payRequest)
    : ViewController(u"News/Pay/PayRequestView.qml"_s), m_payment(std::move(payment)),
      m_payRequest(payRequest),
      m_nav(CustomNav::moreDetailCustomNav(isPaid() ? u"付款成功"_s : u"付款失败"_s, this, u"top-fanhuinew"_s,
                                           [this] { backViewController(); }))
{
    m_nav->setColor(m_payment->color);
    connect(&m_gTime, &ClockTimer::fired, this, &PayRequestViewController::goldGount);
}

QString PayRequestViewController::text(const QString &key) const
{
    return Values::text(m_payRequest.value(key));
}

bool PayRequestViewController::isPaid() const { return text(u"isPaySuccess"_s) == u"0"; }

QStringList PayRequestViewController::captions() const
{
    return {u"收款方:"_s, u"交易金额:\n "_s, u"账户余额:\n "_s};
}

QStringList PayRequestViewController::values() const
{
    const auto amount = [this](const QString &key) {
        const QString coins = text(key);
        return u"%1 金币\n￥%2元"_s.arg(coins, GoldPayment::yuanText(Values::integer(coins)));
    };
    QStringList values{text(u"beneficiary"_s), amount(u"transactionAmount"_s)};
    if (!text(u"accountBalance"_s).isEmpty()) values += amount(u"accountBalance"_s);
    return values;
}

void PayRequestViewController::viewDidLoad()
{
    NotificationCenter::instance().post(Notifications::goldPayFinished, isPaid() ? u"true"_s : u"false"_s);
    PasswordQuestions::queryPasswordQuestionState(this, [this] {
        if (isPaid()) Clock::after(timeToRead, this, [this] { backViewControllerWithCheck(); });
    });
}

void PayRequestViewController::backViewControllerWithCheck()
{
    if (m_payment->isPop()) return;
    if (PasswordQuestions::areSet()) return backViewController();
    m_payment->question =
        Alert::show({}, u"为了保证您的交易密码安全,请设置您的交易密保问题"_s, {u"下次再说"_s, u"现在就去"_s},
                    this, [this](int button) { button == 1 ? setQuestions() : backViewController(); });
    PasswordQuestions::takeAsSet();
}

void PayRequestViewController::setQuestions()
{
    postRequestNotification();
    const auto leave = [payment = m_payment] { payment->backToHost(); };
    navigationController()->push(new SetPayPasswordQuestionViewController(m_payment->color, leave));
}

void PayRequestViewController::backViewController()
{
    if (m_payment->isPop()) return;
    postRequestNotification();
    m_payment->backToHost();
}

void PayRequestViewController::postRequestNotification() const
{
    NotificationCenter::instance().post(
        payRequestNotification, {},
        {{u"paycode"_s, text(u"isPaySuccess"_s)}, {u"outTradeld"_s, m_payment->text(u"outTradeId"_s)}});
}

void PayRequestViewController::countDown(int seconds)
{
    m_gIndex = seconds;
    m_gTime.start(1'000, true);
}

void PayRequestViewController::goldGount()
{
    if (m_gIndex == 1) m_gTime.stop();
    m_countLabel = --m_gIndex > 0 ? u"%1秒后自动跳回"_s.arg(m_gIndex) : u""_s;
    Q_EMIT countLabelChanged();
}
