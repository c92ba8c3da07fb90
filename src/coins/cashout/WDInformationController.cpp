/*
 * Collects the amount, the name and the phone number, and pushes the summary once they pass. The
 * amount field counts thousands of coins, and amount() turns it into coins before anything is
 * compared. m_balance stays empty until the service has answered; until then it counts as zero, so
 * amounts above zero are refused.
 */
#include "WDInformationController.h"

#include "CashOutViewController.h"

#include <QLocale>
#include <core/widgets/notices/LibraryHuds.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/Values.h>

namespace {

constexpr Coins fewestCoins = 100'000;
constexpr int mostAmountDigits = 12, fewestPhoneSigns = 7;
constexpr int balanceTimeout = 60'000;

} // namespace

// The amount field sets commas by threes from the end, which amount() takes out again.
WDInformationController::WDInformationController(const GMInitParameters &parameters,
                                                 const WithdrawAccount &account)
    : CashOutScreen(u"WDInformationView.qml"_s, u"提现"_s, parameters), m_account(account),
      m_wdCoin(new FormField(
          FormField::Number, u"提现金币数"_s, this,
          InputFilters::digits({.most = mostAmountDigits, .size = 3, .separator = u',', .fromEnd = true}))),
      m_wdUser(new FormField(FormField::Text, u"提款方名称"_s, this)),
      m_wdPhone(new FormField(FormField::Text, u"联系电话"_s, this))
{
    connect(m_wdCoin, &FormField::edited, this, &WDInformationController::balanceSuffices);
}

void WDInformationController::viewDidLoad()
{
    if (!LibraryHuds::isReachable()) return;
    LibraryCall balance = call(u"GetBalanceAndRateURL"_s, uR"({"ownerId":"%@","tax":"2"})"_s, {userId()});
    balance.timeout = balanceTimeout;
    balance.send(this, [this](const LibraryReply &reply) { showBalance(reply); });
}

void WDInformationController::showBalance(const LibraryReply &reply)
{
    const QString coins = Values::text(reply.object()[u"Data"][u"m_Item1"]);
    // Without a figure m_balance is left as it was, so the form goes on showing its dashes.
    if (coins.isEmpty()) return LibraryHuds::sayFailed(this);
    m_balance = Values::integer(coins);
    Q_EMIT balanceChanged();
}

QString WDInformationController::coinText(QString digits)
{
    // The 7 counts the first comma too: 1234567 becomes 1234,567 and then 1,234,567, while 123,456
    // is just 7 long and gets no second one.
    for (const int fromEnd : {3, 7})
        if (digits.size() > fromEnd) digits.insert(digits.size() - fromEnd, u',');
    return digits;
}

QString WDInformationController::rmbText(Coins coins)
{
    const QString yuan = Money::yuanText(coins, 3);
    // The whole yuan are grouped by the locale and the last four characters of the plain text put
    // behind them: 1234.500 becomes 1,234.500.
    return QLocale(QLocale::English).toString(coins / Money::coinsPerYuan) + yuan.right(4);
}

Coins WDInformationController::amount() const
{
    // "1,500" gives 1,500,000 coins. Empty or unreadable text counts as 0.
    return Money::fromDigits(m_wdCoin->text().remove(u',')).value_or(0) * 1'000;
}

bool WDInformationController::balanceSuffices()
{
    // An empty field passes here, and goToWithDrawals() stops it at the smallest amount.
    const bool suffices = amount() <= m_balance.value_or(0);
    if (!suffices) say(u"您的余额不足"_s, this, [this] { m_wdCoin->clear(); });
    return suffices;
}

void WDInformationController::refuse(const QString &fault, const char *field)
{
    // The pointer is kept until the message is gone, so `field` must outlive this call, as a
    // string literal does.
    say(fault, this, [this, field] { Q_EMIT fieldWanted(QLatin1String(field)); });
}

void WDInformationController::goToWithDrawals()
{
    // balanceSuffices() has already told the user, so nothing more is said here.
    if (!isOnTop() || !balanceSuffices()) return;
    if (amount() < fewestCoins) return say(u"至少100000金币起提"_s);
    if (m_wdUser->text().isEmpty()) return refuse(u"提款方名称不能为空"_s, "drawer");
    if (m_wdPhone->text().size() < fewestPhoneSigns) return refuse(u"请输入至少7位数字电话号码"_s, "phone");
    navigationController()->push(new CashOutViewController(
        gmInitParameters(), {m_account, amount(), m_wdUser->text(), m_wdPhone->text()}));
}
