/*
 * Checks the card form, sends it, and settles what became of the card. sumbitCardInformation stops
 * at the first fault or goes on to requestData, which ends in bound or failed. A number whose
 * answer got lost is remembered in m_uncertain, so that a later refusal of it is checked against
 * the list of accounts before it is reported.
 */
#include "AddCarNumberController.h"

#include <QJsonArray>
#include <core/state/Notifications.h>
#include <kit/dialogs/Alert.h>

namespace {

constexpr int fewestDigits = 12, mostDigits = 19;

} // namespace

AddCarNumberController::AddCarNumberController(const GMInitParameters &parameters,
                                               const QList<WithdrawAccount> &formerAccounts)
    : CashOutScreen(u"AddCarNumberView.qml"_s, u"提现"_s, parameters), m_formerAccounts(formerAccounts),
      m_userName(new FormField(FormField::Text, u"开户名称"_s, this)),
      m_bankName(new FormField(FormField::Text, u"开户银行"_s, this)),
      m_bankNumber(new FormField(FormField::Number, u"账 号"_s, this,
                                 InputFilters::digits({.most = mostDigits, .size = 4, .separator = u' '})))
{
}

void AddCarNumberController::backBtnClicked()
{
    // Posted before the screen is popped, on the plain way back as well as after a success.
    NotificationCenter::instance().post(Notifications::showMenu);
    CashOutScreen::backBtnClicked();
}

void AddCarNumberController::setForCompany(bool isForCompany)
{
    m_isForCompany = isForCompany;
    Q_EMIT typeChanged();
}

QString AddCarNumberController::fault() const
{
    if (m_bankName->text().isEmpty() || m_userName->text().isEmpty()) return u"请输入完整的信息"_s;
    // The name only has to contain the word: "中国" is refused, "中国银行" passes.
    if (!m_bankName->text().contains(u"银行"_s)) return u"请输入有效的银行名称"_s;
    // The field groups the digits by four, so the blanks must not count: "1234 5678 9012" has 14
    // characters but 12 digits, and passes.
    const bool isShort = m_bankNumber->textWithoutBlanks().size() < fewestDigits;
    return isShort ? u"请输入12~19位数字账号"_s : QString();
}

void AddCarNumberController::sumbitCardInformation()
{
    const QString wrong = fault();
    wrong.isEmpty() ? requestData() : say(wrong);
}

// After a lost answer the card may be bound already, and is refused for that. Then the accounts tell.
void AddCarNumberController::requestData()
{
    const QString body = uR"({"bank":"%@","acntName":"%@","acntNumber":"%@","ownerId":"%@","type":"%@"})"_s;
    const QString type = m_isForCompany ? u"3"_s : u"0"_s, number = m_bankNumber->textWithoutBlanks();
    const QStringList values{m_bankName->text(), m_userName->text(), number, userId(), type};
    // Captured by the callbacks below, so the same sign also covers the second question.
    const HeldSign sign = waitingSign(this, u"请稍候，添加中....."_s, true);
    ask(call(u"BindChargeAccount"_s, body, values), sign, [this, sign, number](const LibraryReply &reply) {
        if (reply.hasCodeZero()) return bound();
        // A refusal of a number that was never in doubt is final and goes straight to failed.
        if (reply.code() && m_uncertain.contains(number))
            return ask(accountsCall(), sign, [this, number, reply](const LibraryReply &accounts) {
                // If the accounts came without a new one, the first refusal is what the reader is
                // told; if they did not come, their own failure is.
                hasNew(number, accounts) ? bound() : failed(accounts.arrived() ? reply : accounts);
            });
        // No code means that the outcome is unknown. The number stays in the set for as long as
        // the form lives.
        if (!reply.code()) m_uncertain.insert(number);
        failed(reply);
    });
}

// Only the last digits of an account are told, and a former one may have the same.
bool AddCarNumberController::hasNew(const QString &number, const LibraryReply &accounts) const
{
    return std::ranges::any_of(WithdrawAccount::offered(accounts.object()[u"Data"].toArray()),
                               [&](const WithdrawAccount &account) {
                                   // An account that was listed before does not prove success.
                                   // Without former accounts, every match counts as new.
                                   return account.isFor(number) && !m_formerAccounts.contains(account);
                               });
}

void AddCarNumberController::bound()
{
    PickedAccount::forget();
    say(u"添加成功"_s, this, [this] { backBtnClicked(); });
}

void AddCarNumberController::failed(const LibraryReply &reply)
{
    // A message is used only from a reply that has a code; otherwise the general words for a
    // failure are shown.
    const QString reason = reply.code() ? reply.message() : QString();
    Alert::show(u"警告"_s,
                reason.isEmpty() ? LibraryHuds::failureWords(u"网络连接失败，请稍后再试"_s) : reason,
                {u"确定"_s});
}
