/*
 * Loads the user's accounts into m_accounts, lets one be picked or deleted, and hands the picked
 * one to the amount form. The pick is kept in PickedAccount's file, not in a member. Loading and
 * deleting both end in show(), which replaces the list, forgets a pick that is no longer in it and
 * tells the view.
 */
#include "SelectBankViewController.h"

#include "AddCarNumberController.h"
#include "WDInformationController.h"

#include <QJsonArray>
#include <core/state/Notifications.h>
#include <core/widgets/notices/LibraryHuds.h>
#include <kit/screens/NavigationController.h>

SelectBankViewController::SelectBankViewController(const GMInitParameters &parameters)
    : CashOutScreen(u"SelectBankView.qml"_s, u"选择账户"_s, parameters, {181, 20, 26})
{
}

void SelectBankViewController::viewDidLoad() { load(u"加载中..."_s); }

void SelectBankViewController::viewWillAppear()
{
    NotificationCenter::instance().post(Notifications::hideMenu);
}

void SelectBankViewController::viewDidAppear()
{
    setEditing(false);
    // The flag is cleared as it is read, so a visit to the adding screen causes one reload. The
    // first load is viewDidLoad's.
    if (std::exchange(m_isReload, false)) load(u"请稍候，数据加载中....."_s);
}

void SelectBankViewController::backBtnClicked()
{
    // Undoes the hideMenu posted in viewWillAppear.
    NotificationCenter::instance().post(Notifications::showMenu);
    CashOutScreen::backBtnClicked();
}

void SelectBankViewController::load(const QString &sign)
{
    ask(accountsCall(), loadingSign(this, sign), [this](const LibraryReply &reply) {
        const QJsonValue data = reply.object()[u"Data"];
        // A code, if there is one, decides alone; without one, an array under Data counts as
        // success. Code 0 without an array therefore shows an empty list, not a failure.
        const bool isList = reply.code() ? reply.hasCodeZero() : data.isArray();
        if (isList) return show(WithdrawAccount::offered(data.toArray()));
        LibraryHuds::sayFailed(this);
    });
}

void SelectBankViewController::show(const QList<WithdrawAccount> &accounts)
{
    m_accounts.replace(accounts);
    if (!has(PickedAccount::saved())) PickedAccount::forget();
    Q_EMIT changed();
}

bool SelectBankViewController::has(const QString &id) const
{
    return std::ranges::any_of(m_accounts.records(), [&](const auto &account) { return account.id == id; });
}

QString SelectBankViewController::picked() const
{
    if (m_accounts.count() == 0) return {};
    const QString saved = PickedAccount::saved();
    // A saved id that is not in the list is passed over: with accounts 7 and 9 and a saved 8,
    // account 7 is picked.
    return has(saved) ? saved : m_accounts.at(0).id;
}

void SelectBankViewController::pick(const QString &id)
{
    PickedAccount::save(id);
    Q_EMIT changed();
}

void SelectBankViewController::remove(const QString &id)
{
    ask(call(u"DeleteWithdrawAccountURL"_s, uR"({"id":"%@"})"_s, {id}),
        waitingSign(this, u"请稍候，删除中....."_s, true),
        [this, id](const LibraryReply &reply) { removed(id, reply); });
}

void SelectBankViewController::removed(const QString &id, const LibraryReply &reply)
{
    if (!reply.hasCodeZero()) {
        const QString reason = reply.message();
        return reason.isEmpty() ? LibraryHuds::sayFailed(this) : LibraryHuds::say(reason, this);
    }
    // The list is trimmed here without asking the service again; show() then forgets the pick if
    // it was the deleted one.
    QList<WithdrawAccount> left = m_accounts.records();
    left.removeIf([&](const WithdrawAccount &account) { return account.id == id; });
    show(left);
    setEditing(false);
}

void SelectBankViewController::setEditing(bool editing)
{
    // An empty list has nothing to delete, so editing stays off there whatever was asked.
    m_isEditing = editing && m_accounts.count() > 0;
    Q_EMIT changed();
}

void SelectBankViewController::ClickTodelectBankNumber() { setEditing(!m_isEditing); }

void SelectBankViewController::ClickToAddBankNumber()
{
    if (!isOnTop()) return;
    // Set on leaving, so the list is loaded again on return even if nothing was added.
    m_isReload = true;
    navigationController()->push(new AddCarNumberController(gmInitParameters(), m_accounts.records()));
}

void SelectBankViewController::goToWithDrawals()
{
    if (m_accounts.count() == 0) return say(u"请添加银行卡"_s);
    const QString id = picked();
    const auto isPicked = [&](const WithdrawAccount &account) { return account.id == id; };
    // With at least one account, picked() returns an id from this list, so the search finds a
    // record and the result can be dereferenced.
    const auto account = std::ranges::find_if(m_accounts.records(), isPicked);
    if (isOnTop()) navigationController()->push(new WDInformationController(gmInitParameters(), *account));
}
